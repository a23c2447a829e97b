using System.Numerics;

namespace Velkor.Engine;

public sealed partial class Transform
{
    IArranger? arranger;
    IFitter? fitter;
    LayoutElement? element;
    readonly List<IMeasured> measured = [];
    bool watchesSize;
    Vector2 arrangedSize = new(float.NaN);
    LayoutSize horizontal, vertical;
    int horizontalPass, verticalPass;

    internal bool IsWatched { get; set; }
    internal bool IsLayoutMarked { get; set; }
    internal Vector2 NoticedSize { get; set; } = new(float.NaN);

    /// <summary>The size changed while somebody who watches it was switched off.</summary>
    internal bool HasMissedSize { get; set; }

    LayoutPass Layout => owner.Stage.Layout;

    /// <summary>Whether a group above decides the place of this object.</summary>
    public bool IsArranged => owner.ActiveSelf && element is not { IgnoreLayout: true } && Parent?.arranger is Component { Enabled: true };

    internal void Adopt(Component component)
    {
        if (component is IArranger a) arranger = a;
        if (component is IFitter f) fitter = f;
        if (component is LayoutElement e) element = e;
        if (component is IMeasured m) measured.Add(m);
        if (component is IArranger or IFitter or IMeasured or LayoutElement) MarkLayout();
        if (component is not (ISizeWatcher or IArranger or IFitter)) return;
        watchesSize = true;
        Layout.WatchSize(this);
    }

    /// <summary>Somebody who watches the size is there again, and hears what has changed meanwhile.</summary>
    internal void TellMissedSize()
    {
        if (!HasMissedSize) return;
        HasMissedSize = false;
        NoticedSize = new Vector2(float.NaN);
        Layout.WatchSize(this);
    }

    internal void Forget(Component component)
    {
        if (component == arranger) arranger = null;
        if (component == fitter) fitter = null;
        if (component == element) element = null;
        if (component is IMeasured m) measured.Remove(m);
        MarkLayout();
    }

    /// <summary>Says that what this object asks for has changed. The outermost group that it matters to is laid out in this frame.</summary>
    public void MarkLayout()
    {
        if (Layout.IsArranging) return;
        var root = OutermostGroup();
        if (root.IsLayoutMarked || (root.arranger is null && root.fitter is null)) return;
        root.IsLayoutMarked = true;
        Layout.Mark(root);
    }

    /// <summary>Lays out at once what would be laid out at the end of the frame, so that the next line can read sizes and places.</summary>
    public void LayoutNow()
    {
        Layout.Rebuild(OutermostGroup());
        Layout.NoticeSizes();
    }

    /// <summary>Lays out at once only when something that this object's size depends on has changed.</summary>
    internal void LayoutIfMarked()
    {
        if (!Layout.IsArranging && OutermostGroup().IsLayoutMarked) LayoutNow();
    }

    Transform OutermostGroup()
    {
        var root = this;
        while (root.IsArranged) root = root.Parent!;
        return root;
    }

    internal void Arrange(Axis axis)
    {
        if (fitter is Component { Enabled: true }) fitter.Fit(axis);
        if (arranger is Component { Enabled: true })
        {
            arranger.Arrange(axis);
            foreach (var child in owner.ChildList)
                if (child.ActiveSelf && (child.Transform.arranger ?? (object?)child.Transform.fitter) is not null) child.Transform.Arrange(axis);
        }
        arrangedSize = Size;
    }

    internal void RearrangeAfterSizeChange()
    {
        if ((arranger is not null || fitter is not null) && arrangedSize != Size) MarkLayout();
    }

    /// <summary>What this object asks for along an axis, from its components or its layout element.</summary>
    public LayoutSize Measure(Axis axis)
    {
        ref var known = ref axis == Axis.Horizontal ? ref horizontal : ref vertical;
        ref var pass = ref axis == Axis.Horizontal ? ref horizontalPass : ref verticalPass;
        if (Layout.IsArranging && pass == Layout.Pass) return known;
        var asked = new LayoutSize();
        foreach (var component in measured)
            if (((Component)component).Enabled) asked = LayoutSize.Larger(asked, component.Measure(axis));
        if (element is { Enabled: true }) asked = element.Override(asked, axis);
        known = asked with { Preferred = Math.Max(asked.Minimum, asked.Preferred) };
        pass = Layout.Pass;
        return known;
    }

    /// <summary>Puts the rectangle at a distance from the parent's left or upper edge, with a size along that axis.</summary>
    public void SetInset(Axis axis, float from, float length)
    {
        if (axis == Axis.Horizontal)
        {
            AnchorMin = anchorMin with { X = 0 };
            AnchorMax = anchorMax with { X = 0 };
            SizeDelta = sizeDelta with { X = length };
            AnchoredPosition = anchoredPosition with { X = from + length * pivot.X };
            return;
        }
        AnchorMin = anchorMin with { Y = 1 };
        AnchorMax = anchorMax with { Y = 1 };
        SizeDelta = sizeDelta with { Y = length };
        AnchoredPosition = anchoredPosition with { Y = -from - length * (1 - pivot.Y) };
    }

    public float Length(Axis axis) => axis == Axis.Horizontal ? Size.X : Size.Y;
}
