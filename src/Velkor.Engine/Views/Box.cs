using System.Numerics;

namespace Velkor.Engine;

/// <summary>A box along the axes of some space.</summary>
public readonly record struct Box(Vector3 Min, Vector3 Max)
{
    public Vector3 Centre => (Min + Max) / 2;
    public Vector3 Size => Max - Min;

    /// <summary>The smallest box that holds all points; an empty one without any.</summary>
    public static Box Around(ReadOnlySpan<Vector3> points)
    {
        if (points.IsEmpty) return default;
        var box = new Box(points[0], points[0]);
        foreach (var point in points) box = new Box(Vector3.Min(box.Min, point), Vector3.Max(box.Max, point));
        return box;
    }

    /// <summary>The corners, seen from another space: x changes slowest, z fastest.</summary>
    public Vector3[] Corners(Matrix4x4 to)
    {
        var corners = new Vector3[8];
        for (var i = 0; i < corners.Length; i++) corners[i] = Vector3.Transform(Min + Size * new Vector3(i >> 2 & 1, i >> 1 & 1, i & 1), to);
        return corners;
    }
}
