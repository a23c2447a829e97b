namespace Velkor.Backend.Worlds;

/// <summary>
/// Random numbers that depend on nothing but their name, so that the same thing always turns out the same,
/// whatever was made before it.
/// </summary>
public struct Dice
{
    ulong state;

    public Dice(string name)
    {
        state = 14695981039346656037;
        foreach (char letter in name)
            state = (state ^ letter) * 1099511628211;
    }

    /// <summary>A number of at least 0 and below 1.</summary>
    public double Next() => (NextBits() >> 11) * (1.0 / (1UL << 53));

    public int Next(int below) => (int)(Next() * below);

    public float Between(double low, double high) => (float)(low + Next() * (high - low));

    public bool Chance(double probability) => Next() < probability;

    public T Pick<T>(IReadOnlyList<T> choices) => choices[Next(choices.Count)];

    ulong NextBits()
    {
        state += 0x9E3779B97F4A7C15;
        ulong bits = state;
        bits = (bits ^ (bits >> 30)) * 0xBF58476D1CE4E5B9;
        bits = (bits ^ (bits >> 27)) * 0x94D049BB133111EB;
        return bits ^ (bits >> 31);
    }
}
