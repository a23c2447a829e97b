using Material.Icons;
using Velkor.Engine.Text;

namespace Velkor.UI;

public static partial class Kit
{
    /// <summary>How wide a button is that stands alone below a message.</summary>
    internal const float LoneButton = 400;

    const float Leaf = 640, NoticeHeight = 480, LowestLeaf = 300;

    /// <param name="speaks">There is room below it to say that it takes longer than usual.</param>
    public static Spinner AddSpinner(this SceneObject parent, float size = Space.Four, Color? color = null, bool speaks = false)
    {
        var item = parent.New("Spinner").At(Point.Centre, size, size).Asks(size, size);
        var arc = item.Add<Arc>();
        arc.Color = color ?? Theme.Of(parent).AccentLine;
        arc.Width = size / 9;
        return item.Add(new Spinner { Speaks = speaks });
    }

    /// <summary>
    /// Says, in the middle of an area, that there is nothing here, what went wrong, or what to do next: on a leaf of paper, unless the area is one.
    /// </summary>
    public static SceneObject AddNotice(this SceneObject parent, MaterialIconKind icon, string title, string text, string? action = null, Action? act = null)
    {
        var page = parent.AddPage();
        // below other things it needs room of its own
        if (parent.Get<StackGroup>() is not null) page.Parent!.Asks(height: NoticeHeight);
        var column = page.AddColumn(Space.One, name: "Notice").Fill();
        column.Get<StackGroup>()!.Align = Point.Centre;
        var leaf = column;
        // a strip, such as a tray below a field, has room for the title and the button alone
        var isLow = parent.Get<StackGroup>() is null && parent.Transform.Height is > 0 and < LowestLeaf;
        if (!isLow && Theme.Of(parent) == Theme.Current)
        {
            page.Parent!.Get<WidthLimit>()!.Widest = Leaf;
            leaf = column.AddPaper(PaperCut.Sheet, above: 14);
            leaf.Stacked(Axis.Vertical, Space.One, new Margins(Space.Two, Space.Three, Space.Two, Space.Three));
        }
        if (!isLow) leaf.New("Symbol").Asks(height: 128).AddIcon(icon, 112, Theme.Of(leaf).QuietText).Owner.At(Point.Centre, 112, 112);
        leaf.AddTitle(title, align: TextAlign.Centre);
        if (text != "" && !isLow) leaf.AddQuietText(text, TypeSize.Body, TextAlign.Centre);
        AddLoneButton(leaf, Space.One, action, act);
        return column;
    }

    /// <summary>
    /// Where there is nothing yet, the thing itself waits: a cloth with its places, an album with an empty window. Below it stands what it is for, and the one
    /// button that fills it.
    /// </summary>
    /// <param name="height">How high the thing is.</param>
    /// <returns>The room for the thing.</returns>
    public static SceneObject AddWaiting(this SceneObject page, float height, string title, string text, string? action = null, Action? act = null)
    {
        if (page.Parent?.Get<WidthLimit>() is { } limit) limit.Widest = Leaf;
        var column = page.AddColumn(Space.One, name: "Waiting").Fill();
        column.Get<StackGroup>()!.Align = Point.Centre;
        var room = column.New("Thing").Asks(height: height);
        column.New("Gap").Asks(height: Space.Half);
        column.AddHeadline(title, align: TextAlign.Centre);
        if (text != "") column.AddQuietText(text, TypeSize.Body, TextAlign.Centre);
        AddLoneButton(column, Space.Half, action, act);
        return room;
    }

    /// <summary>The one thing that can be done about it, if there is any.</summary>
    static void AddLoneButton(SceneObject column, float gap, string? action, Action? act)
    {
        if (action is null || act is null) return;
        column.New("Gap").Asks(height: gap);
        var row = column.AddRow();
        row.Get<StackGroup>()!.Align = Point.Centre;
        row.AddButton(action, act, ButtonLook.Main).Owner.Asks(width: LoneButton);
    }
}
