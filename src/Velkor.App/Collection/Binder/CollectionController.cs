using Velkor.CollectibleDetail;
using Velkor.Collectibles;
using Velkor.DisplayableItems;
using Velkor.Redemption;
using Velkor.Services;
using Velkor.SortFilter;
using Velkor.UI;

namespace Velkor.Collection;

/// <summary>
/// A binder: somebody's cards by year, team or whatever else they are grouped by, with a leaf for each group. Whoever shows cards to leaf through
/// puts one on their screen and says with <see cref="Initialize"/> what is in it. What people can do there is decided by the backend's settings.
/// </summary>
public sealed partial class CollectionController : Component
{
    const string TheyNeed = "they_need";

    /// <summary>What lies in view where the binder is wide open.</summary>
    const int Pockets = 24;
    const double LongPress = 0.5;

    readonly Dictionary<string, CollectionGroup> groups = [];
    CollectionInitializationData? data;
    SortFilterData sortFilterData = new();
    IReadOnlyList<string> keys = [];
    Task<ServiceResult<IReadOnlyList<string>>> fetchingKeys = null!;
    Dictionary<string, object?> filters = [];
    List<Dictionary<string, object>> sorts = [];
    string search = "";
    string? wantedKey;

    /// <summary>Told of each card that is shown, and of each that is no longer.</summary>
    public Signal<CollectibleController> OnCollectibleCreated { get; } = new();
    public Signal<CollectibleController> OnCollectibleDestroyed { get; } = new();

    /// <summary>Told with the group whose leaf lies open.</summary>
    public Signal<string> CurrentCategoryChanged { get; } = new();
    public Signal<string> SearchEvent { get; } = new();

    public CollectibleCreationData CreationData => data?.CreationData ?? CollectibleCreationData.Default;
    public DisplayableItemSelectionController<CollectibleModel>? SelectionController => data?.SelectionController;

    /// <summary>Whether cards show their faces.</summary>
    public bool ShowsFronts { get; private set; } = true;

    public string? CurrentCategoryFilterKey => keys.ElementAtOrDefault(pages.Open);

    /// <summary>The key under which choices are remembered.</summary>
    public string ScreenTypeKey => data is null ? "" : string.IsNullOrEmpty(data.SaveSortFilterFeatureKey) ? data.Type : $"{data.SaveSortFilterFeatureKey}[{data.Type}]";

    bool IsMine => data?.ProfileId == ProfileManager.Instance?.ProfileId;

    /// <summary>Whether people put cards here by themselves.</summary>
    bool IsOwnList => IsMine && data?.Type is (ScreenTypes.MY_LOCKED or ScreenTypes.MY_FAVORITED or ScreenTypes.MY_WISHLIST or ScreenTypes.MY_TRADELIST or ScreenTypes.MY_FLAGGED);

    /// <summary>Whether new cards are new no longer when they have been here.</summary>
    bool ShowsArrived => data is { Type: ScreenTypes.MY_COLLECTION, IsAhead: false };

    string Mode => CollectibleManager.Existing.BinderSettingsDto?.Screens?.GetValueOrDefault(data!.Type)?.Mode ?? "";
    string ShownProfile => filters.ContainsKey(TheyNeed) && !string.IsNullOrEmpty(data!.OtherUserProfileId) ? data.OtherUserProfileId : data!.ProfileId;

    CategoryDTO? Category => CollectibleManager.Existing.GetCategoryData(SortFilterHelper.CategoriesOf(data!.Type).ElementAtOrDefault(sortFilterData.GetCategoryKey())?.Category);

    PersonalPrefRecord<string> OpenLeaf => QurelPlayerPrefs.OfEdition("BinderCategory:" + ScreenTypeKey);

    protected override void OnEnable()
    {
        // cards come and go also while somebody leafs through them
        this.HearWhileActive<RedemptionAcquiredEvent>(_ => RenewInPlace());
        this.HearWhileActive<ActivityChangedEvent>(changed =>
        {
            if (changed.Type == ActivityType.Trade) RenewInPlace();
        });
        // they may have been put away in another binder
        if (data is not null) ShowSigns();
    }

    /// <summary>Nobody is taken away from the leaf that they look at, wherever the new cards lie.</summary>
    void RenewInPlace()
    {
        if (ShowsArrived) CollectibleManager.Existing.ArrivedCards.Clear();
        area.Renew();
    }

