namespace Velkor.Engine;

/// <summary>A sound ready to be played, and shared by all who play it.</summary>
public sealed class SoundClip
{
    /// <summary>Samples a second, as the mixer works.</summary>
    public const int Rate = 48_000;

    internal SoundClip(string name, float[] samples)
    {
        Name = name;
        Samples = samples;
    }

    public string Name { get; }

    /// <summary>Seconds.</summary>
    public double Length => (double)FrameCount / Rate;

    public long Bytes => sizeof(float) * (long)Samples.Length;

    /// <summary>Left and right in turn, from −1 to 1.</summary>
    internal float[] Samples { get; }

    internal int FrameCount => Samples.Length / 2;

    /// <summary>Decodes a WAV or Ogg Vorbis file off the scene thread. Fails with <see cref="InvalidDataException"/> when it is neither.</summary>
    public static Task<SoundClip> Load(string name, byte[] content) =>
        AppRun.Current.Outside.Run(() => new SoundClip(name, SoundDecoder.Decode(content)));

    /// <summary>Makes a sound from its wave: a value from −1 to 1 for each moment in seconds.</summary>
    public static SoundClip Make(string name, double seconds, Func<double, double> wave)
    {
        var samples = new float[2 * (int)(seconds * Rate)];
        for (var i = 0; i < samples.Length; i += 2) samples[i] = samples[i + 1] = (float)wave(i / 2 / (double)Rate);
        return new SoundClip(name, samples);
    }

    /// <summary>Takes finished samples: left and right in turn, from −1 to 1, <see cref="Rate"/> of each a second.</summary>
    public static SoundClip Make(string name, float[] stereo) => new(name, stereo);

    public override string ToString() => Name;
}
