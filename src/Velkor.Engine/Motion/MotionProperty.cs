using System.Numerics;

namespace Velkor.Engine;

/// <summary>
/// Something about a target that can be moved. A feature makes its own: <c>new MotionProperty&lt;Arc, float&gt;(a => a.Sweep, (a, sweep) => a.Sweep = sweep)</c>.
/// Keep it in a static field: a movement replaces the one that runs on the same property of the same target.
/// </summary>
public sealed class MotionProperty<TTarget, TValue>(Func<TTarget, TValue> read, Action<TTarget, TValue> write) where TTarget : class
{
    internal TValue Read(TTarget target) => read(target);

    internal void Write(TTarget target, TValue value)
    {
        if (target is not ILiving { IsDestroyed: true }) write(target, value);
    }
}

/// <summary>The properties that move most often.</summary>
public static class MotionProperty
{
    /// <summary>The pivot's place as seen from the anchors.</summary>
    public static readonly MotionProperty<SceneObject, Vector2> Position =
        new(static item => item.Transform.AnchoredPosition, static (item, value) => item.Transform.AnchoredPosition = value);

    /// <summary>The scale in width and height.</summary>
    public static readonly MotionProperty<SceneObject, float> Scale =
        new(static item => item.Transform.Scale.X, static (item, value) => item.Transform.Scale = new Vector3(value, value, 1));

    /// <summary>Angles in degrees. They are read as -180 to 180, so that a small turn back is a short way.</summary>
    public static readonly MotionProperty<SceneObject, Vector3> Turn =
        new(static item => Near(item.Transform.EulerDegrees), static (item, value) => item.Transform.EulerDegrees = value);

    /// <summary>The transparency of the object and all below; it gets a <see cref="Group"/> when it has none.</summary>
    public static readonly MotionProperty<SceneObject, float> Alpha =
        new(static item => item.Group?.Alpha ?? 1, static (item, value) => (item.Group ?? item.Add<Group>()).Alpha = value);

    public static readonly MotionProperty<SceneObject, bool> Active =
        new(static item => item.ActiveSelf, static (item, value) => item.SetActive(value));

    public static readonly MotionProperty<Graphic, Color> Color =
        new(static graphic => graphic.Color, static (graphic, value) => graphic.Color = value);

    /// <summary>From where an eye looks.</summary>
    public static readonly MotionProperty<Eye, Pose> Pose =
        new(static eye => eye.Pose, static (eye, value) => eye.Pose = value);

    static Vector3 Near(Vector3 degrees) => new(Near(degrees.X), Near(degrees.Y), Near(degrees.Z));
    static float Near(float degrees) => degrees > 180 ? degrees - 360 : degrees;

    /// <summary>The target that a property wants, on or behind what somebody gave: an object, its transform or one of its components.</summary>
    internal static TTarget? Find<TTarget>(object? given) where TTarget : class => given switch
    {
        TTarget itself => itself,
        SceneObject item => item.Transform as TTarget ?? item.Get<TTarget>(),
        Component component => Find<TTarget>(component.Owner),
        _ => null,
    };
}
