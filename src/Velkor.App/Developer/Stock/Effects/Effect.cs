namespace Velkor.Effects;

/// <summary>Something that is seen or heard for a while.</summary>
public interface IEffect
{
    /// <summary>In seconds; none when it has no end of its own.</summary>
    float? Duration { get; }
    bool IsPlaying { get; }
    void Play();
    void Stop();
}

/// <summary>
/// Plays something that belongs to its object, and ends with it. Effects are put together: several at once, one after a pause, again and again, or one
/// of many.
/// </summary>
public abstract class Effect : Component, IEffect
{
    /// <summary>What a play does to one that still goes on.</summary>
    public enum PrevPlayChange
    {
        /// <summary>Ends it and begins anew.</summary>
        Interrupt,

        /// <summary>Leaves it alone, and nothing else happens. Only for what has an end.</summary>
        Continue,

        /// <summary>Plays beside it.</summary>
        Repeat,
    }

    readonly List<Routine> plays = [];

    public PrevPlayChange WhilePlaying { get; set; }
    public bool PlayOnCreate { get; init; }
    public abstract float? Duration { get; }
    public bool IsPlaying => plays.Exists(static play => play.IsRunning);

    protected override void OnCreate()
    {
        if (PlayOnCreate) Play();
    }

    protected override void OnDisable() => Stop();

    /// <summary>Does nothing on an object that is not active.</summary>
    public void Play()
    {
        if (!Owner.IsActive || (WhilePlaying == PrevPlayChange.Continue && IsPlaying)) return;
        if (WhilePlaying != PrevPlayChange.Repeat) Stop();
        plays.RemoveAll(static play => !play.IsRunning);
        plays.Add(Run(PlayToEnd));
    }

    /// <summary>Ends all that it plays.</summary>
    public virtual void Stop()
    {
        foreach (var play in plays) play.Stop();
        plays.Clear();
    }

    /// <summary>Begins, and tells how many seconds it will last, if that is known.</summary>
    protected abstract float? PlayEffect();

    protected virtual async Task PlayToEnd(CancellationToken token)
    {
        if (PlayEffect() is > 0 and var seconds)
        {
            await Wait.Seconds(seconds, token);
            return;
        }
        if (WhilePlaying != PrevPlayChange.Continue) return;
        Stage.Run.Log.Warning($"'{Owner.Name}' Effect may not be 'Continue' due to unknown effect duration, switched to 'Interrupt'");
        WhilePlaying = PrevPlayChange.Interrupt;
    }
}
