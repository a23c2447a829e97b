using Material.Icons;
using Velkor.Collectibles;
using Velkor.Feeds;
using Velkor.Notifications;
using Velkor.Redemption;
using Velkor.Services;
using Velkor.UI;
using static Velkor.LayoutDefinitions;

namespace Velkor.Contests;

/// <summary>All about one contest: what it brings, how it goes, which of the person's cards fit, and the way in.</summary>
sealed class ContestDetailsScreen(ContestDetailsData opened) : ContestScreenBase
{
    const float HeadHeight = 104, FootHeight = 128, FactHeight = 78;
    const int CardsShown = 5;

    Wall wall = null!;
    Label title = null!;
    TimerView timer = null!;
    SceneObject ticket = null!, foot = null!;
    FeedTray? tray;
    bool isJoining;

    protected override string ContestId => opened.ContestId;

    /// <param name="Fitting">How many cards may play; none when that can't be had.</param>
    sealed record Shown(ContestInfo Contest, JoinedContestInfo? Joined, int? Fitting, IReadOnlyList<CollectibleModel> Cards);

    public static void Build(SceneObject screen, ContestDetailsData opened) => screen.Add(new ContestDetailsScreen(opened));

    protected override void OnCreate()
    {
        wall = Owner.AddWall(Color.Clear, Color.Clear, Kit.LampLight.WithAlpha(0.28f));
        Paint(opened.Contest);
        var head = Owner.New("Head").Top(HeadHeight).AddPage().AddRow(Space.One).Fill();
        head.Get<StackGroup>()!.Align = Point.Left;
        WayBack.Make(head);
        title = head.AddHeadline(opened.Contest?.Title ?? "").OneLine();
        title.SmallestFontSize = TypeSize.Body;
        title.Owner.Asks(0, flexibleWidth: 1);
        var time = head.AddNote("");
        timer = time.Owner.Add<TimerView>();
        ticket = time.Owner.Parent!;
        ticket.SetActive(false);
        Area = ContentArea.Page(Owner.New("Body").Fill(top: HeadHeight, bottom: FootHeight), Fetch, Fill, static shown => shown is null);
        Area.RefreshInterval = RefreshInterval;
        Area.Empty = static () => (MaterialIconKind.TrophyOutline, I2Loc.Get("Contests/MSG_UNKNOWN_CONTEST"), "");
        foot = Owner.New("Foot").Bottom(FootHeight);
        foot.Add(new ClearFoot(FootHeight));
    }

    void Paint(ContestInfo? contest)
    {
        wall.Color = ContestLook.ColorOf(contest?.CardsSwappingType ?? ContestCardsSwappingType.LIMITED);
        wall.Lower = Color.Lerp(wall.Color, Color.Black, 0.72f);
    }

    async Task<ServiceResult<Shown>> Fetch(CancellationToken token)
    {
        var joined = await ContestsService.Instance.GetJoinedContestInfo(opened.ContestId, token);
        if (!joined.IsSuccess) return joined.With<Shown>(null);
        var contest = joined.Data?.ContestDefinition;
        if (contest is null)
        {
            var found = await ContestsService.Instance.GetContestInfo(opened.ContestId, token);
            if (!found.HasData) return found.With<Shown>(null);
            contest = found.Data;
        }
        var cards = await ContestJoining.FindFittingCards(contest, CardsShown, token);
        return joined.With(new Shown(contest, joined.Data, cards.Data?.TotalCount, cards.Data?.Things ?? []));
    }

    void Fill(SceneObject page, Shown shown)
    {
        var contest = shown.Contest;
        Paint(contest);
        title.Text = contest.Title;
        ticket.SetActive(true);
        timer.StartTimer(contest.Time, "", I2Loc.Get(contest.State >= ContestState.FINAL ? "Common/STATUS_COMPLETED" : "Contests/IN_PROGRESS"));
        page.AddPodium(contest.Prizes).Pressable(() => Open("prizes", GetContestPrizesScreen(Details(contest, shown)))).Label = I2Loc.Get("Contests/PRIZES");
        AddFacts(page, shown);
        if (contest.ContestMilestones.Count > 0) AddMilestones(page, contest);
        var about = page.AddPaper(PaperCut.Sheet, 12);
        about.Stacked(Axis.Vertical, Space.One, new Margins(Space.OneAndHalf));
        about.AddText(contest.Description);
        ContentArea.Refill(foot, () => FillFoot(shown));
        if (shown.Joined is { } joined) Watch(joined, "Contests/MSG_CONTEST_ENDED");
        else if (contest.State == ContestState.CANCELLED) ShowMessage(contest.State, I2Loc.Get("Contests/CANCELED"), null, I2Loc.Get("Contests/MSG_CONTEST_IS_CANCELED"), static () => NavigateBack());
    }

