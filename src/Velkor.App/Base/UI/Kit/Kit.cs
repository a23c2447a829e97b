using Velkor.Core.AdjustableVisuals;

namespace Velkor.UI;

/// <summary>
/// The widgets that the whole app is built of. Each makes a child of the object it is called on and returns the part that one goes on with.
/// Looks come from the theme of the place; a screen only says what a thing is.
/// </summary>
public static partial class Kit
{
    /// <summary>Whether the person wants it calm: nothing flashes, flies or grows; what comes and goes fades in 0.2 s. Only a card that is shown still turns once, as quickly.</summary>
    public static bool WantsCalm => AdjustableVisualManager.Instance?.GetValue(KeyType.CollectibleRedemptionFX) == false;

    /// <summary>A rounded area that holds other things.</summary>
    public static SceneObject AddPanel(this SceneObject parent, string name = "Panel", Color? color = null, float corner = Space.Corner, float shadow = 0)
    {
        var item = parent.New(name);
        var panel = item.Add<Panel>();
        panel.Color = color ?? Theme.Of(parent).Surface;
        panel.Radius = corner;
        panel.Shadow = shadow;
        return item;
    }

    /// <summary>Gives an object, and all below it, the theme of what it is made of.</summary>
    public static SceneObject Themed(this SceneObject item, Theme theme)
    {
        item.Add(new ThemeArea { Theme = theme });
        return item;
    }

    /// <summary>Places what comes below it one under the other.</summary>
    public static SceneObject AddColumn(this SceneObject parent, float spacing = Space.One, Margins padding = default, string name = "Column") =>
        Stack(parent, name, Axis.Vertical, spacing, padding);

    /// <summary>Places what comes below it side by side.</summary>
    public static SceneObject AddRow(this SceneObject parent, float spacing = Space.One, Margins padding = default, string name = "Row") =>
        Stack(parent, name, Axis.Horizontal, spacing, padding);

    static SceneObject Stack(SceneObject parent, string name, Axis direction, float spacing, Margins padding)
    {
        var item = parent.New(name);
        item.Stacked(direction, spacing, padding);
        return item;
    }

    /// <summary>Makes an object place its children one after another; across, they fill it.</summary>
    public static StackGroup Stacked(this SceneObject item, Axis direction, float spacing = Space.One, Margins padding = default)
    {
        var group = item.Add<StackGroup>();
        group.Direction = direction;
        group.Spacing = spacing;
        group.Padding = padding;
        group.ExpandWidth = direction == Axis.Vertical;
        group.Align = direction == Axis.Vertical ? Point.TopLeft : Point.Left;
        return group;
    }

    /// <summary>Says what an object asks for in a row or column.</summary>
    public static SceneObject Asks(this SceneObject item, float? width = null, float? height = null, float? flexibleWidth = null, float? flexibleHeight = null)
    {
        var element = item.GetOrAdd<LayoutElement>();
        (element.MinimumWidth, element.PreferredWidth) = (width ?? element.MinimumWidth, width ?? element.PreferredWidth);
        (element.MinimumHeight, element.PreferredHeight) = (height ?? element.MinimumHeight, height ?? element.PreferredHeight);
        element.FlexibleWidth = flexibleWidth ?? element.FlexibleWidth;
        element.FlexibleHeight = flexibleHeight ?? element.FlexibleHeight;
        return item;
    }

    /// <summary>Room that takes whatever the others leave.</summary>
    public static SceneObject AddSpring(this SceneObject parent) => parent.New("Spring").Asks(0, 0, 1, 1);

    /// <summary>The centred column that texts and controls stand in: as wide as the parent, but never wider than people read with ease.</summary>
    public static SceneObject AddPage(this SceneObject parent, float margin = Space.Two)
    {
        var area = parent.New("Page").Fill();
        var column = area.New("Column").Fill();
        var limit = area.Add<WidthLimit>();
        (limit.Column, limit.Margin) = (column, margin);
        return column;
    }

    /// <param name="strength">Less than 1 between things that belong together.</param>
    public static SceneObject AddLine(this SceneObject parent, float strength = 1)
    {
        var line = parent.New("Line").Asks(height: 2);
        line.Add<Panel>().Color = Theme.Of(parent).Line.WithAlpha(strength);
        return line;
    }
}

/// <summary>Keeps a column centred and no wider than people read with ease.</summary>
public sealed class WidthLimit : Component, ISizeWatcher
{
    public SceneObject Column { get; set; } = null!;
    public float Margin { get; set; }

    /// <summary>More than a column where there is nothing to read at length.</summary>
    public float Widest { get; set; } = Space.Column;

    public void OnSizeChanged() =>
        Column.Transform.SizeDelta = Column.Transform.SizeDelta with { X = Math.Min(0, Widest - Transform.Width) - 2 * Margin * (Transform.Width < Widest + 2 * Margin ? 1 : 0) };
}

/// <summary>Does the same by the padding of a group, where the group itself must fill the width.</summary>
public sealed class PaddingLimit : Component, ISizeWatcher
{
    public StackGroup Group { get; set; } = null!;
    public float Margin { get; set; }
    public float Widest { get; set; } = Space.Column;

    public void OnSizeChanged()
    {
        var side = Math.Max(Margin, (Transform.Width - Widest) / 2);
        Group.Padding = Group.Padding with { Left = side, Right = side };
    }
}
