using Material.Icons;
using Velkor.Collectibles;

namespace Velkor.UI;

/// <summary>
/// Cards that can be seen as rows, in a grid or as small pictures: <c>PagedRemovableCollectiblesController.Make(place)</c>, then
/// <see cref="SetViewMode"/> and <see cref="Show(PagedListData{CollectibleModel}, CollectibleCreationData)"/>. While they are edited each can be taken
/// away; whoever owns them does it and tells the list's data.
/// </summary>
public sealed class PagedRemovableCollectiblesController : Component
{
    const float SmallestIcon = 140, NarrowestRow = 560;
    const int MostColumns = 7;

    SceneObject room = null!;
    LongList<CollectibleModel>? list;
    PagedListData<CollectibleModel> data = new([]);
    IReadOnlyList<ViewMode> viewModes = [];
    Button? modeButton;
    ViewMode? viewMode;

    /// <summary>The narrowest that a card of the grid is.</summary>
    public float SmallestCard { get; init; } = 150;

    /// <summary>Whether the cards of the grid have their names below.</summary>
    public bool HasNames { get; init; } = true;

    /// <summary>Told of a press on a card.</summary>
    public Signal<CollectibleModel> CollectibleClicked { get; } = new();

    /// <summary>The person wants a card to go.</summary>
    public Signal<CollectibleModel> RemoveCollectibleSelected { get; } = new();

    /// <summary>The person wants to see the cards in another way. The owner of the list decides, and remembers it.</summary>
    public Signal<ViewMode> SwitchViewModeSelected { get; } = new();

    /// <summary>The list as it is seen at the moment.</summary>
    public LongList<CollectibleModel> List => list!;
    public CollectibleCreationData CreationData { get; private set; } = CollectibleCreationData.Default;
    public bool IsEditing { get; private set; }

    /// <summary>How many of each there are, where that is to be said beside the names.</summary>
    public IReadOnlyDictionary<CollectibleModel, int>? Copies { get; set; }

    public static PagedRemovableCollectiblesController Make(SceneObject parent, float smallestCard = 150, bool hasNames = true)
    {
        var item = parent.New("Cards").Fill();
        return item.Add(new PagedRemovableCollectiblesController { room = item, SmallestCard = smallestCard, HasNames = hasNames });
    }

    /// <summary>Adds the button by which people choose how the cards lie.</summary>
    public void AddViewModeButton(SceneObject head)
    {
        modeButton = head.AddIconButton(MaterialIconKind.ViewListOutline, "", () => SwitchViewModeSelected.Invoke(NextMode)).Localized("Cards/OTHER_VIEW");
        ShowModeButton();
    }

    ViewMode NextMode => viewModes.Count == 0 ? viewMode ?? ViewMode.GRID : viewModes[(viewModes.ToList().IndexOf(viewMode ?? ViewMode.GRID) + 1) % viewModes.Count];

    void ShowModeButton()
    {
        if (modeButton is null) return;
        modeButton.Owner.SetActive(viewModes.Count > 1);
        modeButton.Owner.GetBelow<VectorIcon>(withInactive: true)!.Path = Icons.Path(NextMode switch
        {
            ViewMode.LIST => MaterialIconKind.ViewListOutline,
            ViewMode.GRID => MaterialIconKind.ViewGridOutline,
            _ => MaterialIconKind.ViewComfyOutline,
        });
    }

    /// <summary>Lets people choose how the cards lie, and remembers it.</summary>
    public void KeepViewMode(PlayerPrefRecord<int> record, IReadOnlyList<ViewMode> allowed)
    {
        SetViewMode(allowed.Contains((ViewMode)record.p_Value) ? (ViewMode)record.p_Value : ViewMode.GRID, allowed);
        SwitchViewModeSelected.Add(mode =>
        {
            record.p_Value = (int)mode;
            SetViewMode(mode, allowed);
        });
    }

    /// <param name="allowed">Between which modes people can change.</param>
    public void SetViewMode(ViewMode mode, IReadOnlyList<ViewMode> allowed)
    {
        viewModes = allowed;
        var (first, end) = list?.Cells.Shown ?? default;
        // there are cells above what is seen, too
        first = Enumerable.Range(first, end - first).FirstOrDefault(index => list!.Cells.IsInView(index), first);
        if (mode != viewMode || list is null)
        {
            viewMode = mode;
            MakeList(mode);
            // the same cards are seen as before
            if (first > 0) Run(async token =>
            {
                await Wait.EndOfFrame(token);
                list!.Cells.ScrollTo(first);
            });
        }
        ShowModeButton();
    }

    void MakeList(ViewMode mode)
    {
        list?.Show([]);
        room.Clear();
        list = mode == ViewMode.LIST
            ? room.AddLongGrid<CollectibleModel>(NarrowestRow, static _ => RemovableCollectibleView.RowHeight, row => RemovableCollectibleView.BuildRow(row, this), Fill, Empty)
            : MakeGrid(mode);
        list.Show(data);
    }

    LongList<CollectibleModel> MakeGrid(ViewMode mode)
    {
        var (narrowest, mostColumns) = mode == ViewMode.ICONS ? (SmallestIcon, int.MaxValue) : (SmallestCard, MostColumns);
        var hasNames = HasNamesIn(mode);
        return room.AddLongGrid<CollectibleModel>(narrowest, width => MathF.Round(width * CardPlace.Shape) + (hasNames ? RemovableCollectibleView.NameHeight : 0),
            cell => RemovableCollectibleView.BuildCell(cell, this, hasNames), Fill, Empty, HasNames ? Space.One : 28, new Margins(HasNames ? 22 : 28), mostColumns);
    }

    bool HasNamesIn(ViewMode mode) => HasNames && mode == ViewMode.GRID;

    /// <summary>Shows a list whose pages come when they are needed.</summary>
    public void Show(PagedListData<CollectibleModel> cards, CollectibleCreationData creationData)
    {
        (data, CreationData) = (cards, creationData);
        if (list is null) SetViewMode(ViewMode.GRID, viewModes);
        else list.Show(data);
    }

    public void Show(IEnumerable<CollectibleModel> cards, CollectibleCreationData creationData) => Show(new PagedListData<CollectibleModel>(cards), creationData);

    /// <summary>While it is edited, each card has a button that takes it away.</summary>
    public void SetEditing(bool isEditing)
    {
        if (IsEditing == isEditing) return;
        IsEditing = isEditing;
        if (list?.Cells is not { } cells) return;
        for (var index = cells.Shown.First; index < cells.Shown.End; index++) cells.Refresh(index);
    }

    internal void Open(CollectibleModel? card)
    {
        if (card is not null) CollectibleClicked.Invoke(card);
    }

    internal void Remove(CollectibleModel? card)
    {
        if (card is not null && IsEditing) RemoveCollectibleSelected.Invoke(card);
    }

    void Fill(SceneObject cell, CollectibleModel card) => cell.Get<RemovableCollectibleView>()!.Show(card, this);

    static void Empty(SceneObject cell) => cell.Get<RemovableCollectibleView>()!.Clear();
}
