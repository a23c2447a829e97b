using System.Numerics;

namespace Velkor;

/// <summary>Places what floats beside something else: tooltips, menus, attached panels.</summary>
public static class RectTransformExtensions
{
    /// <summary>What an object covers on the stage.</summary>
    public static LocalRect GetScreenRect(this Transform rect)
    {
        Span<Vector2> corners = stackalloc Vector2[4];
        rect.GetCorners(corners);
        return LocalRect.Around(corners);
    }

    /// <summary>What another object covers, as seen from this one.</summary>
    public static LocalRect GetLocalCorners(this Transform rect, Transform other)
    {
        Span<Vector2> corners = stackalloc Vector2[4];
        other.GetCorners(corners);
        foreach (ref var corner in corners) corner = rect.PlanePoint(corner) ?? Vector2.Zero;
        return LocalRect.Around(corners);
    }

    /// <summary>
    /// Puts the pivot on a point of a rectangle in the parent's space. At an edge the offset leads outwards, in the middle up and right.
    /// </summary>
    public static void SnapToLocalRect(this Transform rect, LocalRect target, Vector2 point, Vector2 offset)
    {
        var outwards = new Vector2(point.X == 0 ? -1 : 1, point.Y == 0 ? -1 : 1);
        rect.LocalPosition = new Vector3(target.At(point) + offset * outwards, 0);
    }

    /// <summary>Moves an object into a rectangle in the parent's space. One that is too large keeps to the left and lower edge.</summary>
    public static void FitInsideLocalRect(this Transform rect, LocalRect bounds)
    {
        var place = new Vector2(rect.LocalPosition.X, rect.LocalPosition.Y);
        var min = place + rect.LowerLeft;
        var moved = Vector2.Max(Vector2.Min(min, bounds.Max - rect.Size), bounds.Min);
        rect.LocalPosition = new Vector3(place + moved - min, 0);
    }
}
