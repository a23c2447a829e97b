namespace Velkor.Engine;

public enum Axis { Horizontal, Vertical }

/// <summary>What something asks for along one axis: what it needs, what it would like, and its share of what is left over.</summary>
public readonly record struct LayoutSize(float Minimum, float Preferred, float Flexible = 0)
{
    public static LayoutSize Larger(LayoutSize a, LayoutSize b) =>
        new(Math.Max(a.Minimum, b.Minimum), Math.Max(a.Preferred, b.Preferred), Math.Max(a.Flexible, b.Flexible));
}

public readonly record struct Margins(float Left, float Top, float Right, float Bottom)
{
    public Margins(float all) : this(all, all, all, all) { }
    public Margins(float horizontal, float vertical) : this(horizontal, vertical, horizontal, vertical) { }

    public float Before(Axis axis) => axis == Axis.Horizontal ? Left : Top;
    public float Sum(Axis axis) => axis == Axis.Horizontal ? Left + Right : Top + Bottom;
}

/// <summary>A component that knows how large it would like to be: a text, a picture, a group. The height may depend on the width.</summary>
public interface IMeasured { LayoutSize Measure(Axis axis); }

/// <summary>A component that places and sizes the children of its object.</summary>
public interface IArranger { void Arrange(Axis axis); }

/// <summary>A component that sizes its own object.</summary>
public interface IFitter { void Fit(Axis axis); }
