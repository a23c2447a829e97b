using System.Globalization;
using Material.Icons;
using Velkor.Engine.Text;

namespace Velkor.UI;

/// <summary>A text field with its name above and, below, a hint or what is wrong with the text.</summary>
public sealed class FormField : Component
{
    const float LineHeight = 1.3f;

    Panel box = null!;
    SceneObject below = null!;
    Label message = null!;
    Label? counter;
    string hint = "";
    string? problem;

    public TextField Field { get; private set; } = null!;

    public string Text { get => Field.Text; set => Field.Text = value; }

    /// <summary>Help that is seen while nothing is wrong.</summary>
    public string Hint
    {
        get => hint;
        set
        {
            hint = value;
            Refresh();
        }
    }

    /// <summary>What is wrong with the text; it goes when the text is changed.</summary>
    public string? Problem
    {
        get => problem;
        set
        {
            problem = value;
            Refresh();
        }
    }

    internal static FormField Make(SceneObject parent, string name, TextContent content, int limit, string placeholder, int lines)
    {
        var item = parent.AddColumn(Space.Half, name: name);
        var made = item.Add<FormField>();
        item.AddText(name, TypeSize.Small, Theme.Of(parent).QuietText, weight: Kit.Bold);
        made.BuildBox(item, name, content, placeholder, lines);
        made.Field.CharacterLimit = limit;
        made.below = item.AddRow(Space.One, name: "Below");
        made.message = made.below.AddText("", TypeSize.Small);
        made.message.Owner.Asks(0, flexibleWidth: 1);
        if (lines > 1 && limit > 0) made.AddCounter();
        made.Refresh();
        return made;
    }

    void AddCounter()
    {
        counter = below.AddText("", TypeSize.Small, Theme.Of(below).QuietText).OneLine();
        Field.Changed.Add(_ => Refresh());
    }

    void BuildBox(SceneObject item, string name, TextContent content, string placeholder, int lines)
    {
        var theme = Theme.Of(item);
        var area = item.AddPanel("Box", theme.Surface, Space.SmallCorner).Asks(height: Space.Touch);
        box = area.Get<Panel>()!;
        (box.LineWidth, box.LineColor, box.CatchesPointer) = (2, theme.Line, true);
        var row = area.Stacked(Axis.Horizontal, Space.Half, new Margins(Space.OneAndHalf, 0, content == TextContent.Password ? Space.Half : Space.OneAndHalf, 0));
        row.Align = Point.Left;
        var face = AddFace(area);
        if (lines > 1)
        {
            area.Asks(height: (lines * LineHeight * TypeSize.Body) + (2 * Space.One));
            (row.Padding, row.ExpandHeight) = (new Margins(Space.OneAndHalf, Space.One), true);
        }
        Field = area.Add<TextField>();
        (Field.Face, Field.Content, Field.Placeholder, Field.Label, Field.SeveralLines) = (face, content, placeholder, name, lines > 1);
        Field.Colors = null;
        Field.FocusGained.Add(() => box.LineColor = theme.AccentLine);
        Field.FocusLost.Add(Refresh);
        Field.Changed.Add(_ => Problem = null);
        if (content == TextContent.Password) AddReveal(area);
    }

    /// <summary>The place in a row where typed text is seen.</summary>
    internal static FieldText AddFace(SceneObject row)
    {
        var theme = Theme.Of(row);
        var face = row.New("Text").Asks(flexibleWidth: 1).Add<FieldText>();
        face.Style = new TextStyle { Size = TypeSize.Body, Weight = Kit.Regular, LineHeight = LineHeight };
        (face.Color, face.PlaceholderColor, face.SelectionColor) = (theme.Text, theme.QuietText.WithAlpha(0.7f), theme.Accent.WithAlpha(0.35f));
        return face;
    }

    void AddReveal(SceneObject area)
    {
        VectorIcon? icon = null;
        var button = area.AddIconButton(MaterialIconKind.EyeOutline, "", () =>
        {
            Field.IsRevealed = !Field.IsRevealed;
            icon!.Path = Icons.Path(Field.IsRevealed ? MaterialIconKind.EyeOffOutline : MaterialIconKind.EyeOutline);
        }, Theme.Of(area).QuietText, 40).Localized("Widgets/SHOW_PASSWORD");
        button.IsAside = true;
        icon = button.Owner.GetBelow<VectorIcon>();
    }

    void Refresh()
    {
        var theme = Theme.Of(Owner);
        box.LineColor = problem is not null ? theme.Bad : Field.IsSelected ? theme.AccentLine : theme.Line;
        message.Text = problem ?? hint;
        message.Color = problem is not null ? theme.Bad : theme.QuietText;
        if (counter is not null) counter.Text = $"{new StringInfo(Field.Text).LengthInTextElements}/{Field.CharacterLimit}";
        below.SetActive(message.Text.Length > 0 || counter is not null);
    }
}
