using Velkor.Collectibles;
using Velkor.Customization;
using Velkor.DisplayableItems;
using Velkor.Redemption;
using Velkor.Services;
using Velkor.Trophies;
using Velkor.UI;

namespace Velkor;

using Items = IReadOnlyList<RedeemableItemData>;

/// <summary>Things of several kinds to be chosen from. A kind without data of its own is not offered.</summary>
public sealed record RedeemableItemsSelectionPopupData : SelectionPopupData<Items>
{
    /// <param name="BlockedItems">The ids of those that cannot be chosen.</param>
    public sealed record ItemsData(params IReadOnlyCollection<string> BlockedItems);

    public CollectiblesSelectionData? CollectiblesData { get; init; }
    public ItemsData? TrophiesData { get; init; }
    public ItemsData? AvatarsData { get; init; }

    /// <summary>What is chosen from the beginning, as an earlier answer had it.</summary>
    public Items SelectedItems { get; init; } = [];

    /// <summary>The most things of all kinds together.</summary>
    public int? SelectCount { get; init; }

    /// <summary>Told after each choice.</summary>
    public Action<Items>? OnSelectionChanged { get; init; }
}

/// <summary>
/// Cards and trophies are chosen in one tray, and come in the order in which they were chosen:
/// <c>PopupTray.Add(screen, new ItemsSelectionPopupController()).Show(data)</c>.
/// </summary>
public sealed class ItemsSelectionPopupController : SelectionPopupControllerBase
{
    const float Bar = 112;

    readonly List<RedeemableItemData> items = [];
    readonly Dictionary<RedeemableItemData.Type, (Action<int?> SetMaxCount, Action<string> RemoveItem)> lists = [];
    RedeemableItemsSelectionPopupData? data;
    SceneObject area = null!;
    Label selectedCountText = null!;
    Button accept = null!;
    bool isFilling;

    protected override void Fill(SceneObject content)
    {
        area = content.New("Things").Fill(bottom: Bar);
        var bar = content.AddPanel("Bar", Theme.Current.Raised, 0).Bottom(Bar);
        bar.Stacked(Axis.Horizontal, Space.One, new Margins(Space.Two, 0)).Align = Point.Left;
        selectedCountText = bar.AddHeadline("").OneLine();
        selectedCountText.Owner.Asks(0, flexibleWidth: 1);
        bar.AddAction("Common/Cancel", Hide, ButtonLook.Quiet).Owner.Asks(180, Space.Touch);
        accept = bar.AddAction("Common/Confirm", Accept, ButtonLook.Main);
        accept.Owner.Asks(190, Space.Touch);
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
        MakeLists(asked);
        isFilling = false;
        UpdateSelection();
    }

    void MakeLists(RedeemableItemsSelectionPopupData asked)
    {
        area.Clear();
        lists.Clear();
        var tabs = BaseTabBarIntegrationController.Make<ItemsSelectionTabsIntegrationController>(area);
        var kinds = new List<TabTemplate>();
        if (asked.CollectiblesData is not null) kinds.Add(new(I2Loc.Get("Cards/Cards"), CollectiblesSelectionTabController.Build));
        if (asked.TrophiesData is not null) kinds.Add(new(I2Loc.Get("Awards/TROPHIES"), TrophiesSelectionTabController.Build));
        if (asked.AvatarsData is not null) kinds.Add(new(I2Loc.Get("ProfileMenu/ALL_FACES"), AvatarsSelectionTabController.Build));
        tabs.Init(kinds);
        tabs.SetTabBarVisible(kinds.Count > 1);
        if (tabs.GetItemsSelectionController<CollectiblesSelectionController>() is { } cards)
        {
            cards.GoesBack = Hide;
            _ = cards.SelectCollectiblesAsync(asked.CollectiblesData! with { SelectedCollectibles = Chosen<CollectibleModel>() });
            Follow(cards, RedeemableItemData.Type.Collectible, static card => card.Id);
        }
        if (tabs.GetItemsSelectionController<AvatarsSelectionController>() is { } faces)
        {
            faces.SetBlockedItems(asked.AvatarsData!.BlockedItems.ToDictionary(static id => id, static _ => 1));
            faces.SetSelectedItems(Chosen<AvatarCustomizationDefinition>());
            Follow(faces, RedeemableItemData.Type.Avatar, static face => face.Id);
        }
        if (tabs.GetItemsSelectionController<TrophiesSelectionController>() is not { } trophies) return;
        trophies.SetBlockedItems(asked.TrophiesData!.BlockedItems.ToDictionary(static id => id, static _ => 1));
        trophies.SetSelectedItems(Chosen<TrophyModel>());
        Follow(trophies, RedeemableItemData.Type.Trophy, static trophy => trophy.DefinitionId);
    }

