using Material.Icons;
using Velkor.CollectibleDetail;
using Velkor.Collectibles;
using Velkor.Collection;
using Velkor.CollectorTimeline;
using Velkor.DisplayableItems;
using Velkor.UI;

namespace Velkor.Trade;

/// <summary>One list on its sheet of paper. Beside another one it begins folded to its first rows.</summary>
sealed class ModeCollectionController : Component
{
    const int FoldedCards = 8;
    const float CardWidth = 155;

    readonly List<CardPlace> places = [];
    IReadOnlyList<CollectibleModel> cards = [];
    CollectiblesSelectionPopupController? tray;
    SceneObject trays = null!, grid = null!;
    Label count = null!, empty = null!;
    Button more = null!;
    Action changed = null!;
    string? profileId;
    bool isOpen;

    bool IsOwn => string.IsNullOrEmpty(profileId) || OwnProfile.IsOwn(profileId);

    public ListSectionType ModeType { get; private set; }

    /// <param name="changed">Told after the person has changed it.</param>
    public static ModeCollectionController Make(SceneObject page, SceneObject trays, string? profileId, ListSectionType type, bool isAlone, Action changed)
    {
        var sheet = page.AddPaper(PaperCut.Sheet, 14);
        sheet.Stacked(Axis.Vertical, Space.One, new Margins(Space.OneAndHalf, Space.One, Space.OneAndHalf, Space.OneAndHalf));
        var made = sheet.Add<ModeCollectionController>();
        (made.trays, made.profileId, made.ModeType, made.isOpen, made.changed) = (trays, profileId, type, isAlone, changed);
        made.AddHead(sheet);
        made.grid = sheet.New("Cards").Asks(width: 0);
        made.grid.Add(new GridGroup { Cell = new(CardWidth, CardWidth * CardPlace.Shape), Spacing = new(Space.One), Align = Point.Top });
        made.empty = sheet.AddQuietText("", TypeSize.Body);
        made.more = sheet.AddButton("", () =>
        {
            made.isOpen = !made.isOpen;
            made.Show(made.cards);
        }, ButtonLook.Quiet);
        if (type == ListSectionType.Tradelist && made.IsOwn) sheet.AddAction("Trades/ADD_DOUBLES", made.AddDoubles);
        return made;
    }

    void AddHead(SceneObject sheet)
    {
        var head = sheet.AddRow(Space.Half, new Margins(0, 0, IsOwn ? -Space.IconInset : 0, 0), "Head").Asks(height: Space.Touch);
        var title = head.AddTitle("", 46).OneLine().Localized((ModeType, IsOwn) switch
        {
            (ListSectionType.Tradelist, true) => "Cards/Trade List",
            (ListSectionType.Tradelist, false) => "ProfileMenu/THEIR_TRADE_LIST",
            (_, true) => "Cards/Wish List",
            _ => "ProfileMenu/THEIR_WISH_LIST",
        });
        title.SmallestFontSize = TypeSize.Body;
        title.Owner.Asks(0, flexibleWidth: 1);
        count = head.AddQuietText("", TypeSize.Body).OneLine();
        if (IsOwn && GameConfig.HasCollectorTimelineFor(GameConfig.Bundle) && FeatureStateSettings.GetFeatureState(FeatureStateSettings.FEATURE_KEY_COLLECTOR_TIMELINE) == FeatureState.On)
            head.AddIconButton(MaterialIconKind.ShareVariantOutline, "", Share).Localized("CollectorTimeline/SHARE_ON_TIMELINE");
        if (IsOwn) head.AddIconButton(MaterialIconKind.PencilOutline, "", () => Edit(cards)).Localized("Trades/EDIT_LIST");
    }

    void Share()
    {
        var isWish = ModeType == ListSectionType.Wishlist;
        AnalyticsManager.Instance?.TrackEvent($"opp.{(isWish ? "wishlist" : "tradelist")}.add_to_new_timeline_post_clicked");
        if (Login.LoginNavigationHandler.ShowGuestPopup("collector_timeline.add_post_clicked", Share)) return;
        Navigator.Open(LayoutDefinitions.GetCollectorTimelinePostCreationScreen(new(isWish ? TimelinePostInfoType.WishList : TimelinePostInfoType.TradeList)
        {
            OnCreated = _ =>
            {
                AnalyticsManager.Instance?.TrackEvent($"collector_timeline.{(isWish ? "wishlist" : "tradelist")}.post_added");
                PopupManager.Instance?.ShowPassive(I2Loc.Get("CollectorTimeline/LIST_ADDED", I2Loc.Get(isWish ? "Cards/Wish List" : "Cards/Trade List")), 2);
            },
        }));
    }

