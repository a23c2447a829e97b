namespace Velkor.Engine;

/// <summary>
/// What moves while an animator is in a state, and what is said at which time. A clip is authored once and shared: its tracks name their
/// targets by paths below the animator's object ("" is that object itself), so each animator moves its own.
/// </summary>
public sealed class MotionClip(float length = 0)
{
    readonly List<ClipTrack> tracks = [];
    readonly List<(float Time, string Text)> events = [];

    /// <summary>In seconds: the length given, or the end of the last track or event.</summary>
    public float Length { get; private set; } = length;

    internal IReadOnlyList<ClipTrack> Tracks => tracks;
    internal IReadOnlyList<(float Time, string Text)> Events => events;

    /// <summary>Moves a property of an object, or of the component on it that has the property.</summary>
    public MotionClip Move<TTarget, TValue>(string path, MotionProperty<TTarget, TValue> property, Curve<TValue> curve) where TTarget : class
    {
        tracks.Add(new ClipTrack<TTarget, TValue>(path, property, curve));
        Length = Math.Max(Length, curve.Length);
        return this;
    }

    /// <summary>Says a text at a time through <see cref="Animator.EventReached"/>; a plain event has none.</summary>
    public MotionClip Event(float at, string text = "")
    {
        var index = events.Count;
        while (index > 0 && events[index - 1].Time > at) index--;
        events.Insert(index, (at, text));
        Length = Math.Max(Length, at);
        return this;
    }
}

abstract class ClipTrack
{
    /// <summary>The track for one animator; none, with a line in the log, when its target is missing.</summary>
    public abstract BoundTrack? Bind(SceneObject root);
}

sealed class ClipTrack<TTarget, TValue>(string path, MotionProperty<TTarget, TValue> property, Curve<TValue> curve) : ClipTrack where TTarget : class
{
    public override BoundTrack? Bind(SceneObject root)
    {
        var target = MotionProperty.Find<TTarget>(path.Length == 0 ? root : root.Find(path));
        if (target is not null) return new BoundTrack<TTarget, TValue>(target, property, curve);
        root.Stage.Run.Log.Error($"The animator on '{root.Path}' finds no {typeof(TTarget).Name} at '{path}'.");
        return null;
    }
}

abstract class BoundTrack
{
    /// <summary>Remembers the present value as the one to fade from.</summary>
    public abstract void Remember();

    /// <param name="weight">0 is the remembered value, 1 the curve's.</param>
    public abstract void Apply(float time, float weight);
}

sealed class BoundTrack<TTarget, TValue>(TTarget target, MotionProperty<TTarget, TValue> property, Curve<TValue> curve) : BoundTrack where TTarget : class
{
    TValue remembered = default!;

    public override void Remember() => remembered = property.Read(target);

    public override void Apply(float time, float weight)
    {
        var value = curve.At(time);
        if (weight < 1) value = Mixing<TValue>.Mix(remembered, value, weight);
        property.Write(target, value);
    }
}