    /// <summary>Shows other cards.</summary>
    public void Initialize(CollectionInitializationData shown)
    {
        data = shown;
        search = "";
        ShowsFronts = true;
        searches.Reset();
        sortFilterData = SortFilterHelper.GenerateScreenSortFilterData(shown.DefaultSortName, shown.DefaultFilterNames, shown.Type, shown.DefaultCategoryName);
        if (SortFilterSettings.Instance.GetSortFilterData(ScreenTypeKey, Mode, IsMine) is { } kept) sortFilterData.LoadSortFilterDataPreferences(kept);
        wantedKey = shown.RetainCategoryFilterKey && OpenLeaf.Exists() ? OpenLeaf.p_Value : shown.DefaultCategoryFilterKey;
        ApplySortFilter(sortFilterData);
        ShowSigns();
    }

    /// <summary>Sorts, filters and groups in another way, and remembers it.</summary>
    public void ApplySortFilter(SortFilterData chosen)
    {
        sortFilterData = chosen;
        (sorts, var added) = SortFilterHelper.GenerateScreenSortFilter(chosen, data!.Type);
        filters = new(data.PermanentFilters);
        var alsoHolds = new Dictionary<string, object?>();
        foreach (var (field, value) in added)
        {
            if (filters.TryGetValue(field, out var permanent)) alsoHolds[field] = permanent;
            filters[field] = value;
        }
        // one of the alternatives must hold, and there is only this one
        if (alsoHolds.Count > 0) filters["or"] = new[] { alsoHolds };
        if (!data.IsAhead) SortFilterSettings.Instance.SaveSortFilterData(ScreenTypeKey, Mode, IsMine, chosen.GenerateFilterDataPreferences());
        RefreshCollection();
    }

    /// <summary>Asks for all cards anew.</summary>
    public void RefreshCollection()
    {
        groups.Clear();
        keys = [];
        tools.SetIsFiltered(search != "", filters.Count > (data?.PermanentFilters.Count ?? 0));
        area.Reload();
    }

    /// <summary>Goes on when the cards in view are there.</summary>
    internal ValueTask Filled(CancellationToken token) =>
        Wait.Until(() => area.IsAnswered && (keys.Count == 0 || Page.Cards.Count > 0 && Page.Cards.All(static card => card.FinishedLoading)), token);

    /// <summary>Whether a sort goes by a field.</summary>
    public bool HasSort(string field) => sorts.Exists(by => by.ContainsKey(field));
    public bool HasFilter(string key) => filters.ContainsKey(key);

    /// <summary>The cards of the open leaf, as far as they are known.</summary>
    public List<CollectibleModel> GetAllModels() => Page.List.Data.GetAllData();

    CollectionListController Page => pages.Page.Get<CollectionListController>()!;

    Task<ServiceResult<IReadOnlyList<string>>> FetchKeys(CancellationToken token)
    {
        if (data is null) return Task.FromResult(ServiceResult.Success.With<IReadOnlyList<string>>([]));
        fetchingKeys = CollectibleService.Instance.FetchIndices(token, Category?.Sort ?? "", Mode, ShownProfile, filters, search);
        if (ShowsArrived) wantedKey = TakeLeafOfArrived() ?? wantedKey;
        // the leaf that lay open last will most likely be the one: its cards need not wait for the dividers
        if (wantedKey is { } key) Run(_ => GroupOf(key).Data.GetData(0, token));
        return fetchingKeys;
    }

    /// <summary>Where most of the cards lie that came since the person was here.</summary>
    string? TakeLeafOfArrived()
    {
        var arrived = CollectibleManager.Existing.ArrivedCards;
        var leaf = arrived.Select(KeyOf).OfType<string>().GroupBy(static key => key).MaxBy(static cards => cards.Count())?.Key;
        arrived.Clear();
        return leaf;
    }

    string? KeyOf(CollectibleModel card) => Category?.Filter switch
    {
        "year" => card.Year.ToString(CultureUtility.Invariant),
        "parallel_id" => card.ParallelId,
        "affiliation_id" => card.AffiliationId,
        "league_id" => card.League?.Id,
        "designation_id" => card.DesignationId,
        _ => null,
    };

    CollectionGroup GroupOf(string key)
    {
        if (!groups.TryGetValue(key, out var group)) groups[key] = group = new(new(data!.PageCount, (number, token) => FetchPage(key, number, token)));
        return group;
    }

