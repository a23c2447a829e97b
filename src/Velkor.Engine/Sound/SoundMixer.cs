namespace Velkor.Engine;

/// <summary>
/// Brings all of the run's sounds together for its output. Without one the run is silent, and everything else goes on as it would: how long
/// a sound plays is told by the run's clock, not by a device.
/// </summary>
public sealed class SoundMixer : IDisposable
{
    /// <summary>Beyond this many at once nobody tells them apart, and the oldest give way.</summary>
    const int MostVoices = 64;
    const float LoudestClean = 0.8f;
    const int LongestSilence = 60 * 2 * SoundClip.Rate;

    static readonly RunSlot<SoundMixer> slot = new();

    readonly AppRun run = AppRun.Current;
    readonly Lock gate = new();
    ISoundOutput? output;
    // Replaced, never changed, so that the sound's thread reads it without waiting.
    volatile SoundVoice[] voices = [];
    // the sound's thread alone
    int silence;

    public static SoundMixer Current => slot.Get(static () => new SoundMixer());

    /// <summary>Somebody could hear something.</summary>
    public bool HasOutput => output is not null;

    /// <summary>Plays through an output from now on. The mixer takes it over and disposes it.</summary>
    public void Connect(ISoundOutput to)
    {
        output?.Dispose();
        output = to;
        to.Start(Fill);
    }

    /// <summary>Plays a sound once, apart from any source.</summary>
    public void PlayOnce(SoundClip clip, float volume = 1) => Play(new SoundVoice(clip) { Gain = volume });

    internal void Play(SoundVoice voice)
    {
        if (output?.Wake() != true) return;
        lock (gate) voices = [.. voices.Skip(voices.Length - MostVoices + 1), voice];
    }

    internal void Fill(Span<float> piece)
    {
        piece.Clear();
        var playing = voices;
        silence = playing.Length > 0 ? 0 : silence + piece.Length;
        if (silence >= LongestSilence)
        {
            silence = 0;
            run.Thread.Post(Rest);
        }
        var hasEnded = false;
        foreach (var voice in playing)
        {
            voice.AddTo(piece);
            hasEnded |= voice.HasEnded;
        }
        foreach (ref var sample in piece) sample = Limit(sample);
        if (!hasEnded) return;
        lock (gate) voices = [.. voices.Where(static voice => !voice.HasEnded)];
    }

    // on the scene thread, as all that plays: nothing can begin meanwhile
    void Rest()
    {
        if (voices.Length == 0) output?.Rest();
    }

    // What is too loud is pressed together instead of cut off, which would crackle.
    static float Limit(float sample)
    {
        var loudness = Math.Abs(sample);
        if (loudness <= LoudestClean) return sample;
        const float Rest = 1 - LoudestClean;
        return MathF.CopySign(LoudestClean + Rest * MathF.Tanh((loudness - LoudestClean) / Rest), sample);
    }

    public void Dispose()
    {
        output?.Dispose();
        output = null;
    }
}
