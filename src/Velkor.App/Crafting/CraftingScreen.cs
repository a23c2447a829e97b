using Material.Icons;
using Velkor.Collectibles;
using Velkor.Notifications;
using Velkor.Packs;
using Velkor.Redemption;
using Velkor.Services;
using Velkor.Stores;
using Velkor.UI;

namespace Velkor.Crafting;

/// <summary>The workbench: what can be made of cards, what is on the fire, and what is ready.</summary>
sealed class CraftingScreen(CraftingInitializerData opened) : Component
{
    const float NarrowestPlate = 700;

    static readonly IReadOnlyList<string> filters = ["Crafting/FILTER_ALL", "Crafting/FILTER_CLAIMABLE", "Crafting/FILTER_RUNNING"];

    ContentArea area = null!;
    Button chooser = null!;
    CraftFilter filter;
    string search = "";
    string? wanted = opened.CraftId;
    bool hasScrolled;
    IReadOnlyDictionary<string, PackDefinitionModel> packs = new Dictionary<string, PackDefinitionModel>();

    /// <summary>Who tells what there is.</summary>
    public Func<CancellationToken, Task<ServiceResult<CraftingHub>>> Find { get; init; } = CraftingService.Instance.Find;

    public static void Build(SceneObject screen, CraftingInitializerData opened) => screen.Add(new CraftingScreen(opened));

    protected override void OnCreate()
    {
        var page = Owner.New("Page").Fill();
        page.Stacked(Axis.Vertical, 0);
        var head = page.AddRow(Space.Half, new Margins(Space.Two, 0), "Head").Asks(height: Space.Touch);
        head.Get<StackGroup>()!.Align = Point.Left;
        head.Add(new PaddingLimit { Group = head.Get<StackGroup>()!, Margin = Space.Two, Widest = Space.Table });
        chooser = head.AddAction(filters[0], Choose, ButtonLook.Paper);
        chooser.Owner.Asks(height: 68);
        head.New("Spring").Asks(0, 0, 1);
        var bar = page.AddColumn(0, new Margins(Space.Two, 0), "Search");
        bar.Add(new PaddingLimit { Group = bar.Get<StackGroup>()!, Margin = Space.Two, Widest = Space.Table });
        var searchbar = Searchbar.Make(bar, I2Loc.Get("Crafting/SEARCH"));
        searchbar.Owner.SetActive(false);
        head.AddIconButton(MaterialIconKind.Magnify, "", () =>
        {
            searchbar.Owner.SetActive(true);
            searchbar.Activate();
        }).Localized("Crafting/SEARCH");
        searchbar.OnDeselect.Add(() => searchbar.Owner.SetActive(searchbar.Text != ""));
        searchbar.SearchWhileTyping(text =>
        {
            if (search == text) return;
            search = text;
            area.Reload();
        });
        area = ContentArea.Page(page.New("Bench").Asks(0, 0, 1, 1), Fetch, Fill);
        area.Empty = () => (MaterialIconKind.Anvil, I2Loc.Get(search != "" || filter != CraftFilter.All ? "Cards/NOTHING_FITS" : "Crafting/EMPTY"), "");
    }

    // it may be crafted on another device, too
    protected override void OnEnable() => this.HearWhileActive<ActivityChangedEvent>(changed =>
    {
        if (changed.Type == ActivityType.Crafting) area.Renew();
    });

    void Choose() => PopupManager.Existing.InstantiateButtonListPopup(filters.Select(static term => I2Loc.Get(term)), index =>
    {
        if (IsDestroyed || index == (int)filter) return;
        filter = (CraftFilter)index;
        chooser.Localized(filters[index]);
        area.Reload();
    }, index: (int)filter);

    async Task<ServiceResult<IReadOnlyList<CraftSet>>> Fetch(CancellationToken token)
    {
        var found = await Find(token);
        if (found.Data is { } hub)
        {
            CraftReminders.Follow(hub);
            var ids = hub.Sets.SelectMany(static set => set.Crafts).SelectMany(static craft => craft.Redeemable.Packs.Keys).Distinct().ToList();
            if (PacksManager.Instance is { } manager && ids.Count > 0) packs = (await manager.GetGroupedPackDefinitionsAsync(ids, token)).Data ?? packs;
        }
        return found.Select(hub => hub.Find(filter, search));
    }

    void Fill(SceneObject page, IReadOnlyList<CraftSet> sets)
    {
        page.Get<PaddingLimit>()!.Widest = Space.Table;
        var first = sets.SelectMany(static set => set.Crafts).FirstOrDefault(static craft => craft.IsClaimable);
        foreach (var set in sets)
        {
            var title = page.AddShelfTitle(set.Title);
            if (set.ExpiresAt is { } end && !set.IsExpired) title.Owner.Parent!.AddNote("", size: TypeSize.Small).Owner.Add<TimerView>().StartTimer(end, I2Loc.Get("Common/Expires In"), completedCb: OnReady);
            var plates = page.AddTiles(set.Id, NarrowestPlate, CraftPlate.Height, fewest: 1);
            // what comes out of a plate stands out above it
            (plates.Get<GridGroup>()!.Spacing, plates.Get<GridGroup>()!.Padding) = (new(Space.One, Space.Two), new Margins(0, Space.Half, 0, 0));
            foreach (var craft in set.Crafts) CraftPlate.Add(plates, craft, set.IsExpired, craft == first, packs, this);
            if (set.Id == wanted) ShowFirst(title.Owner.Parent!);
            else if (wanted is not null && plates.Find(wanted) is { } plate) ShowFirst(plate);
        }
        if (!hasScrolled && first is not null) ShowFirst(page.FindBelow(first.Id)!);
    }

