using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Velkor.Engine.Desktop;

/// <summary>Plays on the system's usual sound device and follows it when another one is chosen. Without any device the app is silent.</summary>
public sealed unsafe class SdlSoundOutput(RunLog log) : ISoundOutput
{
    const int SamplesPerSecond = 48000, Channels = 2;

    readonly float[] block = new float[4096];
    SDL_AudioStream* stream;
    GCHandle self;
    Action<Span<float>>? fill;
    bool hasFailed;

    public void Start(Action<Span<float>> fill)
    {
        if (this.fill is not null) throw new InvalidOperationException("The sound plays already.");
        this.fill = fill;
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO))
        {
            log.Info($"There is no sound here: {SDL_GetError()}.");
            return;
        }
        self = GCHandle.Alloc(this);
        var format = new SDL_AudioSpec { format = SDL_AUDIO_F32, channels = Channels, freq = SamplesPerSecond };
        stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &format, &Feed, GCHandle.ToIntPtr(self));
        if (stream is not null && SDL_ResumeAudioStreamDevice(stream)) return;
        log.Info($"There is no sound here: {SDL_GetError()}.");
        Stop();
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Feed(nint userData, SDL_AudioStream* stream, int bytesNeeded, int bytesWanted) =>
        ((SdlSoundOutput)GCHandle.FromIntPtr(userData).Target!).Feed(stream, bytesNeeded / sizeof(float));

    void Feed(SDL_AudioStream* into, int samples)
    {
        while (samples > 0)
        {
            var part = block.AsSpan(0, Math.Min(samples, block.Length));
            Fill(part);
            fixed (float* first = part) SDL_PutAudioStreamData(into, (nint)first, part.Length * sizeof(float));
            samples -= part.Length;
        }
    }

    // Nothing may pass through the system's own thread, and one line in the log is enough for a fault that comes back a hundred times a second.
    void Fill(Span<float> part)
    {
        try
        {
            fill!(part);
        }
        catch (Exception exception)
        {
            part.Clear();
            if (!hasFailed) log.Exception(exception, "Mixing the sound failed.");
            hasFailed = true;
        }
    }

    void Stop()
    {
        if (!self.IsAllocated) return;
        // returns once the last call of the other thread has ended
        if (stream is not null) SDL_DestroyAudioStream(stream);
        stream = null;
        self.Free();
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
    }

    public void Dispose() => Stop();
}
