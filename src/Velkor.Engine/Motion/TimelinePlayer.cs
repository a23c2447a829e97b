namespace Velkor.Engine;

public enum TimelineEnd
{
    /// <summary>Stops in the frame after the one that showed the end.</summary>
    Stop,
    Loop,
    /// <summary>Stays at the end and goes on playing there until it is stopped.</summary>
    Hold,
}

/// <summary>
/// Plays tracks side by side on the objects bound to them. It moves before the per-frame updates: they see the time that is shown. The time
/// lands exactly on the duration, and that moment is always shown, with the player still playing.
/// </summary>
public sealed class TimelinePlayer : Component, IAnimated
{
    readonly List<TimelineTrack> tracks = [];
    readonly Dictionary<TimelineTrack, object> bound = [];
    TimelineMixer[]? mixers;
    double? duration;
    double time;
    bool hasStarted;

    public TimelineEnd AtEnd { get; set; }
    public bool PlaysWhenEnabled { get; set; }
    public bool IsPlaying { get; private set; }

    /// <summary>In seconds: the end of the longest track, unless another was set.</summary>
    public double Duration
    {
        get
        {
            if (duration is { } set) return set;
            var end = 0.0;
            foreach (var track in tracks) end = Math.Max(end, track.End);
            return end;
        }
        set => duration = value;
    }

    /// <summary>The play head. Setting it shows nothing by itself: <see cref="Evaluate"/> does, or the next frame of a playing timeline.</summary>
    public double Time
    {
        get => time;
        set
        {
            time = Math.Clamp(value, 0, Duration);
            HasJumped = true;
        }
    }

    /// <summary>Whether the moment shown does not follow from the one before: playing began there, or somebody set the time.</summary>
    public bool HasJumped { get; private set; } = true;

    public TimelinePlayer Add(TimelineTrack track)
    {
        if (IsPlaying) throw new InvalidOperationException($"{this} plays: stop it before it gets a track.");
        TakeDown();
        tracks.Add(track);
        return this;
    }

    public void Bind(TimelineTrack track, object? target)
    {
        if (target is null) bound.Remove(track);
        else bound[track] = target;
    }

    /// <summary>Binds an object to every track of a name.</summary>
    public void Bind(string trackName, object? target)
    {
        foreach (var track in tracks)
            if (track.Name == trackName) Bind(track, target);
    }

    public object? GetBound(TimelineTrack track) => bound.GetValueOrDefault(track);

    /// <summary>Plays from the present time, which is shown at once.</summary>
    public void Play()
    {
        if (IsPlaying) return;
        if (!IsRunning)
        {
            Stage.Run.Log.Warning($"{this} is not active, so it does not play.");
            return;
        }
        IsPlaying = HasJumped = true;
        mixers ??= Build();
        if (!hasStarted) TellAll(mixers, static behavior => behavior.OnTimelineStarted());
        hasStarted = true;
        foreach (var mixer in mixers) mixer.OnPlayed();
        Show(0);
    }

    /// <summary>Stays where it is; <see cref="Play"/> goes on from there.</summary>
    public void Pause()
    {
        if (!IsPlaying) return;
        IsPlaying = false;
        foreach (var mixer in mixers!)
        {
            foreach (var clip in mixer.Clips) SetPlaying(clip, false);
            mixer.OnPaused();
        }
    }

    /// <summary>Ends this play and goes back to the beginning. What the tracks moved stays as it was last shown.</summary>
    public void Stop()
    {
        Pause();
        if (hasStarted)
        {
            // whoever is told may stop the player again
            hasStarted = false;
            TellAll(mixers!, static behavior => behavior.OnTimelineStopped());
        }
        TakeDown();
        Time = 0;
    }

    /// <summary>Shows the present time once, whether the timeline plays or not.</summary>
    public void Evaluate() => Show(0);

    public void Animate(float seconds)
    {
        // a time that somebody set is shown before it moves on, so that nothing at that very moment is missed
        if (IsPlaying && HasJumped) Show(0);
        if (IsPlaying && time >= Duration) PassEnd();
        if (!IsPlaying) return;
        time = Math.Min(time + seconds, Duration);
        Show(seconds);
    }

    void PassEnd()
    {
        if (AtEnd == TimelineEnd.Stop) Stop();
        if (AtEnd != TimelineEnd.Loop) return;
        Time = 0;
        Show(0);
    }

    void Show(float seconds)
    {
        var shown = mixers ??= Build();
        var (moment, end) = (time, Duration);
        foreach (var mixer in shown)
        {
            mixer.Weigh(moment, end);
            foreach (var clip in mixer.Clips)
            {
                SetPlaying(clip, IsPlaying && clip.IsUnderHead);
                if (clip.IsUnderHead) clip.OnFrame(seconds);
            }
            mixer.OnFrame(seconds);
            // something called here has ended this play or led elsewhere
            if (mixers != shown || time != moment) return;
        }
        HasJumped = false;
    }

    static void SetPlaying(ClipBehavior clip, bool playing)
    {
        if (clip.IsPlaying == playing) return;
        clip.IsPlaying = playing;
        if (playing) clip.OnPlayed();
        else clip.OnPaused();
    }

    TimelineMixer[] Build() => [.. tracks.Select(track => track.Build(this))];

    void TakeDown()
    {
        var ended = mixers ?? [];
        mixers = null;
        hasStarted = false;
        TellAll(ended, static behavior => behavior.OnDestroyed());
    }

    static void TellAll(TimelineMixer[] mixers, Action<TimelineBehavior> tell)
    {
        foreach (var mixer in mixers)
        {
            foreach (var clip in mixer.Clips) tell(clip);
            tell(mixer);
        }
    }

    protected internal override void OnEnable()
    {
        if (PlaysWhenEnabled) Play();
    }

    protected internal override void OnDisable() => Stop();
    protected internal override void OnDestroy() => TakeDown();
}
