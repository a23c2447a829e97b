namespace Velkor.UI;

/// <summary>
/// The dividers above a page that belongs to many, such as the years of a binder. A press opens one; while it is held, the name under the finger is
/// seen large. With many of them only coloured edges look out, and the open one keeps room for its name.
/// </summary>
public sealed partial class PreviewScrollbar : SectionBar
{
    /// <summary>How high it is; the page begins right below.</summary>
    public const float Height = 72;

    /// <summary>What a divider stands for.</summary>
    /// <param name="ShortName">Seen where the name has no room.</param>
    /// <param name="HexColor">May be empty.</param>
    public sealed record NodeData(string Name, string ShortName = "", string HexColor = "")
    {
        public Color? GetColor() => Color.TryParse(HexColor, out var color) ? color.WithAlpha(1) : null;
    }

    const float Gap = 4, OpenWidth = 200, MostOpen = 0.46f;

    readonly List<PreviewScrollbarNode> nodes = [];
    SceneObject row = null!;
    Preview preview = null!;

    /// <summary>Told when a finger begins to hold the bar, and when it lets go.</summary>
    public Signal<bool> Held { get; } = new();

    protected override int Count => nodes.Count;
    protected override Transform Line => row.Transform;
    protected override string OwnLabel => I2Loc.Get("Lists/PAGES");
    protected override string SpokenValue => nodes.ElementAtOrDefault(SelectedIndex)?.Data.Name ?? "";

    public static PreviewScrollbar Make(SceneObject parent)
    {
        var bar = parent.New("Dividers").Asks(height: Height);
        // a finger needs more room than the dividers take
        var touched = bar.New("Touched").Fill(top: Height - Space.Touch);
        touched.Add(new Panel { Color = Color.Clear, CatchesPointer = true });
        var made = bar.Add<PreviewScrollbar>();
        made.Colors = null;
        made.row = touched.New("Row").Fill(top: Space.Touch - Height);
        made.row.Add<Mask>();
        made.preview = Preview.Make(bar);
        bar.Add(new FocusRing { Inset = Space.Half });
        return made;
    }

    /// <summary>Shows these dividers in place of those before. Nobody is told.</summary>
    public void Init(IReadOnlyList<NodeData> data, int startingIndex)
    {
        foreach (var node in nodes) node.Owner.DestroyNow();
        nodes.Clear();
        foreach (var one in data) nodes.Add(PreviewScrollbarNode.Make(row, one));
        Begin(startingIndex);
    }

    // Under the finger all are of one width, whatever is open: otherwise the dividers would slip away from it.
    protected override void Show(int index)
    {
        // all of the closed ones have their whole names, or none
        var areWhole = Enumerable.Range(0, nodes.Count).All(i => i == index || nodes[i].HasRoomIn(PlaceOf(i, index).Width));
        for (var i = 0; i < nodes.Count; i++)
        {
            var (from, width) = PlaceOf(i, index);
            nodes[i].Show(from, width, i == index, areWhole);
        }
    }

    /// <summary>Where a divider begins and how wide it is while some other one is open, or itself.</summary>
    public (float From, float Width) PlaceOf(int index, int opened)
    {
        var width = row.Transform.Width;
        // a long name gets more room, but leaves most of it to the others
        var open = Math.Max(width / nodes.Count, Math.Min(Math.Max(OpenWidth, nodes[opened].OpenWidth), width * MostOpen));
        var other = nodes.Count == 1 ? 0 : (width - open) / (nodes.Count - 1);
        return (index * other + (index > opened ? open - other : 0), Math.Max(1, (index == opened ? open : other) - (other > 8 * Gap ? Gap : 1)));
    }

    protected override void OnHeld(int index, float? at)
    {
        if (at is { } place) preview.Show(nodes[index].Data, $"{index + 1}/{nodes.Count}", place);
        else preview.Owner.SetActive(false);
        Held.Invoke(at is not null);
    }
}
