namespace Velkor.Engine;

/// <summary>Where mixed sound goes. The window gives one that is heard; tests have one that is not.</summary>
public interface ISoundOutput : IDisposable
{
    /// <summary>
    /// Begins to play. Whenever more is needed, <paramref name="fill"/> is called on a thread of the output's own with room for interleaved
    /// stereo at 48,000 samples a second, and fills all of it.
    /// </summary>
    void Start(Action<Span<float>> fill);

    /// <summary>Told before each sound. Tells whether it will be heard.</summary>
    bool Wake();

    /// <summary>Nothing has been played for long: whatever it holds of the system may go until the next sound.</summary>
    void Rest();
}
