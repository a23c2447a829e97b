using Material.Icons;

namespace Velkor.UI;

public static partial class Kit
{
    /// <summary>A line of a list that leads somewhere: a symbol, words, and room at its end.</summary>
    public static Button AddListRow(this SceneObject parent, MaterialIconKind? icon, string title, string? remark, Action chosen, string? value = null)
    {
        var theme = Theme.Of(parent);
        var row = parent.AddPanel("Row", theme.Surface, Space.SmallCorner).Asks(height: remark is null ? Space.Touch : 112);
        var group = row.Stacked(Axis.Horizontal, Space.OneAndHalf, new Margins(Space.OneAndHalf, Space.Half));
        group.Align = Point.Left;
        if (icon is { } kind) row.AddIcon(kind, 44, theme.QuietText);
        var words = row.AddColumn(4, name: "Words").Asks(0, flexibleWidth: 1);
        words.Get<StackGroup>()!.Align = Point.Left;
        words.AddText(title).OneLine();
        if (remark is not null) words.AddQuietText(remark).OneLine();
        if (value is not null) row.AddQuietText(value, TypeSize.Body);
        row.AddIcon(MaterialIconKind.ChevronRight, 40, theme.QuietText);
        var button = row.Pressable(chosen);
        button.Owner.Get<FocusRing>()!.Corner = Space.SmallCorner;
        return button;
    }

    /// <summary>A small coloured mark with a number or a word.</summary>
    public static SceneObject AddBadge(this SceneObject parent, string text, Color? color = null)
    {
        var ground = color ?? Theme.Current.Accent;
        var badge = parent.AddPanel("Badge", ground, 18).Asks(height: 36);
        badge.Stacked(Axis.Horizontal, 0, new Margins(14, 0)).Align = Point.Centre;
        badge.AddText(text, TypeSize.Small, Theme.Current.ReadableOn(ground), weight: Bold);
        return badge;
    }
}
