/*
 * Holds optional sizes that Override puts in place of measured ones, each axis by itself. Changing
 * a size marks the object's own layout, while IgnoreLayout marks that of the parent.
 */
namespace Velkor.Engine;

/// <summary>Says what its object asks for, in place of what its other components would say.</summary>
public sealed class LayoutElement : Component
{
    float? minimumWidth, minimumHeight, preferredWidth, preferredHeight, flexibleWidth, flexibleHeight;
    bool ignoreLayout;

    public float? MinimumWidth { get => minimumWidth; set => Set(ref minimumWidth, value); }
    public float? MinimumHeight { get => minimumHeight; set => Set(ref minimumHeight, value); }
    public float? PreferredWidth { get => preferredWidth; set => Set(ref preferredWidth, value); }
    public float? PreferredHeight { get => preferredHeight; set => Set(ref preferredHeight, value); }
    public float? FlexibleWidth { get => flexibleWidth; set => Set(ref flexibleWidth, value); }
    public float? FlexibleHeight { get => flexibleHeight; set => Set(ref flexibleHeight, value); }

    /// <summary>The group above leaves this object where it is.</summary>
    public bool IgnoreLayout
    {
        get => ignoreLayout;
        set
        {
            if (ignoreLayout == value) return;
            ignoreLayout = value;
            // Whether this object takes part changes where its siblings stand, so the parent is
            // laid out again; without a parent there is nothing to mark.
            Owner?.Parent?.Transform.MarkLayout();
        }
    }

    /// <summary>
    /// Each value is replaced on its own, and only null means unset, so 0 counts. An asked width of
    /// 10 to 50 with PreferredWidth 80 becomes 10 to 80.
    /// </summary>
    internal LayoutSize Override(LayoutSize asked, Axis axis) => axis == Axis.Horizontal
        ? new LayoutSize(minimumWidth ?? asked.Minimum, preferredWidth ?? asked.Preferred, flexibleWidth ?? asked.Flexible)
        : new LayoutSize(minimumHeight ?? asked.Minimum, preferredHeight ?? asked.Preferred, flexibleHeight ?? asked.Flexible);

    void Set(ref float? field, float? value)
    {
        if (field == value) return;
        field = value;
        Owner?.Transform.MarkLayout();
    }
}
