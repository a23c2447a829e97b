using System.Numerics;

namespace Velkor.Engine;

/// <summary>The common part of components that place their children.</summary>
public abstract class LayoutGroup : Component, IArranger, IMeasured
{
    Margins padding;
    Vector2 align = Point.TopLeft;

    public Margins Padding { get => padding; set => Set(ref padding, value); }

    /// <summary>Where the children stand when there is room left, as a point of the rectangle.</summary>
    public Vector2 Align { get => align; set => Set(ref align, value); }

    public abstract LayoutSize Measure(Axis axis);
    public abstract void Arrange(Axis axis);

    /// <summary>Room before the first child, when the children leave some.</summary>
    protected float StartOf(Axis axis, float used)
    {
        var left = Transform.Length(axis) - padding.Sum(axis) - used;
        return padding.Before(axis) + left * (axis == Axis.Horizontal ? align.X : 1 - align.Y);
    }

    protected void Set<T>(ref T field, T value) where T : IEquatable<T>
    {
        if (field.Equals(value)) return;
        field = value;
        Owner?.Transform.MarkLayout();
    }

    protected internal override void OnEnable() => Transform.MarkLayout();
}
