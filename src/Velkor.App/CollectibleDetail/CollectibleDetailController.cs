using System.Numerics;
using Material.Icons;
using Velkor.Collectibles;
using Velkor.Services;
using Velkor.UI;

namespace Velkor.CollectibleDetail;

/// <summary>
/// One card at a time, as it is held, with its neighbours at the edges and all that can be done with it. A press turns the cards over; the paper
/// behind tells what is known of one.
/// </summary>
public sealed partial class CollectibleDetailController(CollectibleDetailInitializationData opened) : ScreenControllerBase, IInitializer
{
    const string Favourite = "Cards/FAVOURITE", Lock = "Cards/LOCK", AddTo = "Cards/ADD_TO", Trade = "Cards/TRADE", Store = "Cards/STORE";
    const float Flight = 0.32f;

    /// <summary>So many cards are asked for again when the person comes back.</summary>
    const int Renewed = 60;

    readonly CollectibleDetailModeData mode = ModeOf(opened);
    PagedListData<CollectibleModel> cards = null!;
    CollectibleDetailView view = null!;
    SnapScrollView carousel = null!;
    CollectibleTypeOverlay kinds = null!;
    PageFailure? failure;
    Routine? selecting;
    bool showsFront = true, hasReported, hasRisen;

    /// <summary>The card that is looked at; none before it has come.</summary>
    public CollectibleModel? Active { get; private set; }

    string OwnerId => opened.OwnerProfileId is { Length: > 0 } owner ? owner : opened.Filter?.ProfileId is { Length: > 0 } asked ? asked : ProfileManager.Instance?.ProfileId ?? "";
    bool IsMine => OwnProfile.IsOwn(OwnerId);

    public static void Build(SceneObject screen, CollectibleDetailInitializationData opened) => screen.Add(new CollectibleDetailController(opened));

    /// <summary>Of somebody who is ignored little more can be done than look.</summary>
    static CollectibleDetailModeData ModeOf(CollectibleDetailInitializationData opened) =>
        opened.OwnerProfileId is { } owner && ProfileManager.Instance?.Current?.IgnoredUsers.ContainsKey(owner) == true
            ? CollectibleDetailModeData.IgnoredPersonsCard
            : opened.Mode ?? CollectibleDetailModeData.Default;

    protected override void OnCreate()
    {
        cards = opened.Pages ?? (opened.CollectibleList is { } list ? new(list) : new(opened.Filter?.PageCount is > 0 and var size ? size : 75, FetchPage));
        view = CollectibleDetailView.Make(Owner, mode);
        view.Actions.Add(Favourite, MaterialIconKind.HeartOutline, ToggleFavourite, MaterialIconKind.Heart)
            .Add(Lock, MaterialIconKind.LockOpenOutline, ToggleLock, MaterialIconKind.Lock)
            .Add(AddTo, MaterialIconKind.PlaylistPlus, ShowLists, MaterialIconKind.PlaylistCheck)
            .Add(Trade, MaterialIconKind.SwapHorizontal, OnTrade)
            .Add(Store, MaterialIconKind.StorefrontOutline, OnFindInStore);
        view.Share.Clicked.Add(OnShare);
        view.Inspect.Clicked.Add(() => OpenInspectMode(InspectMode.Mode.Inspect));
        view.ModeChanged.Add(OnModeChanged);
        view.Turned.Add(way =>
        {
            Sounds.Play(Sound.Page);
            carousel.JumpToIndex((carousel.CurrentIndex + way + carousel.ItemCount) % carousel.ItemCount);
        });
        kinds = Owner.Add<CollectibleTypeOverlay>();
        var area = ContentArea.Make<CollectibleModel>(view.Stand, FetchFirst, _ => ShowCards(), out var content);
        area.Empty = static () => (MaterialIconKind.CardsOutline, I2Loc.Get("Cards/No Cards"), "");
        carousel = content.AddCarousel(DetailCell.Build, Fill, static cell => cell.Get<DetailCell>()!.Clear(), static window => DetailCell.WidthIn(window) * 0.952f,
            placed: (cell, steps) => cell.Get<DetailCell>()!.PutAside(steps, carousel.Viewport.Transform.Size));
        carousel.CellSelected.Add(Select);
        ShowNothing();
    }

    async Task<ServiceResult<PageOf<CollectibleModel>>> FetchPage(int page, CancellationToken token)
    {
        // two pages may be on their way at once
        if (opened.Filter?.ShallowCopy() is not CollectibleFindRequest request) return ServiceResult.Success.With<PageOf<CollectibleModel>>(null);
        (request.Page, request.PageCount) = (page, cards.PageCount);
        return await CollectibleManager.Existing.GetCollectiblesWithCount(request, token);
    }

    async Task<ServiceResult<CollectibleModel>> FetchFirst(CancellationToken token)
    {
        var at = carousel.CurrentIndex < 0 ? opened.StartIndex : carousel.CurrentIndex;
        if (Active is not null) await Renew(at, Active.OwnerProfileID, token);
        return await CardAt(at, token) is { } card ? ServiceResult.Success.With(card) : (cards.FailureAt(at) ?? ServiceResult.Success).With<CollectibleModel>(null);
    }

