namespace Velkor.Engine;

/// <summary>An output that nobody hears. A test asks it for what would have been heard.</summary>
public sealed class SilentOutput : ISoundOutput
{
    Action<Span<float>>? fill;

    public bool IsResting { get; private set; }

    public void Start(Action<Span<float>> fill) => this.fill = fill;

    public bool Wake()
    {
        IsResting = false;
        return true;
    }

    public void Rest() => IsResting = true;

    /// <summary>The next part of the sound: left and right in turn, 48,000 times a second.</summary>
    public float[] Listen(double seconds)
    {
        var heard = new float[2 * (int)(seconds * SoundClip.Rate)];
        const int Piece = 1024;
        for (var at = 0; at < heard.Length; at += Piece) fill?.Invoke(heard.AsSpan(at, Math.Min(Piece, heard.Length - at)));
        return heard;
    }

    public void Dispose() => fill = null;
}