    static ContestDetailsData Details(ContestInfo contest, Shown shown) =>
        new(contest.Id, shown.Joined is null ? ContestDetailsScreenType.UPCOMING_CONTEST : ContestDetailsScreenType.JOINED_CONTEST) { Contest = contest };

    void Open(string what, LayoutTemplateData screen)
    {
        Track(what);
        Navigator.Open(screen);
    }

    void Track(string what) =>
        ContestEvents.Track($"contests.contest_details.{what}_clicked", opened.ContestId, "contest_joined", $"{opened.ScreenType == ContestDetailsScreenType.JOINED_CONTEST}");

    void Talk(string feed)
    {
        Track("feed");
        tray ??= PopupTray.Add(Owner, new FeedTray(new(FeedType.Contests, feed)));
        tray.Show();
    }

    void AddFacts(SceneObject page, Shown shown)
    {
        var contest = shown.Contest;
        var facts = page.AddPaper(PaperCut.Sheet, 12);
        facts.Stacked(Axis.Vertical, 0, new Margins(Space.Half));
        AddFact(facts, MaterialIconKind.CardsOutline, $"{I2Loc.GetPlural("Contests/CARDS", contest.LineupSlots.Count)}{PositionsOf(contest)}");
        AddFact(facts, ContestLook.IconOf(contest.CardsSwappingType), I2Loc.Get(contest.IsStarted ? "Contests/SWAPS_REMAINING" : "Contests/SWAPS_REMAINING_AFTER_CONTEST_START", ContestTexts.Swaps(contest, shown.Joined?.CardSwapCount ?? 0)));
        AddFact(facts, MaterialIconKind.CalendarClock, contest.FinishTime is { } end ? ContestTexts.Span(contest.Time, end) : ContestTexts.Time(contest.Time),
            "Contests/SCHEDULE", () => Open("schedule", GetContestScheduleScreen(Details(contest, shown))));
        AddFact(facts, MaterialIconKind.Calculator, I2Loc.Get("Contests/HOW_POINTS"), "Contests/RULES", () => Open("rules", GetContestEventsScoringScreen(contest.EventsScoringId)));
        if (contest.FeedSourceId is { } feed) AddFact(facts, MaterialIconKind.CommentOutline, I2Loc.Get("Social/Comments"), "", () => Talk(feed));
        // once the last games have begun, nothing can be put up any more
        if (contest.State >= ContestState.SCORING) return;
        var fitting = shown.Fitting switch
        {
            null => I2Loc.Get("Contests/ELIGIBLE_CARDS"),
            0 => I2Loc.Get("Contests/NO_ELIGIBLE_CARDS"),
            { } count => I2Loc.GetPlural("Contests/CARDS_FIT", count),
        };
        var mine = AddFact(facts, null, fitting, "",
            () => Open("eligible_cards", GetContestEligibleCardsScreen(Details(contest, shown)))).Asks(height: 132);
        var hand = mine.AddHand(72, 72, 8).Asks(width: 72 + 34 * Math.Max(0, shown.Cards.Count - 1));
        hand.MoveToBack();
        foreach (var card in shown.Cards) hand.AddCardPlace(0).Show(card);
        hand.SetActive(shown.Cards.Count > 0);
    }

    /// <summary>Which positions there are places for; empty where any will do.</summary>
    static string PositionsOf(ContestInfo contest)
    {
        var positions = contest.LineupSlots.CountBy(static slot => slot.Position).Select(static position => (Name: position.Key == "" ? I2Loc.Get("Contests/ANY") : position.Key, position.Value)).ToList();
        return positions.Count < 2 ? "" : $": {string.Join(", ", positions.Select(static position => position.Value > 1 ? $"{position.Value} × {position.Name}" : position.Name))}";
    }