    /// <summary>
    /// What somebody has bought, made, traded or marked elsewhere has changed how many they have, and their marks: the cards around a place are
    /// asked for anew.
    /// </summary>
    async Task Renew(int at, string owner, CancellationToken token)
    {
        var known = new Dictionary<string, int>();
        foreach (var index in Enumerable.Range(Math.Max(0, at - Renewed / 2), Renewed))
            if (cards.TryGetCachedData(index, out var card) && card.OwnerProfileID == owner) known[card.Id] = index;
        if (known.Count == 0) return;
        var pressed = presses;
        var request = new CollectibleFindRequest { Mode = CollectionMode.ALL_CARDS, ProfileId = owner, PageCount = known.Count }.Where([new("id", known.Keys)]);
        var found = await CollectibleManager.Existing.GetCollectiblesWithCount(request, token);
        token.ThrowIfCancellationRequested();
        if (pressed != presses)
        {
            // a mark was on its way meanwhile: the answer may be older than that
            await Renew(at, owner, token);
            return;
        }
        // without news the person sees what they saw before
        foreach (var news in found.Data?.Things ?? [])
        {
            if (!known.TryGetValue(news.Id, out var index) || !cards.TryGetCachedData(index, out var before) || !before.Equals(news)) continue;
            foreach (var mark in marks) mark.Set(before, mark.Get(news));
            if (NumbersOf(before) != NumbersOf(news) || GameOf(before) != GameOf(news)) cards.ReplaceItemInCache(index, news);
        }
    }

    static (int, int, int, int, string?) NumbersOf(CollectibleModel card) => (card.OwnedCount, card.MyOwnedCount, card.RestrictedCount, card.ActiveCount, card.Availability);

    /// <summary>What the back tells first of all games.</summary>
    static (string?, string?, float, string?) GameOf(CollectibleModel? card) =>
        card?.Scores?.GameModels is [var latest, ..] ? (latest.Id, latest.Status, latest.CalculatedPoints, card.HeatIndexId) : default;

    /// <summary>A list may have been fetched long ago, for another screen. Nobody waits for news of its cards.</summary>
    void RenewList() => Run(async token =>
    {
        var at = Math.Max(0, carousel.CurrentIndex);
        if (!cards.TryGetCachedData(at, out var card)) return;
        await Renew(at, card.OwnerProfileID, token);
        ShowLatest();
    });

    void ShowLatest()
    {
        if (Active is not null && cards.TryGetCachedData(carousel.CurrentIndex, out var latest)) Active = latest;
        UpdateItemView();
    }

    /// <summary>What is known is there at once, also when there may be news of it.</summary>
    async Task<CollectibleModel?> CardAt(int index, CancellationToken token) => cards.TryGetCachedData(index, out var known) ? known : await cards.GetData(index, token);

    void ShowCards()
    {
        // whoever comes back finds the same card, unless there are others now
        if (carousel.ItemCount == cards.KnownCount && Active is not null)
        {
            ShowLatest();
            FillGaps();
        }
        else carousel.Init(cards.KnownCount, carousel.CurrentIndex < 0 ? opened.StartIndex : carousel.CurrentIndex, isRing: true);
        view.HasOthers = carousel.ItemCount > 1;
        if (hasRisen) return;
        hasRisen = true;
        Rise();
        if (opened.CollectibleList is not null) RenewList();
    }

    void Fill(SceneObject thing, int index)
    {
        var cell = thing.Get<DetailCell>()!;
        cell.Index = index;
        Run(async token =>
        {
            cell.IsWaiting = !cards.TryGetCachedData(index, out _);
            var card = await CardAt(index, token);
            // the place may belong to another one by then
            if (cell.Index != index) return;
            cell.IsWaiting = false;
            if (card is not null) cell.Show(card, showsFront, OnTapped);
        });
    }

    DetailCell? Cell => carousel.CellOf(carousel.CurrentIndex)?.GetBelow<DetailCell>();

    void Select(int index)
    {
        GyroscopeManager.Instance?.BeginCalibration();
        kinds.Reset();
        if (index < 0) return;
        foreach (var cell in carousel.Owner.GetAllBelow<DetailCell>()) cell.SetSelected(cell == Cell);
        failure?.Hide();
        // what can be done is about this card only once it is known
        Active = null;
        Restart(ref selecting, async token =>
        {
            if (!cards.TryGetCachedData(index, out _)) ShowNothing();
            var card = await CardAt(index, token);
            token.ThrowIfCancellationRequested();
            if (card is null)
            {
                // what went wrong is said where the card would be
                view.SetMode(isInfo: false);
                if (cards.FailureAt(index) is { } reason) (failure ??= PageFailure.Make(view.Stand, Retry)).Show(reason, 0, view.Stand.Transform.Height);
                return;
            }
            Active = card;
            UpdateItemView();
            FillGaps();
            kinds.SetCollectible(Cell?.Card);
        });
    }

    void Retry()
    {
        FillGaps();
        Select(carousel.CurrentIndex);
    }

