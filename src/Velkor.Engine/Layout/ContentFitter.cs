
/*
 * Sets its object's width or height, one axis per call, to the minimum or preferred length that
 * Transform.Measure reports; an axis set to None is left alone.
 */
namespace Velkor.Engine;

public enum Fit { None, Minimum, Preferred }

/// <summary>Makes its object as large as its content asks for.</summary>
public sealed class ContentFitter : Component, IFitter
{
    Fit horizontal, vertical;

    public Fit Horizontal { get => horizontal; set => Set(ref horizontal, value); }
    public Fit Vertical { get => vertical; set => Set(ref vertical, value); }

    void IFitter.Fit(Axis axis)
    {
        var fit = axis == Axis.Horizontal ? horizontal : vertical;
        if (fit == Fit.None) return;
        var asked = Transform.Measure(axis);
        var length = fit == Fit.Minimum ? asked.Minimum : asked.Preferred;
        if (axis == Axis.Horizontal) Transform.SetWidth(length);
        else Transform.SetHeight(length);
    }

    void Set(ref Fit field, Fit value)
    {
        // Only a real change marks the layout, and without an owner the value is just stored.
        if (field == value) return;
        field = value;
        Owner?.Transform.MarkLayout();
    }
}
