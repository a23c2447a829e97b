namespace Velkor.Engine;

/// <summary>Plays sounds for its object: one that can be steered, and any number of short ones over it. All end when it is disabled.</summary>
public sealed class SoundSource : Component
{
    readonly List<Shot> shots = [];
    SoundVoice? voice;
    SoundClip? clip;
    float volume = 1, pan;
    bool isMuted, isLooping, isPaused;
    // The position is the offset, plus the time since it was set while the sound runs.
    double offset, offsetSetAt;

    /// <summary>The sound that <see cref="Play"/> plays. Another one ends it.</summary>
    public SoundClip? Clip
    {
        get => clip;
        set
        {
            if (clip == value) return;
            EndVoice();
            clip = value;
        }
    }

    /// <summary>Plays the clip whenever this component is enabled.</summary>
    public bool PlaysWhenEnabled { get; set; }

    public float Volume { get => volume; set => Set(ref volume, value); }
    /// <summary>From −1, left, to 1, right.</summary>
    public float Pan { get => pan; set => Set(ref pan, value); }
    public bool IsMuted { get => isMuted; set => Set(ref isMuted, value); }

    public bool IsLooping
    {
        get => isLooping;
        set
        {
            if (voice is not null) SetOffset(Position);
            Set(ref isLooping, value);
        }
    }

    /// <summary>Seconds; zero without a clip.</summary>
    public double Length => clip?.Length ?? 0;

    /// <summary>The clip is being played; a paused one is not.</summary>
    public bool IsPlaying => voice is not null && !isPaused && (isLooping || Elapsed < Length);

    /// <summary>Seconds from the clip's beginning. Zero when it does not play.</summary>
    public double Position
    {
        get => voice is null || Length <= 0 ? 0 : isLooping ? Elapsed % Length : Elapsed < Length ? Elapsed : 0;
        set
        {
            if (voice is null) return;
            SetOffset(Math.Clamp(value, 0, Length));
            voice.Seek(offset);
        }
    }

    double Elapsed => isPaused ? offset : offset + Stage.Time.UnscaledNow - offsetSetAt;

    /// <summary>Plays the clip from its beginning, or goes on with a paused one.</summary>
    public void Play()
    {
        if (clip is null || !IsRunning) return;
        if (isPaused)
        {
            Resume();
            return;
        }
        EndVoice();
        voice = new SoundVoice(clip);
        SetOffset(0);
        Tune();
        SoundMixer.Current.Play(voice);
    }

    /// <summary>Plays a sound over whatever plays already.</summary>
    public void PlayOnce(SoundClip sound, float loudness = 1)
    {
        if (!IsRunning) return;
        var now = Stage.Time.UnscaledNow;
        shots.RemoveAll(shot => shot.EndsAt <= now);
        var voice = new SoundVoice(sound);
        shots.Add(new Shot(voice, loudness, now + sound.Length));
        Tune();
        SoundMixer.Current.Play(voice);
    }

    public void Pause()
    {
        if (!IsPlaying) return;
        SetOffset(Position);
        isPaused = true;
        Tune();
    }

    public void Resume()
    {
        if (!isPaused) return;
        isPaused = false;
        SetOffset(offset);
        Tune();
    }

    /// <summary>Ends everything that this source plays.</summary>
    public void Stop()
    {
        EndVoice();
        foreach (var shot in shots) shot.Voice.Stop();
        shots.Clear();
    }

    protected internal override void OnEnable()
    {
        if (PlaysWhenEnabled) Play();
    }

    protected internal override void OnDisable() => Stop();

    void EndVoice()
    {
        voice?.Stop();
        voice = null;
        isPaused = false;
    }

    void SetOffset(double seconds)
    {
        offset = seconds;
        offsetSetAt = Stage.Time.UnscaledNow;
    }

    void Set<T>(ref T field, T value)
    {
        field = value;
        Tune();
    }

    void Tune()
    {
        foreach (var shot in shots) (shot.Voice.Gain, shot.Voice.Pan) = (isMuted ? 0 : volume * shot.Loudness, pan);
        if (voice is null) return;
        (voice.Gain, voice.Pan) = (isMuted ? 0 : volume, pan);
        voice.IsLooping = isLooping;
        voice.IsPaused = isPaused;
    }

    readonly record struct Shot(SoundVoice Voice, float Loudness, double EndsAt);
}
