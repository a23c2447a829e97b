using Velkor.Engine.Text;

namespace Velkor.UI;

/// <summary>
/// The dividers of a binder's leaves, side by side. With many of them only their edges are seen: whoever draws a finger over them reads where they
/// would get to.
/// </summary>
sealed class Dividers : Component, IDragBegun, IDragged, IDragEnded, ISizeWatcher
{
    public const float Height = 72;

    /// <summary>Narrower ones show their short name, or no name at all.</summary>
    const float NamedFrom = 128, ShortFrom = 52, OpenWidth = 230, Gap = 3;

    readonly List<(Button Button, Label Name, Panel Chip)> made = [];
    IReadOnlyList<BinderTab> tabs = [];
    SceneObject? sign;
    int open;

    /// <summary>Told which one was pressed.</summary>
    public required Action<int> Chosen { get; init; }

    public void Show(IReadOnlyList<BinderTab> all, int at)
    {
        (tabs, open) = (all, at);
        while (made.Count < all.Count) made.Add(Make(made.Count));
        for (var i = 0; i < made.Count; i++) made[i].Button.Owner.SetActive(i < all.Count && i != at);
        OnSizeChanged();
    }

    /// <summary>Where a divider begins and how wide it is while some leaf is open.</summary>
    public (float From, float Width) PlaceOf(int index, int opened)
    {
        var width = Transform.Width;
        var equal = width / Math.Max(1, tabs.Count);
        if (equal >= NamedFrom) return (index * equal, equal);
        var wide = Math.Min(OpenWidth, width);
        var narrow = (width - wide) / Math.Max(1, tabs.Count - 1);
        return (index * narrow + (index > opened ? wide - narrow : 0), index == opened ? wide : narrow);
    }

    public void OnSizeChanged()
    {
        for (var i = 0; i < tabs.Count; i++)
        {
            var (button, name, chip) = made[i];
            var (from, width) = PlaceOf(i, open);
            var tab = tabs[i];
            button.Owner.At(Point.TopLeft, Math.Max(2, width - 2 * Gap), Height + 20, from + Gap, -10);
            button.Label = tab.Name;
            var text = width >= NamedFrom ? tab.Name : width >= ShortFrom ? tab.ShortName : "";
            name.Text = text;
            // a short edge is all colour
            var isEdge = text == "" && tab.Color is not null;
            chip.Owner.SetActive(tab.Color is not null && (isEdge || width >= NamedFrom + 60));
            if (tab.Color is { } color) (chip.Color, chip.LowerColor) = (Color.Lerp(color, Color.White, 0.25f), color);
            if (isEdge) chip.Owner.Top(Height - 30, 10, 2, 2);
            else chip.Owner.At(Point.TopLeft, 26, 36, 14, -13);
            name.Owner.Top(Height - 10, 0, chip.Owner.ActiveSelf ? 46 : 6, 6);
        }
    }

    (Button, Label, Panel) Make(int index)
    {
        var item = Owner.AddPanel("Divider", PaperTone.Cardboard, Space.One, 3).Themed(Theme.Paper);
        item.Get<Panel>()!.LowerColor = Color.Lerp(PaperTone.Cardboard, Color.Black, 0.18f);
        var chip = item.New("Chip").Add(new Panel { Radius = 5, LineColor = Theme.Paper.Text.WithAlpha(0.35f), LineWidth = 1.5f });
        var name = item.AddText("", TypeSize.Body, align: TextAlign.Centre, weight: Kit.Bold).OneLine();
        name.SmallestFontSize = TypeSize.Small;
        return (item.Pressable<Divider>(() => Chosen(index)), name, chip);
    }

    public void OnDragBegun(PointerEvent e) => OnDragged(e);

    public void OnDragged(PointerEvent e)
    {
        if (IndexAt(e) is not { } index) return;
        sign ??= MakeSign();
        sign.SetActive(true);
        sign.GetBelow<Label>()!.Text = tabs[index].Name;
        var (from, width) = PlaceOf(index, open);
        sign.At(Point.TopLeft, 320, 64, Math.Clamp(from + width / 2 - 160, 0, Math.Max(0, Transform.Width - 320)), 70);
    }

    public void OnDragEnded(PointerEvent e)
    {
        sign?.SetActive(false);
        if (IndexAt(e) is { } index && index != open) Chosen(index);
    }

    int? IndexAt(PointerEvent e)
    {
        if (Transform.PlanePoint(e.Position) is not { } point || tabs.Count == 0) return null;
        var x = point.X - Transform.LowerLeft.X;
        var index = Enumerable.Range(0, tabs.Count).TakeWhile(at => PlaceOf(at, open).From <= x).LastOrDefault();
        return index;
    }

    SceneObject MakeSign()
    {
        var item = Owner.AddPanel("Sign", Theme.Current.Raised, 32, 12);
        item.AddText("", align: TextAlign.Centre, weight: Kit.Bold).OneLine().Owner.Fill(Space.One, 0, Space.One);
        return item;
    }

    sealed class Divider : Button
    {
        public override Role Role => Role.Tab;
    }
}
