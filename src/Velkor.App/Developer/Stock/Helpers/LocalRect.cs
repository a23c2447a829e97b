using System.Numerics;

namespace Velkor;

/// <summary>An upright rectangle in the space of the stage or of an object, y upwards.</summary>
public readonly record struct LocalRect(Vector2 Min, Vector2 Max)
{
    public Vector2 Size => Max - Min;

    /// <summary>The point at fractions of the rectangle, as those of <see cref="Point"/>.</summary>
    public Vector2 At(Vector2 fractions) => Min + Size * fractions;

    /// <summary>The smallest rectangle that holds all points.</summary>
    public static LocalRect Around(ReadOnlySpan<Vector2> points)
    {
        var (min, max) = (points[0], points[0]);
        foreach (var point in points) (min, max) = (Vector2.Min(min, point), Vector2.Max(max, point));
        return new LocalRect(min, max);
    }
}
