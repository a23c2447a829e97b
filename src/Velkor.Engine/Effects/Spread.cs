namespace Velkor.Engine;

/// <summary>A smallest and a greatest value. Each of many things gets its own between them; a single number is the same for all.</summary>
public readonly record struct Spread(float Least, float Most)
{
    public static implicit operator Spread(float same) => new(same, same);

    /// <summary>One of the values between them, by chance.</summary>
    public float Draw(AppRun run) => Least + (Most - Least) * (float)run.NextRandom();
}
