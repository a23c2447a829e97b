using System.Numerics;

namespace Velkor.Engine;

/// <summary>
/// Moves properties of its object and the object's components by time. A new movement takes over from the one that runs on the same property,
/// from where that stands. An object that is not active arrives at once, so that nobody waits for what can't be seen.
/// </summary>
public sealed class Motions : Component, IAnimated
{
    readonly List<Motion> motions = [];

    /// <summary>Goes on while the time scale is zero.</summary>
    public bool IgnoresTimeScale { get; set; }

    /// <param name="ended">Called once on arrival; never when another movement takes over.</param>
    public Motion Start<TTarget, TValue>(TTarget target, MotionProperty<TTarget, TValue> property, TValue to, float seconds,
        Func<float, float>? easing = null, Action? ended = null) where TTarget : class
    {
        var motion = FindOrAdd(target, property);
        motion.Start(to, seconds, easing ?? Easing.CubicOut, ended);
        if (seconds <= 0 || !Owner.IsActive || !Enabled) motion.Finish();
        return motion;
    }

    Motion<TTarget, TValue> FindOrAdd<TTarget, TValue>(TTarget target, MotionProperty<TTarget, TValue> property) where TTarget : class
    {
        foreach (var motion in motions)
            if (motion is Motion<TTarget, TValue> same && same.Moves(target, property)) return same;
        var added = new Motion<TTarget, TValue>(target, property);
        motions.Add(added);
        return added;
    }

    /// <summary>Everything jumps to its end.</summary>
    public void Finish()
    {
        for (var i = 0; i < motions.Count; i++) Stage.Life.Guard(motions[i], static motion => motion.Finish());
    }

    public void Animate(float seconds)
    {
        if (IgnoresTimeScale) seconds = Stage.Time.UnscaledDelta;
        for (var i = 0; i < motions.Count; i++)
            if (motions[i].IsRunning) motions[i].Step(seconds);
    }

    protected internal override void OnDisable() => Finish();
}

/// <summary>The frequent movements, which end slowly unless another easing is given.</summary>
public static class Moving
{
    /// <summary>Moves any property of an object.</summary>
    public static Motion MoveTo<TValue>(this SceneObject item, MotionProperty<SceneObject, TValue> property, TValue to, float seconds,
        Func<float, float>? easing = null, Action? ended = null) => item.GetOrAdd<Motions>().Start(item, property, to, seconds, easing, ended);

    /// <summary>Moves the pivot to a place as seen from the anchors.</summary>
    public static Motion MoveTo(this SceneObject item, Vector2 to, float seconds, Func<float, float>? easing = null, Action? ended = null) =>
        item.MoveTo(MotionProperty.Position, to, seconds, easing, ended);

    public static Motion FadeTo(this SceneObject item, float alpha, float seconds, Func<float, float>? easing = null, Action? ended = null) =>
        item.MoveTo(MotionProperty.Alpha, alpha, seconds, easing, ended);

    public static Motion ScaleTo(this SceneObject item, float scale, float seconds, Func<float, float>? easing = null, Action? ended = null) =>
        item.MoveTo(MotionProperty.Scale, scale, seconds, easing, ended);

    /// <summary>Turns to angles in degrees.</summary>
    public static Motion TurnTo(this SceneObject item, Vector3 degrees, float seconds, Func<float, float>? easing = null, Action? ended = null) =>
        item.MoveTo(MotionProperty.Turn, degrees, seconds, easing, ended);

    public static Motion ColorTo(this Graphic graphic, Color color, float seconds, Func<float, float>? easing = null, Action? ended = null) =>
        graphic.Owner.GetOrAdd<Motions>().Start(graphic, MotionProperty.Color, color, seconds, easing, ended);
}