    void ShowKeys(IReadOnlyList<string> found)
    {
        // a leaf can have gone while it was on its way
        if (wantedKey is not null && !found.Contains(wantedKey)) wantedKey = null;
        if (found.SequenceEqual(keys) && (wantedKey ?? CurrentCategoryFilterKey) == CurrentCategoryFilterKey)
        {
            wantedKey = null;
            // somebody who comes back finds the page where it was, with the latest news
            foreach (var group in groups.Values) group.Data.ResetActualPages();
            RefreshCategory();
            return;
        }
        // what was fetched beside the first keys is new
        if (keys.Count > 0)
            foreach (var group in groups.Values) group.Data.ResetActualPages();
        var opened = wantedKey ?? CurrentCategoryFilterKey;
        wantedKey = null;
        foreach (var gone in groups.Keys.Except(found).ToList()) groups.Remove(gone);
        keys = found;
        pages.Show([.. found.Select(TabOf)], Math.Max(0, Array.IndexOf([.. found], opened)));
        OnLeafOpened(pages.Open);
    }

    /// <summary>Fetches the cards anew that are seen.</summary>
    public void RefreshCategory()
    {
        var list = Page.List;
        var (first, end) = list.Cells.Shown;
        Run(token => list.Data.RefreshData(first, end, token));
    }

    PreviewScrollbar.NodeData TabOf(string key)
    {
        if (!string.IsNullOrEmpty(data!.CategoryNameOverride)) return new(data.CategoryNameOverride);
        var cards = CollectibleManager.Existing;
        return Category?.Filter switch
        {
            "parallel_id" when cards.GetParallel(key) is { } version => new(version.Name ?? "", version.Abbreviation ?? "", version.HexColor),
            "affiliation_id" when cards.GetAffiliation(key) is { Name: { Length: > 0 } name } club => new(name, name[..1], club.HexColor),
            "league_id" when cards.GetLeague(key) is { } league => new(league.Name ?? "", league.ShortName ?? ""),
            "designation_id" when cards.GetDesignation(key) is { } designation => new(designation.Name, designation.Abbreviation),
            "year" => new(key, key.Length > 2 ? key[2..] : key),
            _ => new(I2Loc.Get("Sorting/OTHERS")),
        };
    }

    void FillPage(SceneObject page, int index)
    {
        if (keys.ElementAtOrDefault(index) is not { } key) return;
        // the other leaf may show the group that was left last
        Page.Leave();
        page.Get<CollectionListController>()!.Show(GroupOf(key));
    }

    void OnLeafOpened(int index)
    {
        if (keys.ElementAtOrDefault(index) is not { } key) return;
        if (data is { RetainCategoryFilterKey: true, IsAhead: false }) OpenLeaf.p_Value = key;
        CurrentCategoryChanged.Invoke(key);
    }

    async Task<ServiceResult<PageOf<CollectibleModel>>> FetchPage(string key, int page, CancellationToken token)
    {
        var request = new CollectibleFindRequest { Mode = Mode, ProfileId = ShownProfile, Search = search, Page = page, PageCount = data!.PageCount }.Where(filters).OrderedBy(sorts);
        if (Category?.Filter is { Length: > 0 } field) request.FilterFields[field] = key;
        var found = await CollectibleManager.Existing.GetCollectiblesWithCount(request, token);
        // they are in this binder, also where the question was what somebody else needs of them
        foreach (var card in found.Data?.Things ?? []) card.OwnerProfileID = data.ProfileId;
        var isPlain = page == 1 && search == "" && filters.Count == data.PermanentFilters.Count;
        if (!data.FillsFirstPage || !isPlain || found is not { HasData: true, Data.Things.Count: > 0 and < Pockets }) return found;
        return (await fetchingKeys).Data?.FirstOrDefault() == key ? found.With(await AddPrints(found.Data, request, token)) : found;
    }

