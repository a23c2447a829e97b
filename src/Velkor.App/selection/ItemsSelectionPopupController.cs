using Material.Icons;
using Velkor.Collectibles;
using Velkor.Customization;
using Velkor.DisplayableItems;
using Velkor.Engine.Text;
using Velkor.Redemption;
using Velkor.Services;
using Velkor.Trophies;
using Velkor.UI;

namespace Velkor;

using Items = IReadOnlyList<RedeemableItemData>;

/// <summary>Things of several kinds to be chosen from. A kind without data of its own is not offered.</summary>
public sealed record RedeemableItemsSelectionPopupData : SelectionPopupData<Items>
{
    /// <summary>Things of one kind, page by page.</summary>
    /// <param name="BlockedItems">The ids of those that cannot be chosen.</param>
    public sealed record ItemsData<TModel>(Func<int, CancellationToken, Task<ServiceResult<PageOf<TModel>>>> Fetch, IReadOnlySet<string> BlockedItems);

    public CollectiblesSelectionData? CollectiblesData { get; init; }
    public ItemsData<TrophyModel>? TrophiesData { get; init; }
    public ItemsData<AvatarCustomizationDefinition>? AvatarsData { get; init; }

    public Items SelectedItems { get; init; } = [];

    /// <summary>The most things of all kinds together.</summary>
    public int? SelectCount { get; init; }

    /// <summary>Told after each choice.</summary>
    public Action<Items>? OnSelectionChanged { get; init; }
}

/// <summary>
/// Cards, trophies and avatars are chosen in one tray, in the order in which they are to be seen:
/// <c>PopupTray.Add(screen, new ItemsSelectionPopupController()).Show(data)</c>.
/// </summary>
public sealed class ItemsSelectionPopupController : SelectionPopupControllerBase
{
    const float Bar = 112, Tabs = 96;
    const int PageCount = 60;

    readonly List<RedeemableItemData> items = [];
    readonly CollectibleSelectionController cards = new();
    readonly TrophySelectionController trophies = new(null, null);
    readonly AvatarSelectionController avatars = new(null, null);
    readonly List<SceneObject> pages = [];
    RedeemableItemsSelectionPopupData? data;
    SceneObject area = null!;
    TabBar tabs = null!;
    Label selectedCountText = null!;
    Button accept = null!;
    bool isFilling;

    protected override void Fill(SceneObject content)
    {
        tabs = TabBar.Make(content);
        tabs.Owner.Top(Tabs);
        tabs.TabSelectedCallback = index =>
        {
            for (var i = 0; i < pages.Count; i++) pages[i].SetActive(i == index);
        };
        area = content.New("Things");
        var bar = content.AddPanel("Bar", Theme.Current.Raised, 0).Bottom(Bar);
        bar.Stacked(Axis.Horizontal, Space.One, new Margins(Space.Two, 0)).Align = Point.Left;
        selectedCountText = bar.AddHeadline("").OneLine();
        selectedCountText.Owner.Asks(0, flexibleWidth: 1);
        bar.AddButton("", Hide, ButtonLook.Quiet).Localized("Common/Cancel").Owner.Asks(180, Space.Touch);
        accept = bar.AddButton("", Accept, ButtonLook.Main).Localized("Common/Confirm");
        accept.Owner.Asks(190, Space.Touch);
        cards.OnItemCountChanged += (card, change) => OnItemCountChanged(new(card, change));
        trophies.OnItemCountChanged += (trophy, change) => OnItemCountChanged(new(trophy, change));
        avatars.OnItemCountChanged += (avatar, change) => OnItemCountChanged(new(avatar, change));
    }

