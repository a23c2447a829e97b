/*
 * Two components that size their own object when the layout asks them to, one axis at a time.
 * ContentFitter takes the length from what the object's content measures, AspectFitter from the
 * other side or from the parent's size. A changed setting marks the layout, so the new size comes
 * with a later pass.
 */
using System.Numerics;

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
        if (field == value) return;
        field = value;
        Owner?.Transform.MarkLayout();
    }
}

public enum AspectMode { WidthGivesHeight, HeightGivesWidth, FitInParent, CoverParent }

/// <summary>Keeps its object's width and height in proportion.</summary>
public sealed class AspectFitter : Component, IFitter
{
    AspectMode mode;
    float aspect = 1;

    public AspectMode Mode
    {
        get => mode;
        set
        {
            if (mode == value) return;
            mode = value;
            Owner?.Transform.MarkLayout();
        }
    }

    /// <summary>Width divided by height.</summary>
    public float Aspect
    {
        get => aspect;
        set
        {
            // Zero, negative numbers and NaN are ignored, since the fitter divides by this value.
            if (aspect == value || !(value > 0)) return;
            aspect = value;
            Owner?.Transform.MarkLayout();
        }
    }

    void IFitter.Fit(Axis axis)
    {
        switch (mode)
        {
            // Widths are laid out before heights, so the width read here is already that of the
            // running pass.
            case AspectMode.WidthGivesHeight when axis == Axis.Vertical:
                Transform.SetHeight(Transform.Width / aspect);
                break;
            case AspectMode.HeightGivesWidth when axis == Axis.Horizontal:
                Transform.SetWidth(Transform.Height * aspect);
                break;
            case AspectMode.FitInParent or AspectMode.CoverParent when Owner.Parent is { } parent:
                var room = parent.Transform.Size;
                // True when the width is to fill the parent. In a room of 400 by 200 with aspect
                // 1, full width would need a height of 400, which is too much: fitting goes by
                // height and gives 200 by 200, covering goes by width and gives 400 by 400.
                var byWidth = room.X / aspect <= room.Y == (mode == AspectMode.FitInParent);
                Transform.AnchorMin = Transform.AnchorMax = Transform.Pivot = Point.Centre;
                Transform.AnchoredPosition = Vector2.Zero;
                Transform.SizeDelta = byWidth ? new Vector2(room.X, room.X / aspect) : new Vector2(room.Y * aspect, room.Y);
                break;
        }
    }
}
