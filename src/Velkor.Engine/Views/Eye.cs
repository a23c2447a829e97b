using System.Numerics;

namespace Velkor.Engine;

/// <summary>
/// Shows a <see cref="World"/> in its object's rectangle, as seen from a pose. As long as none is set, the things of the world look as large as
/// anywhere else. To open a card out of its cell, put another one into the world, begin at <see cref="PoseOver"/> and move to <see cref="PoseOf"/>.
/// </summary>
public sealed class Eye : Component, ISizeWatcher
{
    Pose? pose;

    /// <summary>What is looked at. Things in it have places of the third dimension; their origin is the middle of the view.</summary>
    public SceneObject World => field ??= Owner.New("World").At(Point.Centre, 0, 0);

    public Pose Pose
    {
        get => pose ?? new Pose(new Vector3(0, 0, -NaturalDistance()), Quaternion.Identity);
        set
        {
            if (pose == value) return;
            pose = value;
            Look();
        }
    }

    /// <summary>The pose from which something in the world lies exactly over something else on the stage, as tall as that.</summary>
    public Pose PoseOver(SceneObject thing, SceneObject place, float fieldOfView = Pose.UsualField)
    {
        Span<Vector2> corners = stackalloc Vector2[4];
        place.Transform.GetCorners(corners);
        for (var i = 0; i < 4; i++) corners[i] = Transform.PlanePoint(corners[i]) ?? default;
        var (middle, size) = Measure(thing);
        var unitsToShown = size.Y / Vector2.Distance(corners[0], corners[1]);
        var away = new Vector3((corners[0] + corners[2]) / 2 - Middle, NaturalDistance(fieldOfView));
        return new Pose(middle - away * unitsToShown, Quaternion.Identity, fieldOfView);
    }

    /// <summary>The pose from which something in the world fills a share of the view.</summary>
    public Pose PoseOf(SceneObject thing, float share = 1, float fieldOfView = Pose.UsualField)
    {
        var (middle, size) = Measure(thing);
        var distance = Pose.DistanceFor(size, Transform.Width / Transform.Height, fieldOfView, new Vector2(1 - share));
        return new Pose(middle - Vector3.UnitZ * distance, Quaternion.Identity, fieldOfView);
    }

    /// <summary>Flies to a pose.</summary>
    public Motion MoveTo(Pose to, float seconds, Func<float, float>? easing = null, Action? ended = null) =>
        Owner.GetOrAdd<Motions>().Start(this, MotionProperty.Pose, to, seconds, easing, ended);

    (Vector3 Middle, Vector2 Size) Measure(SceneObject thing)
    {
        var matrix = thing.Transform.MatrixIn(World);
        var middle = Vector3.Transform(new Vector3(thing.Transform.LowerLeft + thing.Transform.Size / 2, 0), matrix);
        // as it faces the eye, however it is turned now
        var width = Vector3.TransformNormal(Vector3.UnitX * thing.Transform.Width, matrix).Length();
        return (middle, new Vector2(width, Vector3.TransformNormal(Vector3.UnitY * thing.Transform.Height, matrix).Length()));
    }

    Vector2 Middle => Transform.LowerLeft + Transform.Size / 2;

    /// <summary>Where the world's units are as large as those of the stage.</summary>
    float NaturalDistance(float fieldOfView = Pose.UsualField) => Transform.Height / 2 / Pose.HalfHeightAt(1, fieldOfView);

    protected internal override void OnEnable() => Look();
    public void OnSizeChanged() => Look();

    void Look()
    {
        if (Owner is null || Transform.Height <= 0) return;
        var from = Pose;
        var distance = Transform.Perspective = NaturalDistance(from.FieldOfView);
        var back = Quaternion.Conjugate(from.Rotation);
        World.Transform.Rotation = back;
        World.Transform.LocalPosition = Vector3.Transform(-from.Position, back) + new Vector3(Middle, -distance);
    }
}