    /// <summary>Asks for things. Whoever was still being asked is told that it was cancelled.</summary>
    public void Show(RedeemableItemsSelectionPopupData asked)
    {
        Complete(null, GeneralResponseCode.CANCELLED);
        data = asked;
        base.Show(asked);
        items.Clear();
        items.AddRange(asked.SelectedItems);
        isFilling = true;
        foreach (var page in pages) page.DestroyNow();
        pages.Clear();
        var titles = new List<TabItem>();
        if (asked.CollectiblesData is { } offered)
        {
            var selection = AddPage("Cards/Cards").Add(new CollectiblesSelectionController { GoesBack = Hide });
            _ = selection.SelectCollectiblesAsync(offered with { SelectionController = cards, SelectedCollectibles = Chosen<CollectibleModel>(), SelectCount = asked.SelectCount });
        }
        if (asked.TrophiesData is { } cups)
            AddGrid("Awards/TROPHIES", MaterialIconKind.TrophyOutline, cups, trophies, static (trophy, place, choice) => TrophyFactory.Existing.Create(trophy, new() { LayerTypes = [LayerType.Selection], SelectionInstanceLimit = 1 }, place, choice),
                static shown => TrophyFactory.Instance?.Destroy(shown));
        if (asked.AvatarsData is { } faces)
            AddGrid("Selection/AVATARS", MaterialIconKind.AccountCircleOutline, faces, avatars, static (avatar, place, choice) => AvatarFactory.Existing.Create(avatar, new() { LayerTypes = [LayerType.Selection], SelectionInstanceLimit = 1 }, place, choice),
                static shown => AvatarFactory.Instance?.Destroy(shown));
        isFilling = false;
        tabs.Owner.SetActive(titles.Count > 1);
        area.Fill(0, titles.Count > 1 ? Tabs : 0, 0, Bar);
        tabs.Init(0, titles);
        UpdateSelection();

        SceneObject AddPage(string term)
        {
            titles.Add(new(I2Loc.Get(term)));
            pages.Add(area.New(term).Fill());
            return pages[^1];
        }

        void AddGrid<TModel, TController>(string term, MaterialIconKind sign, RedeemableItemsSelectionPopupData.ItemsData<TModel> offer, DisplayableItemSelectionController<TModel> choice,
            Func<TModel, SceneObject, DisplayableItemSelectionController<TModel>, TController?> show, Action<TController> giveBack)
            where TModel : class, IDisplayableItemModel where TController : Component, IChosenItem<TModel>
        {
            choice.SetSelectionCounts(null, Chosen<TModel>());
            var list = ContentArea.Pages(AddPage(term), PageCount, offer.Fetch,
                place => place.AddLongGrid<TModel>(180, static width => width, static _ => { }, Fill, Empty, Space.Two, new Margins(Space.Two)), out _);
            list.Empty = () => (sign, I2Loc.Get("Selection/NOTHING"), "");

            void Fill(SceneObject cell, TModel thing)
            {
                Empty(cell);
                if (show(thing, cell, choice) is { } shown && offer.BlockedItems.Contains(thing.Id)) shown.LayerController?.GetLayer<DisplayableItemSelectionLayer>()?.ForceSetBlocked(true);
            }

            void Empty(SceneObject cell)
            {
                if (cell.GetBelow<TController>() is { } before) giveBack(before);
            }
        }
    }

    Dictionary<TModel, int> Chosen<TModel>() where TModel : class => items.Where(static item => item.Model is TModel).ToDictionary(static item => (TModel)item.Model!, static item => item.Count);

    void OnItemCountChanged(RedeemableItemData change)
    {
        if (isFilling) return;
        var at = items.FindLastIndex(item => (item.ItemType, item.Id) == (change.ItemType, change.Id));
        var count = (at < 0 ? 0 : items[at].Count) + change.Count;
        if (at < 0 && count > 0) items.Add(change);
        else if (at >= 0 && count > 0) items[at] = items[at] with { Count = count };
        else if (at >= 0) items.RemoveAt(at);
        UpdateSelection();
        data?.OnSelectionChanged?.Invoke([.. items]);
    }

    /// <summary>Takes back what was chosen, by its place in the list.</summary>
    public void RemoveItem(int index)
    {
        if (items.ElementAtOrDefault(index) is not { } item) return;
        isFilling = true;
        items.RemoveAt(index);
        if (item.Model is CollectibleModel card) cards.ApplySelectionChange(card.Id, -item.Count);
        else if (item.Model is TrophyModel trophy) trophies.ApplySelectionChange(trophy.Id, -item.Count);
        else if (item.Model is AvatarCustomizationDefinition avatar) avatars.ApplySelectionChange(avatar.Id, -item.Count);
        isFilling = false;
        UpdateSelection();
    }

    void UpdateSelection()
    {
        var (total, max) = (items.Sum(static item => item.Count), data?.SelectCount);
        selectedCountText.Text = max is null ? $"{total}" : $"{total}/{max}";
        accept.Interactable = IsChanged;
        // what is chosen of one kind leaves less room for the others
        cards.RefreshMaxCount(max - total + cards.GetSelectedCount());
        trophies.RefreshMaxCount(max - total + trophies.GetSelectedCount());
        avatars.RefreshMaxCount(max - total + avatars.GetSelectedCount());
    }

    bool IsChanged => data is not null && (items.Count != data.SelectedItems.Count || !items.Zip(data.SelectedItems, static (now, before) => now.Compare(before)).All(static isSame => isSame));

    void Accept()
    {
        Complete([.. items], GeneralResponseCode.SUCCESS);
        Hide();
    }

    void Complete(Items? chosen, GeneralResponseCode code)
    {
        var ended = data;
        data = null;
        ended?.OnComplete?.Invoke(chosen, code, code == GeneralResponseCode.CANCELLED ? "Cancelled" : null);
    }

    // whoever takes the tray away and then keeps their choice goes on with it
    protected override void OnClosed() => RoutineManager.Start(async _ =>
    {
        if (data is not { } asked) return;
        if (IsChanged && !await CollectiblesSelectionController.AskToDiscard())
        {
            if (!IsDestroyed) ShowInternal(IsMaximized);
        }
        else if (data == asked) Complete(null, GeneralResponseCode.CANCELLED);
    });

    protected override void OnDestroy() => Complete(null, GeneralResponseCode.CANCELLED);
}
