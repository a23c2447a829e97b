namespace Velkor.Engine;

/// <summary>What takes part in one play of a timeline: the mixers of its tracks and the behaviours of their clips. Each play makes them anew.</summary>
public abstract class TimelineBehavior
{
    /// <summary>The player, whose time, duration and state may be read at any point.</summary>
    public TimelinePlayer Player { get; internal set; } = null!;

    /// <summary>The object that is bound to the track now, if any.</summary>
    public object? Bound => Player.GetBound(Track);
    public TimelineTrack Track { get; internal set; } = null!;

    /// <summary>The timeline begins to play from a stop.</summary>
    public virtual void OnTimelineStarted() { }
    public virtual void OnTimelineStopped() { }

    /// <summary>The clip comes under the play head, or the timeline goes on; a mixer hears only the latter.</summary>
    public virtual void OnPlayed() { }

    /// <summary>The clip is left, or the timeline pauses or stops; a mixer hears only the latter.</summary>
    public virtual void OnPaused() { }

    /// <summary>Called once in each frame: for the clips under the play head, then for the mixer.</summary>
    /// <param name="seconds">Since the last frame; zero when one moment is only shown.</param>
    public virtual void OnFrame(float seconds) { }

    /// <summary>The play is taken down: what was changed for it can be put back.</summary>
    public virtual void OnDestroyed() { }
}

/// <summary>The state of one clip during a play.</summary>
public class ClipBehavior : TimelineBehavior
{
    public TimelineClip Clip { get; internal set; } = null!;

    /// <summary>0 outside the clip, 1 inside, in between where it eases in or out or another clip overlaps.</summary>
    public float Weight { get; internal set; }

    /// <summary>Whether the play head is within the clip, whatever its weight.</summary>
    public bool IsUnderHead { get; internal set; }
    internal bool IsPlaying { get; set; }
    internal double OverlapBefore { get; set; }
    internal double OverlapAfter { get; set; }
}

/// <summary>Gets the weights of all clips of a track in each frame, and does with the bound object what they ask for.</summary>
public class TimelineMixer : TimelineBehavior
{
    /// <summary>The track's clips in order of time.</summary>
    public IReadOnlyList<ClipBehavior> Inputs => Clips;
    internal ClipBehavior[] Clips { get; set; } = [];

    internal void Weigh(double time, double duration)
    {
        foreach (var input in Clips)
        {
            var clip = input.Clip;
            // the last moment of the timeline belongs to the clips that reach it
            input.IsUnderHead = time >= clip.Start && (time < clip.End || (time >= duration && clip.End >= duration));
            input.Weight = !input.IsUnderHead ? 0 : (float)Math.Min(
                Share(time - clip.Start, Math.Max(clip.EaseIn, input.OverlapBefore)),
                Share(clip.End - time, Math.Max(clip.EaseOut, input.OverlapAfter)));
        }
    }

    static double Share(double inside, double ramp) => ramp <= 0 ? 1 : Math.Clamp(inside / ramp, 0, 1);
}
