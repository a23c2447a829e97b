using System.Numerics;

namespace Velkor.UI;

/// <summary>
/// Where a thing is seen on another object's plane, whatever both hang on: measured from that object's middle, with its size and how far it is turned to
/// the left. What flies from there begins without a jump.
/// </summary>
readonly record struct SeenPlace(Vector2 Middle, Vector2 Size, float Degrees)
{
    public static SeenPlace Of(SceneObject thing, SceneObject on)
    {
        Span<Vector2> corners = stackalloc Vector2[4];
        thing.Transform.GetCorners(corners);
        foreach (ref var corner in corners) corner = on.Transform.PlanePoint(corner) ?? default;
        var (side, up) = (corners[3] - corners[0], corners[1] - corners[0]);
        return new((corners[0] + corners[2]) / 2 - on.Transform.LowerLeft - on.Transform.Size / 2, new(side.Length(), up.Length()), MathF.Atan2(side.Y, side.X) * 180 / MathF.PI);
    }
}
