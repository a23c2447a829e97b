using Material.Icons;

namespace Velkor.UI;

public static partial class Kit
{
    /// <summary>A piece of paper with rows that belong together, and a line between each two. Switches may stand among them.</summary>
    /// <param name="title">What they are about.</param>
    public static SceneObject AddRows(this SceneObject parent, string? title = null)
    {
        var paper = parent.AddPaper(PaperCut.Sheet);
        paper.Name = "Rows";
        paper.Stacked(Axis.Vertical, 0, new Margins(Space.Half));
        paper.Add<RowSheet>();
        if (title is not null) paper.AddRow(0, new Margins(Space.OneAndHalf, Space.Half, Space.OneAndHalf, 0), "Head").Asks(height: 64).AddTitle(title).OneLine();
        return paper;
    }

    /// <summary>Rows that belong to the one above them: further in, on the same sheet.</summary>
    public static SceneObject AddRowsBelow(this SceneObject sheet)
    {
        var rows = sheet.AddColumn(0, new Margins(Space.Three, 0, 0, 0), "Rows below");
        rows.Add<RowSheet>().HasRows = true;
        return rows;
    }

    /// <summary>A row with a handle to move.</summary>
    public static Slider AddSliderRow(this SceneObject parent, MaterialIconKind icon, string text, float value, Action<float> changed, float minimum = 0, float maximum = 1)
    {
        var row = parent.AddRowGround("Slider row");
        row.Get<Panel>()!.Color = Color.Clear;
        row.Stacked(Axis.Horizontal, Space.OneAndHalf, new Margins(Space.OneAndHalf, Space.One)).Align = Point.Left;
        row.AddIcon(icon, 44, Theme.Of(parent).QuietText);
        var words = row.AddColumn(0, name: "Words").Asks(0, flexibleWidth: 1);
        words.AddText(text);
        var slider = words.AddSlider(text, 0, static _ => { });
        (slider.Minimum, slider.Maximum) = (minimum, maximum);
        slider.SetWithoutNotify(value);
        slider.Changed.Add(changed);
        return slider;
    }

    /// <summary>Makes the ground of a row: a part of its sheet, or a panel of its own where there is none.</summary>
    static SceneObject AddRowGround(this SceneObject parent, string name)
    {
        var theme = Theme.Of(parent);
        if (parent.Get<RowSheet>() is not { } sheet) return parent.AddPanel(name, theme.Surface, Space.SmallCorner);
        if (sheet.HasRows) parent.AddRow(0, new Margins(Space.OneAndHalf, 0), "Between").AddLine(0.4f).Asks(0, flexibleWidth: 1);
        sheet.HasRows = true;
        return parent.AddPanel(name, theme.Raised, Space.SmallCorner);
    }

    sealed class RowSheet : Component
    {
        public bool HasRows { get; set; }
    }

    /// <summary>A line of a list that leads somewhere: a symbol, words, and room at its end.</summary>
    public static Button AddListRow(this SceneObject parent, MaterialIconKind? icon, string title, string? remark, Action chosen, string? value = null)
    {
        var theme = Theme.Of(parent);
        var row = parent.AddRowGround("Row").Asks(height: remark is null ? Space.Touch : 112);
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
        if (parent.Get<RowSheet>() is not null) button.Colors = SeenWhenTouched;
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
