using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Velkor.Engine.Desktop;

/// <summary>
/// Plays on the system's usual sound device and follows it when another one is chosen. Without any device the app is silent until there is one. The
/// device is let go while the app rests, since some systems never fall asleep as long as one is in use.
/// </summary>
public sealed unsafe class SdlSoundOutput(AppRun run) : ISoundOutput
{
    const int SamplesPerSecond = 48000, Channels = 2;

    readonly float[] block = new float[4096];
    readonly Lock gate = new();
    SDL_AudioStream* stream;
    GCHandle self;
    Action<Span<float>>? fill;
    volatile bool isWanted, isMissing, hasPlayed;
    volatile int devices = -1;
    bool hasFailed;

    public void Start(Action<Span<float>> fill)
    {
        if (this.fill is not null) throw new InvalidOperationException("The sound plays already.");
        this.fill = fill;
        if (SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO)) self = GCHandle.Alloc(this);
        else run.Log.Info($"There is no sound here: {SDL_GetError()}.");
        Wake();
    }

    public bool Wake()
    {
        if (!self.IsAllocated) return false;
        // where there has never been one, each attempt fills the terminal on some systems: it waits for another device
        if (!isWanted && (hasPlayed || CountDevices() != devices)) Want(true);
        return !isMissing;
    }

    public void Rest() => Want(false);

    // a device takes longer to open than a frame lasts
    void Want(bool wanted)
    {
        isWanted = wanted;
        run.Outside.Run(Follow);
    }

    void Follow()
    {
        lock (gate)
        {
            if (!self.IsAllocated || isWanted == stream is not null) return;
            if (stream is null) Open();
            else Close();
        }
    }

    void Open()
    {
        devices = CountDevices();
        var format = new SDL_AudioSpec { format = SDL_AUDIO_F32, channels = Channels, freq = SamplesPerSecond };
        stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &format, &Feed, GCHandle.ToIntPtr(self));
        var isOpen = stream is not null && SDL_ResumeAudioStreamDevice(stream);
        if (!isOpen && !isMissing) run.Log.Info($"There is no sound here: {SDL_GetError()}.");
        isMissing = !isOpen;
        hasPlayed |= isOpen;
        if (isOpen) return;
        Close();
        isWanted = false;
    }

    static int CountDevices()
    {
        using var there = SDL_GetAudioPlaybackDevices();
        return there?.Count ?? 0;
    }

    // returns once the last call of the other thread has ended
    void Close()
    {
        if (stream is not null) SDL_DestroyAudioStream(stream);
        stream = null;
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
            if (!hasFailed) run.Log.Exception(exception, "Mixing the sound failed.");
            hasFailed = true;
        }
    }

    public void Dispose()
    {
        lock (gate)
        {
            if (!self.IsAllocated) return;
            Close();
            self.Free();
        }
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
    }
}
