namespace Velkor.Engine;

/// <summary>Moves a property of the bound object along a curve over the whole timeline.</summary>
public sealed class CurveTrack<TTarget, TValue>(string name, MotionProperty<TTarget, TValue> property, Curve<TValue> curve) : TimelineTrack(name)
    where TTarget : class
{
    public override double End => curve.Length;
    public override TimelineMixer CreateMixer() => new Mixer(property, curve);

    sealed class Mixer(MotionProperty<TTarget, TValue> property, Curve<TValue> curve) : TimelineMixer
    {
        public override void OnFrame(float seconds)
        {
            if (MotionProperty.Find<TTarget>(Bound) is { } target) property.Write(target, curve.At((float)Player.Time));
        }
    }
}

/// <summary>The bound object is active while the play head is within a clip.</summary>
public sealed class ActivationTrack(string name) : TimelineTrack(name)
{
    public override TimelineMixer CreateMixer() => new Mixer();

    sealed class Mixer : TimelineMixer
    {
        public override void OnFrame(float seconds)
        {
            var isActive = false;
            foreach (var clip in Clips) isActive |= clip.IsUnderHead;
            MotionProperty.Find<SceneObject>(Bound)?.SetActive(isActive);
        }
    }
}

/// <summary>
/// Calls actions at their times while the timeline plays. Those that a jump leaves behind are not called; one exactly at the time where playing
/// begins is.
/// </summary>
public sealed class EventTrack(string name = "") : TimelineTrack(name)
{
    readonly List<(double Time, Action Action)> events = [];

    public override double End => events.Count == 0 ? 0 : events[^1].Time;

    public EventTrack At(double time, Action action)
    {
        var index = events.Count;
        while (index > 0 && events[index - 1].Time > time) index--;
        events.Insert(index, (time, action));
        return this;
    }

    public override TimelineMixer CreateMixer() => new Mixer(events);

    sealed class Mixer(List<(double Time, Action Action)> events) : TimelineMixer
    {
        int next;

        public override void OnFrame(float seconds)
        {
            if (Player.HasJumped) next = 0;
            while (Player.HasJumped && next < events.Count && events[next].Time < Player.Time) next++;
            // an action may stop the player or send it elsewhere
            var time = Player.Time;
            while (Player.IsPlaying && Player.Time == time && next < events.Count && events[next].Time <= time) events[next++].Action();
        }
    }
}