    public void Show(IReadOnlyList<CollectibleModel> found)
    {
        cards = found;
        count.Text = IsOwn ? $"{found.Count} / {TradeLists.Most(ModeType)}" : $"{found.Count}";
        var seen = isOpen ? found.Count : Math.Min(found.Count, FoldedCards);
        while (places.Count < seen) places.Add(AddPlace());
        for (var i = 0; i < places.Count; i++)
        {
            places[i].Owner.SetActive(i < seen);
            if (i >= seen) places[i].Clear();
            else if (ModeType == ListSectionType.Wishlist && found[i].OwnedCount == 0) places[i].ShowPrint(found[i]);
            else places[i].Show(found[i], found[i].OwnedCount);
            places[i].Owner.Get<Button>()!.Label = i < seen ? found[i].FullName : "";
        }
        grid.SetActive(seen > 0);
        empty.Owner.SetActive(found.Count == 0);
        empty.Localized(!IsOwn ? "Trades/EMPTY_LIST_THEIRS" : ModeType == ListSectionType.Tradelist ? "Trades/EMPTY_LIST_TRADE" : "Trades/EMPTY_LIST_WISH");
        more.Owner.SetActive(found.Count > FoldedCards && (!isOpen || seen > FoldedCards));
        more.SetText(isOpen ? I2Loc.Get("Trades/SHOW_FEWER") : I2Loc.GetPlural("Trades/SHOW_ALL", found.Count));
    }

    CardPlace AddPlace()
    {
        var place = grid.AddCardPlace(CardWidth);
        place.Owner.Pressable(() => Open(place.Card!));
        return place;
    }

    void Open(CollectibleModel card)
    {
        var mode = (ModeType, IsOwn) switch
        {
            (ListSectionType.Tradelist, true) => CollectibleDetailModeData.CantLock,
            (ListSectionType.Wishlist, false) => CollectibleDetailModeData.OtherWishList,
            (_, false) => CollectibleDetailModeData.SomeoneElsesCard,
            _ => null,
        };
        new CollectibleDetailInitializationData(mode) { CollectibleList = cards, StartIndex = cards.ToList().IndexOf(card), OwnerProfileId = IsOwn ? null : profileId }
            .Open(IsOwn ? null : NavigationManager.Instance?.ShownPerson);
    }

    /// <summary>Adds what the person has more than once, as far as there is room.</summary>
    void AddDoubles() => Run(async token =>
    {
        if (cards.Count >= TradeLists.MostOffered)
        {
            PopupManager.Instance?.ShowPassive(I2Loc.Get("Trades/LIST_FULL"), 2);
            return;
        }
        var doubles = (await Busy.While(() => TradeLists.FindDoubles(token)))?.Except(cards).ToList();
        if (doubles is null) PopupManager.Instance?.DisplayServerErrorPopup();
        else if (doubles.Count == 0) PopupManager.Instance?.ShowPassive(I2Loc.Get("Trades/NO_DOUBLES"), 2);
        else await Save(cards, cards.Concat(doubles).Take(TradeLists.MostOffered));
    });

    /// <summary>The marked cards are chosen already.</summary>
    /// <param name="marked">What lies on the list now: it can change while the person chooses.</param>
    void Edit(IReadOnlyList<CollectibleModel> marked) => (tray ??= PopupTray.Add(trays, new CollectiblesSelectionPopupController())).Show(new CollectiblesSelectionPopupData
    {
        SettingsKey = nameof(ModeCollectionController), MinMargin = 160,
        CollectiblesData = new CollectiblesSelectionData
        {
            InitializationData = new CollectionInitializationData(ModeType == ListSectionType.Tradelist ? ScreenTypes.UNLOCKED : ScreenTypes.ALL_COLLECTION, ProfileManager.Existing.ProfileId)
            {
                DefaultSortName = ModeType == ListSectionType.Tradelist ? "Common/Duplicates" : null, RetainCategoryFilterKey = true,
                PermanentFilters = new Dictionary<string, object?> { ["untradable"] = false },
                CreationData = new CollectibleCreationData
                {
                    AllowRotation = true, SelectionMode = SelectionMode.Single, SelectionOverrideLimit = 1, LayerTypes = [LayerType.Type, LayerType.Need, LayerType.Selection, LayerType.Count],
                },
            },
            SelectCount = TradeLists.Most(ModeType), MayBeEmpty = true, SelectedCollectibles = marked.ToDictionary(static card => card, static _ => 1),
        },
        OnComplete = (chosen, _, _) =>
        {
            // an empty list is an answer as well
            if (chosen is not null) Run(_ => Save(marked, chosen.Keys));
        },
    });

    async Task Save(IEnumerable<CollectibleModel> before, IEnumerable<CollectibleModel> after)
    {
        var result = await Busy.While(() => TradeLists.Change(ModeType, before, after));
        if (!result.IsAnswered) PopupManager.Instance?.DisplayServerErrorPopup();
        changed();
    }
}
