using Velkor.Engine.Text;

namespace Velkor.UI;

/// <summary>A divider of cardboard, and of the page's own paper while it is open.</summary>
sealed class PreviewScrollbarNode : Component
{
    const float Corner = 18, Lowered = 10, Edge = 8, Padding = Space.Half;
    static readonly Color cardboard = Color.Parse("#BFA27B");

    Panel ground = null!, edge = null!;
    Label text = null!;
    float wholeWidth;

    public PreviewScrollbar.NodeData Data { get; private set; } = null!;

    public static PreviewScrollbarNode Make(SceneObject row, PreviewScrollbar.NodeData data)
    {
        var item = row.New("Divider").Themed(Theme.Paper);
        var made = item.Add<PreviewScrollbarNode>();
        made.Data = data;
        // the lower corners lie behind the page
        made.ground = item.AddPanel("Ground", corner: Corner).Fill(bottom: -Corner).Get<Panel>()!;
        made.edge = item.AddPanel("Edge", data.GetColor() ?? Color.Clear, Edge / 2).Top(Edge, Space.Half, Corner, Corner).Get<Panel>()!;
        made.text = item.AddTitle("", align: TextAlign.Centre).OneLine();
        made.text.SmallestFontSize = TypeSize.Small;
        made.text.Owner.Fill(Padding, Space.Half, Padding);
        made.text.Style = made.text.Style with { Size = TypeSize.Body, Italic = false };
        made.wholeWidth = made.WidthOf(data.Name);
        return made;
    }

    float WidthOf(string name)
    {
        text.Text = name;
        return text.Measure(Axis.Horizontal).Preferred;
    }

    /// <summary>How much room its name and its colour want while it is open.</summary>
    public float OpenWidth => wholeWidth + 2 * Padding + (Data.GetColor() is null ? 0 : Space.Three);

    /// <summary>Whether the whole name can be read on a closed divider of a width.</summary>
    public bool HasRoomIn(float width) => wholeWidth <= width - 2 * Padding;

    /// <param name="isWhole">Whether the whole name is shown while it is closed; otherwise the short one, if there is one.</param>
    public void Show(float from, float width, bool isOpen, bool isWhole)
    {
        Transform.SetInset(Axis.Horizontal, from, width);
        Transform.SetInset(Axis.Vertical, isOpen ? 0 : Lowered, PreviewScrollbar.Height - (isOpen ? 0 : Lowered));
        text.Style = text.Style with { Size = isOpen ? TypeSize.Title : TypeSize.Body, Italic = isOpen };
        var isNamed = WidthOf(isOpen || isWhole || Data.ShortName == "" ? Data.Name : Data.ShortName) <= width - 2 * Padding || isOpen;
        text.Owner.SetActive(isNamed);
        // what is too narrow for a name shows its colour alone
        ground.Color = isOpen ? Theme.Paper.Background : isNamed ? cardboard : Data.GetColor() ?? cardboard;
        edge.Owner.SetActive(isNamed && Data.HexColor != "");
    }
}

public sealed partial class PreviewScrollbar
{
    /// <summary>The name under the finger, above it, where the finger does not hide it.</summary>
    sealed class Preview : Component
    {
        const float Width = 420, Gone = Space.OneAndHalf;

        Panel color = null!;
        Label name = null!, place = null!;

        public static Preview Make(SceneObject bar)
        {
            var item = bar.AddPanel("Preview", Theme.Current.Raised, shadow: Space.One).At(Point.TopLeft, Width, Space.Touch).Themed(Theme.Current);
            item.Add<LayoutElement>().IgnoreLayout = true;
            item.Stacked(Axis.Horizontal, Space.One, new Margins(Space.OneAndHalf, 0)).Align = Point.Centre;
            var made = item.Add<Preview>();
            made.color = item.AddPanel("Colour", corner: 14).Asks(28, 28).Get<Panel>()!;
            made.name = item.AddTitle("").OneLine();
            made.name.SmallestFontSize = TypeSize.Small;
            made.name.Owner.Asks(0, flexibleWidth: 1);
            made.place = item.AddQuietText("");
            item.SetActive(false);
            return made;
        }

        public void Show(NodeData data, string position, float share)
        {
            color.Owner.SetActive(data.GetColor() is not null);
            color.Color = data.GetColor() ?? Color.Clear;
            (name.Text, place.Text) = (data.Name, position);
            var room = Owner.Parent!.Transform.Width;
            var width = Math.Min(Width, room);
            Owner.At(Point.TopLeft, width, Space.Touch, Math.Clamp(share * room - width / 2, 0, room - width), Space.Touch + Gone);
            Owner.SetActive(true);
        }
    }
}
