using System.Numerics;

namespace Velkor.Core.Art;

/// <summary>Keeps a marker on a corner, an edge or the middle of what is seen of an object that may lean and fly, such as a badge on a card.</summary>
public sealed class MeshTracker : Component, ILateUpdated
{
    /// <summary>The object whose outline counts; without one the marker stays where it is.</summary>
    public SceneObject? Tracked { get; set; }

    /// <summary>Lies in the object of this component.</summary>
    public required SceneObject Marker { get; init; }

    /// <summary>A place of the outline, as shares from its lower left corner.</summary>
    public Vector2 Anchor { get; init; } = Point.Centre;

    /// <summary>Keeps the marker within this object.</summary>
    public bool ClampX { get; init; }
    public bool ClampY { get; init; }

    public void OnLateUpdate() => UpdateTracking();

    public void UpdateTracking()
    {
        if (Tracked.Live() is not { } tracked) return;
        Span<Vector2> corners = stackalloc Vector2[4];
        tracked.Transform.GetCorners(corners);
        var (least, most) = (new Vector2(float.MaxValue), new Vector2(float.MinValue));
        foreach (var corner in corners)
        {
            if (Transform.PlanePoint(corner) is not { } point) return;
            (least, most) = (Vector2.Min(least, point), Vector2.Max(most, point));
        }
        var place = least + (most - least) * Anchor;
        var (from, to) = (Transform.LowerLeft, Transform.LowerLeft + Transform.Size);
        if (ClampX) place.X = Math.Clamp(place.X, from.X, to.X);
        if (ClampY) place.Y = Math.Clamp(place.Y, from.Y, to.Y);
        Marker.Transform.LocalPosition = new Vector3(place, 0);
    }
}

/// <summary>Fits an object into a box, each axis in its own way.</summary>
public static class BoundsScaler
{
    public enum Type
    {
        None,
        /// <summary>As large as the box.</summary>
        Stretch,
        /// <summary>All such axes alike: as large as the longest of them.</summary>
        Uniform,
        /// <summary>As large as the uniform ones, without a say in it.</summary>
        UniformExclusive,
    }

    /// <summary>The scale for an object of size 1.</summary>
    public static Vector3 GetScale(Vector3 box, Type x, Type y, Type z)
    {
        var uniform = Math.Max(x == Type.Uniform ? box.X : 0, Math.Max(y == Type.Uniform ? box.Y : 0, z == Type.Uniform ? box.Z : 0));
        return new Vector3(Value(x, box.X), Value(y, box.Y), Value(z, box.Z));

        float Value(Type type, float size) => type switch { Type.Stretch => size, Type.None => 1, _ => uniform };
    }

    /// <summary>Where it then stands, as seen from the middle of the box.</summary>
    /// <param name="pivot">0 is the lower side of each axis, 1 the upper one.</param>
    public static Vector3 GetPosition(Vector3 box, Vector3 scale, Vector3 pivot) => (pivot - new Vector3(0.5f)) * (box - scale);
}
