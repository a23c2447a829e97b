using Material.Icons;
using Velkor.Engine.Text;

namespace Velkor.UI;

public static partial class Kit
{
    /// <summary>How wide a button is that stands alone below a message.</summary>
    internal const float LoneButton = 400;

    /// <param name="speaks">There is room below it to say that it takes longer than usual.</param>
    public static Spinner AddSpinner(this SceneObject parent, float size = Space.Four, Color? color = null, bool speaks = false)
    {
        var item = parent.New("Spinner").At(Point.Centre, size, size).Asks(size, size);
        var arc = item.Add<Arc>();
        arc.Color = color ?? Theme.Of(parent).AccentLine;
        arc.Width = size / 9;
        return item.Add(new Spinner { Speaks = speaks });
    }

    /// <summary>Says, in the middle of an area, that there is nothing here, what went wrong, or what to do next.</summary>
    public static SceneObject AddNotice(this SceneObject parent, MaterialIconKind icon, string title, string text, string? action = null, Action? act = null)
    {
        var column = parent.AddPage().AddColumn(Space.One, name: "Notice").Fill();
        column.Get<StackGroup>()!.Align = Point.Centre;
        var symbol = column.New("Symbol").Asks(height: 128);
        symbol.AddIcon(icon, 112, Theme.Of(parent).QuietText).Owner.At(Point.Centre, 112, 112);
        column.AddTitle(title, align: TextAlign.Centre);
        column.AddQuietText(text, TypeSize.Body, TextAlign.Centre);
        if (action is null || act is null) return column;
        column.New("Gap").Asks(height: Space.One);
        var row = column.AddRow();
        row.Get<StackGroup>()!.Align = Point.Centre;
        row.AddButton(action, act).Owner.Asks(width: LoneButton);
        return column;
    }
}