    Dictionary<TModel, int> Chosen<TModel>() where TModel : class => items.Where(static item => item.Model is TModel).ToDictionary(static item => (TModel)item.Model!, static item => item.Count);

    void Follow<TModel>(IItemsSelectionController<TModel> list, RedeemableItemData.Type type, Func<TModel, string> idOf)
    {
        lists[type] = (list.SetMaxCount, list.RemoveItem);
        list.OnItemCountChanged += (item, change) => OnItemCountChanged(new(type, idOf(item), change) { Model = item });
    }

    void OnItemCountChanged(RedeemableItemData change)
    {
        if (isFilling || change.Count == 0) return;
        var at = items.FindLastIndex(item => (item.ItemType, item.Id) == (change.ItemType, change.Id));
        var count = (at < 0 ? 0 : items[at].Count) + change.Count;
        if (at < 0) items.Add(change);
        else if (count > 0) items[at] = items[at] with { Count = count };
        else items.RemoveAt(at);
        UpdateSelection();
        data?.OnSelectionChanged?.Invoke([.. items]);
    }

    /// <summary>Takes back what was chosen, by its place in the list. Nobody is told: they know.</summary>
    public void RemoveItem(int index)
    {
        if (items.ElementAtOrDefault(index) is not { } item) return;
        items.RemoveAt(index);
        isFilling = true;
        for (var copy = 0; copy < item.Count; copy++) lists[item.ItemType].RemoveItem((item.Model as IDisplayableItemModel)?.Id ?? item.Id);
        isFilling = false;
        UpdateSelection();
    }

    void UpdateSelection()
    {
        var (total, max) = (items.Sum(static item => item.Count), data?.SelectCount);
        selectedCountText.Text = max is null ? $"{total}" : $"{total}/{max}";
        accept.Interactable = IsChanged;
        // what is chosen of one kind leaves less room for the others
        foreach (var (type, list) in lists) list.SetMaxCount(max - items.Where(item => item.ItemType != type).Sum(static item => item.Count));
    }

    bool IsChanged => data is not null && !items.Select(static item => (item.ItemType, item.Id, item.Count)).SequenceEqual(data.SelectedItems.Select(static item => (item.ItemType, item.Id, item.Count)));

    void Accept()
    {
        Complete([.. items], GeneralResponseCode.SUCCESS);
        // one choice may lead to the next
        if (data is null) Hide();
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
            if (!IsDestroyed) ShowAgain();
        }
        else if (data == asked) Complete(null, GeneralResponseCode.CANCELLED);
    });

    protected override void OnDestroy() => Complete(null, GeneralResponseCode.CANCELLED);
}

/// <summary>One's own cards among the kinds of things that are chosen together.</summary>
sealed class CollectiblesSelectionTabController : ItemsSelectionTabController<CollectiblesSelectionController, CollectibleModel>
{
    public static void Build(SceneObject view) => view.Add<CollectiblesSelectionTabController>();

    protected override CollectiblesSelectionController Make(SceneObject view) => view.New("Cards").Fill().Add<CollectiblesSelectionController>();

    // whoever owns the tabs says from which cards
    protected override void Init() { }
}