    static SceneObject AddFact(SceneObject sheet, MaterialIconKind? icon, string text, string? more = null, Action? open = null)
    {
        if (sheet.GetAllBelow<VectorIcon>().Count > 0) sheet.AddRow(0, new Margins(Space.One, 0), "Between").AddLine(0.35f).Asks(0, flexibleWidth: 1);
        var row = sheet.AddPanel("Fact", Theme.Of(sheet).Raised, Space.SmallCorner).Asks(height: FactHeight);
        row.Stacked(Axis.Horizontal, Space.OneAndHalf, new Margins(Space.One, 0)).Align = Point.Left;
        if (icon is { } kind) row.AddIcon(kind, 42);
        var label = row.AddText(text);
        (label.MaxLines, label.SmallestFontSize) = (2, TypeSize.Small);
        label.Owner.Asks(0, flexibleWidth: 1);
        if (open is null)
        {
            row.Get<Panel>()!.Color = Color.Clear;
            return row;
        }
        if (more is { Length: > 0 }) row.AddText("", weight: Kit.Bold).OneLine().Localized(more);
        row.AddIcon(MaterialIconKind.ChevronRight, 40);
        var button = row.Pressable(open);
        button.Colors = Kit.SeenWhenTouched;
        button.Label = more is { Length: > 0 } ? I2Loc.Get(more) : text;
        row.Get<FocusRing>()!.Corner = Space.SmallCorner;
        return row;
    }

    static void AddMilestones(SceneObject page, ContestInfo contest)
    {
        var sheet = page.AddRows(I2Loc.Get("Contests/MILESTONES"));
        foreach (var milestone in contest.ContestMilestones)
        {
            var row = sheet.AddRow(Space.OneAndHalf, new Margins(Space.OneAndHalf, Space.Half), "Milestone");
            row.Get<StackGroup>()!.Align = Point.Left;
            row.AddText(I2Loc.Get("Contests/NUMBER_OF_POINTS", ContestTexts.Points(milestone.ScoreThreshold)), weight: Kit.Bold).OneLine().Owner.Asks(150);
            row.AddRewardLine(72).Show(milestone.Reward);
        }
    }

    void FillFoot(Shown shown)
    {
        var row = foot.AddPage().AddRow(Space.OneAndHalf, name: "Ways on").Fill();
        row.Get<StackGroup>()!.Align = Point.Centre;
        var (contest, isIn) = (shown.Contest, shown.Joined is not null);
        var words = row.AddText(shown.Joined is { State: >= ContestState.FINAL, Rank: { } place } ? I2Loc.Get("Contests/WON", place.ToString(CultureUtility.Current))
            : isIn ? I2Loc.Get("Contests/YOU_ARE_IN") : ReasonToStayOut(contest) ?? ContestTexts.Players(contest), weight: Kit.Bold);
        words.MaxLines = 2;
        if (isIn)
            row.AddAction("Contests/LINEUP", () => Navigator.Open(GetJoinedContestScreen(JoinedContestScreenTab.LINEUP, contest.Id)), ButtonLook.Main).Owner.Asks(0, 96, flexibleWidth: 1);
        else if (ReasonToStayOut(contest) is null) AddJoinButton(row, shown);
        // there are others
        else row.AddAction("NavMenu/CONTESTS", static () => Navigator.Open(GetContestsScreen(ContestsScreenTab.UPCOMING_CONTESTS), clearStack: true), ButtonLook.Main).Owner.Asks(0, 96, flexibleWidth: 1);
    }

    static string? ReasonToStayOut(ContestInfo contest) => contest switch
    {
        // the last games still go on for those who are in
        { State: ContestState.SCORING or ContestState.RANKING } => I2Loc.Get("Contests/MSG_CONTEST_ENDED_TO_JOIN"),
        { State: ContestState.CANCELLED } => I2Loc.Get("Contests/MSG_CONTEST_IS_CANCELED"),
        { IsEntering: false } => I2Loc.Get("Contests/MSG_CONTEST_ALREADY_ENDED"),
        { IsFull: true } => I2Loc.Get("Contests/MSG_REACHED_PARTICIPANT_LIMIT"),
        _ => null,
    };

    void AddJoinButton(SceneObject row, Shown shown)
    {
        var contest = shown.Contest;
        var fee = ContestLook.FeeOf(contest.Cost);
        var button = row.AddAction(fee.Count == 0 ? "Contests/JOIN_FREE" : "Contests/JOIN", () => Run(token => Join(shown, token)), ButtonLook.Main);
        button.Owner.Asks(0, 96, flexibleWidth: 1);
        if (fee.Count > 0) button.Owner.Themed(Theme.Paper).AddFee(contest.Cost);
    }

    async Task Join(Shown shown, CancellationToken token)
    {
        if (isJoining) return;
        isJoining = true;
        var isGone = await ContestJoining.Join(shown.Contest, shown.Fitting);
        isJoining = false;
        if (isGone) return;
        // one that was cancelled has something to say itself
        await Wait.Until(static () => !PopupManager.Existing.IsShowing, token);
        Area.Refresh();
    }
}
