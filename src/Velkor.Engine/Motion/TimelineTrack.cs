namespace Velkor.Engine;

/// <summary>A stretch of a track. Further kinds carry what the stretch asks for and make a behaviour with a copy of it.</summary>
public class TimelineClip(double start, double length)
{
    public double Start => start;
    public double Length => length;
    public double End => start + length;

    /// <summary>Seconds in which the clip's weight goes up from 0, and down to 0 again.</summary>
    public double EaseIn { get; init; }
    public double EaseOut { get; init; }

    public virtual ClipBehavior CreateBehavior() => new();
}

/// <summary>
/// One line of a timeline, for the object bound to its name. A further kind of track is a class that makes its own mixer; the track itself
/// keeps no state, so players may share it.
/// </summary>
public abstract class TimelineTrack(string name)
{
    public string Name => name;
    public List<TimelineClip> Clips { get; } = [];

    public virtual double End
    {
        get
        {
            var end = 0.0;
            foreach (var clip in Clips) end = Math.Max(end, clip.End);
            return end;
        }
    }

    public virtual TimelineMixer CreateMixer() => new();

    internal TimelineMixer Build(TimelinePlayer player)
    {
        var mixer = CreateMixer();
        (mixer.Player, mixer.Track) = (player, this);
        mixer.Clips = [.. Clips.OrderBy(clip => clip.Start).Select(clip => Build(player, clip))];
        for (var i = 1; i < mixer.Clips.Length; i++)
        {
            var (before, after) = (mixer.Clips[i - 1], mixer.Clips[i]);
            before.OverlapAfter = after.OverlapBefore = Math.Max(0, Math.Min(before.Clip.End, after.Clip.End) - after.Clip.Start);
        }
        return mixer;
    }

    ClipBehavior Build(TimelinePlayer player, TimelineClip clip)
    {
        var behavior = clip.CreateBehavior();
        (behavior.Player, behavior.Track, behavior.Clip) = (player, this, clip);
        return behavior;
    }
}
