using System.Numerics;

namespace Velkor.Engine;

/// <summary>From where a world is looked at, in its own units: a place, a direction and how much is seen from top to bottom, in degrees.</summary>
public readonly record struct Pose(Vector3 Position, Quaternion Rotation, float FieldOfView = Pose.UsualField)
{
    public const float UsualField = 60;

    public Vector3 Right => Vector3.Transform(Vector3.UnitX, Rotation);
    public Vector3 Up => Vector3.Transform(Vector3.UnitY, Rotation);
    public Vector3 Forward => Vector3.Transform(Vector3.UnitZ, Rotation);

    public static Pose Lerp(Pose a, Pose b, float t) =>
        new(Vector3.Lerp(a.Position, b.Position, t), Quaternion.Slerp(a.Rotation, b.Rotation, t), a.FieldOfView + (b.FieldOfView - a.FieldOfView) * t);

    /// <summary>How far away something of a size must be to fit exactly into a view.</summary>
    /// <param name="aspect">The view's width, divided by its height.</param>
    /// <param name="border">The shares of width and height that stay free.</param>
    public static float DistanceFor(Vector2 size, float aspect, float fieldOfView = UsualField, Vector2 border = default)
    {
        var halfHeight = HalfHeightAt(1, fieldOfView);
        var needed = size / (Vector2.One - border) / 2 / new Vector2(halfHeight * aspect, halfHeight);
        return Math.Max(needed.X, needed.Y);
    }

    /// <summary>All that is seen at a distance, straight ahead.</summary>
    public Quad ViewAt(float distance, float aspect)
    {
        var up = Up * HalfHeightAt(distance, FieldOfView);
        return Quad.Around(Position + Forward * distance, Right * (up.Length() * aspect), up);
    }

    /// <summary>
    /// The upright rectangle that some points cover on a plane which lies across the view, as seen from here. Points beside and behind the eye count for
    /// nothing; without any others the rectangle is the given point of the plane.
    /// </summary>
    public Quad Project(ReadOnlySpan<Vector3> points, Vector3 onPlane)
    {
        var (least, most) = (new Vector2(float.MaxValue), new Vector2(float.MinValue));
        var distance = Vector3.Dot(onPlane - Position, Forward);
        foreach (var point in points)
        {
            var away = point - Position;
            var depth = Vector3.Dot(away, Forward);
            if (depth <= float.Epsilon) continue;
            var seen = new Vector2(Vector3.Dot(away, Right), Vector3.Dot(away, Up)) * (distance / depth);
            (least, most) = (Vector2.Min(least, seen), Vector2.Max(most, seen));
        }
        if (least.X > most.X) return Quad.Around(onPlane, Vector3.Zero, Vector3.Zero);
        var (middle, half) = ((least + most) / 2, (most - least) / 2);
        return Quad.Around(Position + Forward * distance + Right * middle.X + Up * middle.Y, Right * half.X, Up * half.Y);
    }

    internal static float HalfHeightAt(float distance, float fieldOfView) => distance * MathF.Tan(fieldOfView * (MathF.PI / 360));
}

/// <summary>A rectangle anywhere in a world.</summary>
public readonly record struct Quad(Vector3 LowerLeft, Vector3 UpperLeft, Vector3 UpperRight, Vector3 LowerRight)
{
    public Vector3 Centre => (LowerLeft + UpperRight) / 2;
    public float Width => Vector3.Distance(LowerLeft, LowerRight);
    public float Height => Vector3.Distance(LowerLeft, UpperLeft);

    internal static Quad Around(Vector3 centre, Vector3 right, Vector3 up) => new(centre - right - up, centre - right + up, centre + right + up, centre + right - up);
}
