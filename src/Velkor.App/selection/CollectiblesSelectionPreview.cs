using Material.Icons;
using Velkor.Collectibles;
using Velkor.DisplayableItems;
using Velkor.Settings;
using Velkor.UI;

namespace Velkor;

/// <summary>The chosen cards alone: each can be looked at, or taken away again. How they lie is remembered.</summary>
sealed class CollectiblesSelectionPreview : Component
{
    const float Gap = 28, RowHeight = 140;

    static readonly CollectibleCreationData removable = new() { LayerTypes = [LayerType.Remove] }, plain = new();

    readonly Dictionary<SceneObject, CollectibleController> shown = [];
    IReadOnlyDictionary<CollectibleModel, int> chosen = new Dictionary<CollectibleModel, int>();
    IReadOnlyList<ViewMode> modes = [];
    ViewMode? viewMode;
    SceneObject page = null!;
    Button modeButton = null!;
    LongList<CollectibleModel>? list;

    public Signal<CollectibleModel> CollectibleClicked { get; } = new();
    public Signal<CollectibleModel> RemoveCollectibleSelected { get; } = new();

    public static CollectiblesSelectionPreview Make(SceneObject parent)
    {
        var item = parent.New("Preview");
        var made = new CollectiblesSelectionPreview();
        var head = item.AddRow(0, name: "Head").Top(Space.Six);
        head.AddTitle("", TypeSize.Headline).OneLine().Localized("Cards/YOUR_CHOICE").Owner.Asks(0, flexibleWidth: 1);
        made.modeButton = head.AddIconButton(MaterialIconKind.ViewListOutline, "", made.ChooseMode).Localized("Cards/OTHER_VIEW");
        made.page = item.AddPaper(PaperCut.Sheet).Fill(0, Space.Six);
        item.SetActive(false);
        return item.Add(made);
    }

    public void Show(IReadOnlyDictionary<CollectibleModel, int> cards, IReadOnlyList<ViewMode> allowed)
    {
        (chosen, modes) = (cards, allowed);
        Owner.SetActive(true);
        modeButton.Owner.SetActive(allowed.Count > 1);
        var kept = (ViewMode)AppSettings.CollectiblesSelectionPreviewMode.p_Value;
        var wanted = viewMode ?? (allowed.Contains(kept) ? kept : allowed.FirstOrDefault());
        if (list is null || wanted != viewMode) MakeList(wanted);
        list!.Show(cards.Keys);
    }

    public void Hide() => Owner.SetActive(false);

    void ChooseMode()
    {
        var next = modes[(modes.ToList().IndexOf(viewMode!.Value) + 1) % modes.Count];
        AppSettings.CollectiblesSelectionPreviewMode.p_Value = (int)next;
        MakeList(next);
        list!.Show(chosen.Keys);
    }

    void MakeList(ViewMode mode)
    {
        viewMode = mode;
        foreach (var cell in shown.Keys.ToList()) Empty(cell);
        page.Find("Cards")?.DestroyNow();
        var room = page.New("Cards").Fill();
        list = mode == ViewMode.LIST
            ? room.AddLongList<CollectibleModel>(RowHeight, BuildRow, Fill, Empty)
            : room.AddLongGrid<CollectibleModel>(mode == ViewMode.GRID ? 300 : 140, static width => MathF.Round(width * CardPlace.Shape), static cell => cell.New("Place").Fill(), Fill, Empty, Gap, new Margins(Gap));
    }

    void BuildRow(SceneObject row)
    {
        var height = RowHeight - 2 * Space.One;
        row.New("Place").At(Point.Left, height / CardPlace.Shape, height, Space.Two);
        var name = row.AddText("", weight: Kit.Bold).OneLine();
        name.Owner.Name = "Name";
        name.Owner.Fill(height / CardPlace.Shape + Space.Four, 0, Space.Touch + Space.One);
        row.AddIconButton(MaterialIconKind.Close, "", () => RemoveCollectibleSelected.Invoke(shown[row].Model!)).Localized("Cards/TAKE_AWAY").Owner.At(Point.Right, Space.Touch, Space.Touch, -Space.One);
    }

    void Fill(SceneObject cell, CollectibleModel card)
    {
        Empty(cell);
        if (cell.Find("Name")?.Get<Label>() is { } name) name.Text = chosen.GetValueOrDefault(card) is > 1 and var copies ? $"{card.FullName} ×{copies}" : card.FullName;
        if (CollectibleFactory.Existing.Create(card, viewMode == ViewMode.LIST ? plain : removable, cell.Find("Place")!) is not { } made) return;
        shown[cell] = made;
        made.OnTap = tapped => CollectibleClicked.Invoke(tapped.Model!);
        made.OnRemove = removed => RemoveCollectibleSelected.Invoke(removed.Model!);
    }

    void Empty(SceneObject cell)
    {
        if (shown.Remove(cell, out var card)) CollectibleFactory.Instance?.Destroy(card);
    }
}