    // once, and when all has its place
    void ShowFirst(SceneObject item)
    {
        (wanted, hasScrolled) = (null, true);
        Run(async token =>
        {
            await Wait.EndOfFrame(token);
            await Wait.EndOfFrame(token);
            if (item.IsDestroyed || item.GetAbove<ScrollView>() is not { } page) return;
            // a set begins at the top; one craft is only to be seen, below the name of its set if there is room for both. Of what is above nothing is left in sight
            var start = Top(item) - Space.OneAndHalf;
            if (item.Parent != page.Content)
            {
                var plates = item.Parent!;
                var top = Top(plates) + Top(item);
                var least = top + CraftPlate.Height + Space.One - page.Viewport.Transform.Height;
                if (least <= page.DistanceFromTop) return;
                start = Top(page.Content!.Children[plates.SiblingIndex - 1]) - Space.OneAndHalf;
                if (start < least) start = top - Space.Two;
            }
            page.Glide(new(0, start - page.DistanceFromTop));
        });

        static float Top(SceneObject item) => -item.Transform.OffsetMax.Y;
    }

    /// <summary>A time has run out: something is ready, or has gone.</summary>
    public void OnReady()
    {
        if (IsRunning) area.Refresh();
    }

    public void Explain(Craft craft) => PopupManager.Existing.Open<CraftingRequirementsPopup>(PopupKind.CraftingRequirements, popup => popup.Show(craft, () => Start(craft)));

    public void Start(Craft craft)
    {
        if (!craft.CanStart) return;
        if (!craft.IsAutoCraft) Navigator.Open(LayoutDefinitions.GetCraftingCardsScreen(new(craft)));
        else Run(async token =>
        {
            var cards = await Busy.While(() => CollectibleManager.Existing.GetCollectiblesByIdAndProfileAsync([.. craft.Cards.Keys], ProfileManager.Existing.ProfileId, token));
            if (cards is null) return;
            var popup = PopupManager.Existing.Open<CraftingConfirmationPopup>(PopupKind.CraftingConfirmation, popup => popup.Show(craft, cards.ToDictionary(static card => card, card => craft.Cards[card.Id])));
            if (popup is not null) await popup.Ended;
            area.Refresh();
        });
    }

    /// <summary>Whoever confirms when it has just ended is asked for nothing.</summary>
    public void Skip(Craft craft) => Run(async _ =>
    {
        if (craft.SkipCost is not { } gems) return;
        var cost = new CurrencyCostData { Gems = gems };
        if (!StoreManager.PreverifyPurchase(cost)) return;
        var question = PopupManager.Existing.Instantiate(
            I2Loc.GetPlural("Common/SkipCraftingMessage", gems), I2Loc.Get("Common/SkipCraftingTitle"), I2Loc.Get("Common/Ok"), I2Loc.Get("Common/Cancel"));
        if (question is null || await question.Ended != PopupEnd.Confirmed) return;
        if (craft.IsCrafting)
        {
            var result = await Busy.While(() => NetworkUtility.Press($"finish craft {craft.Id} of {craft.EndsAt:O}", press => CraftingService.Instance.Skip(craft.Id, gems, press)));
            if (result.HasData)
            {
                craft.Learn(result.Data.Craft);
                LocalNotificationManager.Instance?.Cancel(NoticeKind.Fusion, craft.Id);
                AnalyticsManager.Instance?.TrackCraftingEvent("crafting.skipped", craft.Id);
                AnalyticsManager.Instance?.Purchase("crafting.skipped", "gems", gems);
            }
            else await StoreManager.TellFailure(result, cost, CraftStart.Refusals);
            // the gems may have been taken also where no answer came
            RoutineManager.Start(static _ => ProfileManager.Existing.RefreshCurrentProfile(tellsFailure: false));
        }
        area.RenewTaken();
    });

    // the person may go on to another screen from within what it brings
    public void Claim(Craft craft) => RoutineManager.Start(async _ =>
    {
        var claimed = await RewardClaim.Take(
            craft.Press, press => CraftingService.Instance.Claim(craft.Id, press), static answer => answer.RedemptionResult, new CraftingThemeModel());
        if (claimed is not null)
        {
            craft.Learn(claimed.Craft);
            AnalyticsManager.Instance?.TrackCraftingEvent("crafting.claimed", craft.Id);
        }
        area.RenewTaken();
    });
}