    /// <summary>Cards that could not be had before come with the next one that can, and those whose players have played since tell of it.</summary>
    void FillGaps()
    {
        foreach (var cell in carousel.Owner.GetAllBelow<DetailCell>())
            if (cell is { IsWaiting: false, Index: >= 0 } && (cell.HasGaps || HasPlayed(cell))) Fill(cell.Owner, cell.Index);

        bool HasPlayed(DetailCell cell) => cards.TryGetCachedData(cell.Index, out var latest) && GameOf(cell.Card!.Model) != GameOf(latest);
    }

    void ShowNothing()
    {
        view.Hide();
        foreach (var term in new[] { Favourite, Lock, AddTo, Trade, Store }) view.Actions.Set(term, can: false);
    }

    void UpdateItemView()
    {
        if (Active is null) return;
        view.Show(Active, IsMine);
        ShowMarks();
    }

    void OnTapped(CollectibleController card)
    {
        showsFront = !showsFront;
        GyroscopeManager.Instance?.BeginCalibration();
        Sounds.Play(Sound.Flip);
        foreach (var cell in carousel.Owner.GetAllBelow<DetailCell>()) cell.Turn(showsFront);
        if (!showsFront) AnalyticsManager.Instance?.Track("card.flipped_to_back", "card_id", card.Model!.Id);
    }

    void OnModeChanged(bool isInfo)
    {
        GyroscopeManager.Instance?.BeginCalibration();
        if (isInfo) AnalyticsManager.Instance?.Track("card.clicked_more_info", "card_id", Active?.Id);
    }

    void OpenInspectMode(InspectMode.Mode inspectMode)
    {
        if (Active is not { } card || Cell is not { Card: not null } cell) return;
        view.SetMode(isInfo: false);
        AnalyticsManager.Instance?.Track("inspect_mode.open", "collectible_id", card.Id, "from", SceneNames.CollectibleDetail);
        // a film is seen and heard in the hand meanwhile
        cell.SetSelected(false);
        InspectMode.InspectModeManager.Inspect(card, cell.Place, inspectMode, showsFront, () =>
        {
            if (!IsDestroyed) Cell?.SetSelected(true);
        });
    }

    /// <summary>The card comes from where it lay, while the rest appears around it.</summary>
    void Rise() => Run(async token =>
    {
        // only then it is known where it will lie
        await Wait.EndOfFrame(token);
        if (Cell?.Place is not { } card || opened.PlaceOf?.Invoke(carousel.CurrentIndex).Live() is not { } from) return;
        var (place, scale) = PlaceOver(card, from);
        (card.Transform.AnchoredPosition, card.Transform.Scale) = (place, card.Transform.Scale * scale);
        card.MoveTo(Vector2.Zero, Flight, Easing.CubicOut);
        card.ScaleTo(DetailCell.WidthIn(carousel.Viewport.Transform.Size) / card.Transform.Width, Flight, Easing.CubicOut);
    });

    /// <summary>Where a card must be, and how much larger than it is, to lie over something else.</summary>
    static (Vector2 Place, float Scale) PlaceOver(SceneObject card, SceneObject other)
    {
        Span<Vector2> corners = stackalloc Vector2[4];
        other.Transform.GetCorners(corners);
        var plane = card.Parent!.Transform;
        var (low, high) = (plane.PlanePoint(corners[0]) ?? default, plane.PlanePoint(corners[2]) ?? default);
        return ((low + high) / 2 - plane.LowerLeft - plane.Size / 2, (high.X - low.X) / Math.Max(1, card.Transform.Width * card.Transform.Scale.X));
    }

    /// <summary>The person leaves: whoever has opened the cards learns which was the last, and takes it back.</summary>
    void IInitializer.TransitionOut()
    {
        ReportClose();
        if (carousel.CurrentIndex < 0 || opened.PlaceOf is null || Cell?.Place is not { } card) return;
        var index = carousel.CurrentIndex;
        Run(async token =>
        {
            // the screen below has to find the card's place first
            await Wait.NextFrame(token);
            await Wait.EndOfFrame(token);
            if (opened.PlaceOf(index).Live() is not { IsActive: true } to) return;
            var (place, scale) = PlaceOver(card, to);
            card.MoveTo(place, Flight / 2, Easing.CubicOut);
            card.ScaleTo(card.Transform.Scale.X * scale, Flight / 2, Easing.CubicOut);
        });
    }

    void ReportClose()
    {
        if (hasReported || carousel.CurrentIndex < 0) return;
        hasReported = true;
        opened.OnClose?.Invoke(opened.StartIndex, carousel.CurrentIndex);
    }

    protected override void OnEnable()
    {
        GyroscopeManager.Instance?.EnableGyro(true);
        ShowListsAgain();
        this.HearWhileActive<LanguageChangedEvent>(_ => UpdateItemView());
        this.HearWhileActive<ActivityChangedEvent>(changed =>
        {
            // the card may have gone to somebody else
            if (changed.Type == ActivityType.Trade) RenewList();
        });
    }

    protected override void OnDestroy() => ReportClose();
}