    /// <summary>Puts the neighbours of a few cards around them, as far as they are missing.</summary>
    static async Task<PageOf<CollectibleModel>> AddPrints(PageOf<CollectibleModel> owned, CollectibleFindRequest request, CancellationToken token)
    {
        var first = owned.Things[0];
        var all = new CollectibleFindRequest { Mode = Collectibles.CollectionMode.ALL_CARDS, ProfileId = request.ProfileId, PageCount = Pockets * 2 }
            .Where(request.FilterFields).Where([new("set_id", first.Set?.SetId), new("parallel_id", first.ParallelId)]);
        // without them the paper is plain
        var near = (await CollectibleManager.Existing.GetCollectiblesWithCount(all, token)).Data?.Things ?? [];
        var prints = near.Where(static card => card is { MyOwnedCount: 0, IsAward: false })
            .OrderBy(card => card.Set?.VariantId != first.Set?.VariantId).ThenBy(static card => card.CheckListNum)
            .Take(Pockets - owned.Things.Count);
        IReadOnlyList<CollectibleModel> page = [.. owned.Things, .. prints];
        return new(page, page.Count);
    }

    /// <summary>Takes the card out of its pocket. Where cards are chosen a short press does that, and a long one, or one on a card that can't be chosen, shows it.</summary>
    internal void OnTapped(CollectibleController card)
    {
        if (Stage.Input.Pointers.PressedFor < LongPress && card.LayerController?.GetLayer<DisplayableItemSelectionLayer>() is { CanToggle: true } choice)
        {
            var (model, before) = (card.Model!, SelectionController?.GetSelectedCount(card.Model!.Id) ?? 0);
            choice.Toggle();
            if (IsKeyHeld) RunWhileActive(token => LookWhenHeld(model, before, token));
            return;
        }
        Look(card.Model!);
    }

    bool IsKeyHeld => Stage.Input.Keyboard.IsDown(Key.Enter) || Stage.Input.Keyboard.IsDown(Key.Space);

    /// <summary>A key chooses as soon as it goes down. Whoever holds it looks at the card instead, and what was chosen is as it was.</summary>
    async Task LookWhenHeld(CollectibleModel card, int before, CancellationToken token)
    {
        var end = Stage.Time.UnscaledNow + LongPress;
        await Wait.Until(() => !IsKeyHeld || Stage.Time.UnscaledNow >= end, token);
        if (!IsKeyHeld || SelectionController is not { } selection) return;
        selection.ApplySelectionChange(card.Id, before - (selection.GetSelectedCount(card.Id) ?? 0));
        Look(card);
    }

    void Look(CollectibleModel card)
    {
        var mode = data!.DetailMode ?? (IsMine ? CollectibleDetailModeData.Default
            : data.Type == ScreenTypes.OTHER_WISHLIST ? CollectibleDetailModeData.OtherWishList : CollectibleDetailModeData.SomeoneElsesCard);
        AnalyticsManager.Instance?.Track("card.viewed_card", "from", "collection");
        (CollectibleDetailInitializationData.Of(Page.List, card, mode) with { OwnerProfileId = data.ProfileId }).Open(IsMine ? null : NavigationManager.Instance?.ShownPerson);
    }

    void FlipAllCollectibles()
    {
        searches.Hide();
        ShowsFronts = !ShowsFronts;
        Sounds.Play(Sound.Flip);
        Page.FlipAllCollectibles();
        AnalyticsManager.Instance?.TrackEvent("collection.flip_all_cards");
    }

    void ToggleFlags()
    {
        searches.Hide();
        var isOn = !CollectibleLayerSettings.Instance.GetAllFlagsEnabled();
        CollectibleLayerSettings.Instance.SetAllFlagsEnabled(isOn);
        ShowSigns();
        AnalyticsManager.Instance?.Track("collection.toggle_tags_eyes_button", "tags_on", $"{isOn}");
    }

    void OnSortFilter()
    {
        if (data is null) return;
        searches.Hide();
        PopupManager.Existing.InstantiateSortFilterPopup(sortFilterData, (chosen, unchanged) =>
        {
            if (unchanged || IsDestroyed) return;
            wantedKey = CurrentCategoryFilterKey;
            ApplySortFilter(chosen);
        });
    }

    void OnSearch(string text)
    {
        if (text == search || data is null) return;
        search = text;
        if (text != "")
        {
            var by = string.Join(' ', sorts.SelectMany(static sort => sort.Keys));
            AnalyticsManager.Instance?.TrackSearch("Cards", text, resultSelected: false, by == "" ? "Default" : by);
        }
        wantedKey = CurrentCategoryFilterKey;
        RefreshCollection();
        SearchEvent.Invoke(text);
    }
}
