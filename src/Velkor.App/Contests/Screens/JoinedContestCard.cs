using Material.Icons;
using Velkor.Redemption;
using Velkor.UI;
using static Velkor.LayoutDefinitions;

namespace Velkor.Contests;

/// <summary>
/// One of the person's contests. Won is gold, running is a board with their hand of cards, and what is over is a slip. Each thing on it leads to what it shows.
/// </summary>
sealed class JoinedContestCard : Component
{
    public const float UsualHeight = 380;
    const float PlateHeight = 62, HandWidth = 92, PackWidth = 226;

    enum Look { Won, Lost, Running, Over }

    (string Id, Look Look, string Cards, string Day) shown;
    JoinedContest joined = null!;
    JoinedContestsScreen screen = null!;
    NumberPlates? place, points, swaps;
    MilestoneWay? way;

    JoinedContestInfo Contest => joined.Contest;

    /// <summary>The cards of the lineup, as far as they are known.</summary>
    List<Collectibles.CollectibleModel> Hand => [.. Contest.LineupSlots.Select(slot => slot.AssignedCardId is { } id ? joined.Cards.GetValueOrDefault(id) : null).OfType<Collectibles.CollectibleModel>()];

    public static void Build(SceneObject row)
    {
        row.Add<JoinedContestCard>();
        row.Stacked(Axis.Vertical, Space.One, new Margins(0, 0, 0, Space.One));
    }

    // a reward on the way may have been taken beside the lineup
    protected override void OnEnable()
    {
        if (joined is not null) Show(joined, screen);
    }

    public void Show(JoinedContest next, JoinedContestsScreen on)
    {
        (joined, screen) = (next, on);
        var look = Contest switch
        {
            { RewardState: ContestRewardState.CLAIMABLE, MyReward.HasAny: true } => Look.Won,
            { RewardState: ContestRewardState.CLAIMABLE } => Look.Lost,
            { RewardState: ContestRewardState.CLAIMED } => Look.Over,
            _ => Look.Running,
        };
        // cards that could not be fetched may be there the next time
        var face = (Contest.ContestDefinition.Id, look, string.Join(' ', Contest.LineupSlots.Select(static slot => slot.AssignedCardId)) + Contest.ContestDefinition.State + Hand.Count,
            ContestTexts.Day(ContestTexts.Local(Contest.ContestDefinition.Time)));
        var isSame = face == shown;
        if (!isSame) Rebuild(look);
        shown = face;
        ShowNumbers(isSame);
    }

    void Rebuild(Look look)
    {
        Owner.Clear();
        (place, points, swaps, way) = (null, null, null, null);
        if (look == Look.Won) BuildWon();
        else if (look == Look.Running) BuildRunning();
        else BuildSlip(look == Look.Lost);
        // a reward on the way can still be taken when the prize is
        if (look != Look.Running && Contest.ContestDefinition.ContestMilestones.Any(Contest.IsClaimable)) AddWay(Owner.AddScoreBoard());
    }

    void ShowNumbers(bool turns)
    {
        // a plate is as wide as its sign, and a dash is narrow
        Write(place, Contest.Rank?.ToString(CultureUtility.Current) ?? "−");
        Write(points, Contest.Score is { } score ? ContestTexts.Points(score) : "−");
        Write(swaps, Contest.ContestDefinition.CardSwapLimit is { } limit ? Math.Max(0, limit - Contest.CardSwapCount).ToString(CultureUtility.Current) : "∞");
        way?.Show(Contest);

        void Write(NumberPlates? plates, string number)
        {
            if (turns) plates?.Turn(number);
            else plates?.Text = number;
        }
    }

    void BuildRunning()
    {
        var contest = Contest.ContestDefinition;
        var board = Owner.AddScoreBoard();
        board.Stacked(Axis.Vertical, Space.One, new Margins(Space.Two, Space.OneAndHalf));
        var head = board.AddRow(Space.One, new Margins(0, 0, -Space.One, 0), "Head").Asks(height: Space.Touch);
        head.Get<StackGroup>()!.Align = Point.Left;
        var title = head.AddHeadline(contest.Title, 46);
        (title.MaxLines, title.SmallestFontSize) = (2, TypeSize.Body);
        title.Owner.Asks(0, flexibleWidth: 1);
        var timer = head.AddNote("", size: TypeSize.Small).Owner.Add<TimerView>();
        if (!contest.IsStarted) timer.StartTimer(contest.Time, I2Loc.Get("Contests/STARTS_IN"), I2Loc.Get("Contests/IN_PROGRESS"), RefreshSoon);
        else if (contest.FinishTime is { } end) timer.StartTimer(end, "", I2Loc.Get("Common/STATUS_COMPLETED"), RefreshSoon);
        AddMenu(head);
        var numbers = board.AddRow(Space.Four, name: "Numbers");
        numbers.Get<StackGroup>()!.Align = Point.Left;
        place = AddNumber(numbers, "Contests/PLACE", "standings", JoinedContestScreenTab.STANDINGS);
        points = AddNumber(numbers, "Contests/SCORE", "scoring", JoinedContestScreenTab.SCORING);
        swaps = AddNumber(numbers, "Contests/SWAPS", "view_lineup", JoinedContestScreenTab.LINEUP);
        if (contest.ContestMilestones.Count > 0) AddWay(board);
        AddHand(board);
    }

    void AddWay(SceneObject board)
    {
        if (board.Get<StackGroup>() is null) board.Stacked(Axis.Vertical, 0, new Margins(Space.Two, Space.One));
        way = MilestoneWay.Make(board);
        way.Claimed.Add(milestone => screen.ClaimMilestone(Contest, milestone));
    }

    void AddHand(SceneObject board)
    {
        var cards = Hand;
        var empty = Contest.LineupSlots.Count(static slot => !slot.IsAssigned);
        if (cards.Count > 0)
        {
            var hand = board.AddHand(HandWidth, 60);
            foreach (var card in cards) hand.AddCardPlace(0).Show(card);
            hand.Pressable(() => Open("view_lineup", JoinedContestScreenTab.LINEUP)).Label = I2Loc.Get("Contests/LINEUP");
        }
        if (empty > 0 && Contest.IsLineupEditable) board.AddAction("Contests/FILL", Edit, ButtonLook.Main);
    }

    NumberPlates AddNumber(SceneObject numbers, string term, string what, JoinedContestScreenTab tab)
    {
        var column = numbers.AddColumn(4, name: term);
        column.Get<StackGroup>()!.Align = Point.Left;
        column.AddText("", TypeSize.Small, weight: Kit.Bold).OneLine().Localized(term);
        var plates = column.AddPlates("−", PlateHeight);
        column.Pressable(() => Open(what, tab)).Label = I2Loc.Get(term);
        return plates;
    }

    void BuildWon()
    {
        var contest = Contest.ContestDefinition;
        var gold = Owner.AddPanel("Won", Color.Parse("#9A6A1C"), Kit.TileCorner, 10).Themed(Theme.Gold);
        gold.Get<Panel>()!.LowerColor = Color.Parse("#4A2D10");
        gold.AddRays(Color.Parse("#FFD98A").WithAlpha(0.22f), Point.Right, -170);
        gold.Stacked(Axis.Vertical, 0, new Margins(Space.Two, Space.One, Space.Two, Space.Two));
        var head = gold.AddRow(0, new Margins(0, 0, -Space.One, 0), "Head");
        head.Get<StackGroup>()!.Align = Point.Left;
        var title = head.AddText(contest.Title, weight: Kit.Bold);
        title.MaxLines = 2;
        title.Owner.Asks(0, flexibleWidth: 1);
        AddMenu(head);
        var body = gold.AddRow(Space.One, name: "Body");
        body.Get<StackGroup>()!.Align = Point.Left;
        var words = body.AddColumn(Space.Half, name: "Words").Asks(0, flexibleWidth: 1);
        var place = words.AddColumn(Space.Half, name: "Place");
        LeadToStandings(place);
        var won = place.AddHeadline(I2Loc.Get("Contests/WON", Contest.Rank?.ToString(CultureUtility.Current) ?? "–"), TypeSize.Display).OneLine();
        won.SmallestFontSize = TypeSize.Headline;
        // there is one of the same name every day
        place.AddText(I2Loc.Get("Contests/OF_PLAYERS", contest.PlayerCount.ToString(CultureUtility.Current)) + ContestTexts.Between + ContestTexts.Day(ContestTexts.Local(contest.Time)), weight: Kit.Bold).OneLine();
        var prize = Contest.MyReward!;
        var amounts = words.AddRow(Space.OneAndHalf, name: "Amounts");
        amounts.AddAmounts(prize, TypeSize.Title);
        words.New("Gap").Asks(height: Space.Half);
        words.AddAction("Awards/CLAIM", () => screen.ClaimPrize(Contest), ButtonLook.Main);
        if (RewardContents.Of(prize, RewardContents.DisplayOrder) is not [var best, ..]) return;
        var thing = RedeemableItemView.Make(body.New("Prize").Asks(PackWidth, PackWidth * 1.5f), PackWidth * 1.5f, hasCaption: false);
        thing.Show(best, RedeemableItemPanel.CacheTag, [], null);
        thing.Owner.Laid(Point.Centre, PackWidth, PackWidth * 1.5f, turn: 6);
    }

    void BuildSlip(bool isNew)
    {
        var contest = Contest.ContestDefinition;
        var slip = Owner.AddPaper(PaperCut.Plain, isNew ? 8 : 3);
        slip.Stacked(Axis.Horizontal, Space.One, new Margins(Space.OneAndHalf, Space.One)).Align = Point.Left;
        var words = slip.AddColumn(0, name: "Words").Asks(0, flexibleWidth: 1);
        words.AddText(contest.Title, weight: Kit.Bold).OneLine();
        var place = Contest.Rank is { } rank
            ? $"{I2Loc.Get("Contests/WON", rank.ToString(CultureUtility.Current))} {I2Loc.Get("Contests/OF_PLAYERS", contest.PlayerCount.ToString(CultureUtility.Current))}" : "–";
        var rest = isNew ? I2Loc.Get("Contests/LOST") : $"{I2Loc.Get("Contests/NUMBER_OF_POINTS", ContestTexts.Points(Contest.Score ?? 0))}{ContestTexts.Between}{ContestTexts.Day(ContestTexts.Local(contest.Time))}";
        words.AddQuietText(place + ContestTexts.Between + rest).MaxLines = 2;
        LeadToStandings(words);
        if (isNew) slip.AddAction("Common/CLOSE", () => screen.ClaimPrize(Contest)).Owner.Asks(200, 80);
        // what is over loses its colour
        else slip.Add<Group>().Alpha = 0.88f;
        AddMenu(slip);
    }

    void LeadToStandings(SceneObject words) => words.Pressable(() => Open("standings", JoinedContestScreenTab.STANDINGS)).Label = Contest.ContestDefinition.Title;

    void RefreshSoon()
    {
        if (!screen.IsDestroyed) screen.Refresh();
    }

    void Open(string what, JoinedContestScreenTab tab) => Open(what, GetJoinedContestScreen(tab, Contest.ContestDefinition.Id));

    void Open(string what, LayoutTemplateData layout)
    {
        ContestEvents.Track($"contests.joined.{what}_clicked", Contest.ContestDefinition.Id, "contest_completed", $"{Contest.RewardState >= ContestRewardState.CLAIMABLE}");
        Navigator.Open(layout);
    }

    void Edit() => Open("edit_lineup", GetContestLineupEditorScreen(Contest.ContestDefinition.Id,
        Contest.LineupSlots.Index().Where(static slot => !slot.Item.IsAssigned).Select(static slot => (int?)slot.Index).FirstOrDefault(), navigateToLineupOnConfirm: false));

    void AddMenu(SceneObject row) => row.AddIconButton(MaterialIconKind.DotsHorizontal, "", OpenMenu).Localized("Contests/MORE");

    void OpenMenu()
    {
        var contest = Contest.ContestDefinition;
        var details = new ContestDetailsData(contest.Id, ContestDetailsScreenType.JOINED_CONTEST) { Contest = contest };
        var time = contest.FinishTime is { } end ? ContestTexts.Span(contest.Time, end) : null;
        List<(Choice Choice, Action Act)> ways =
        [
            (new(I2Loc.Get("Contests/SCHEDULE"), time, MaterialIconKind.CalendarClock), () => Open("schedule", GetContestScheduleScreen(details))),
            (new(I2Loc.Get("Contests/PRIZES"), null, MaterialIconKind.TrophyOutline), () => Open("prizes", GetContestPrizesScreen(details))),
            (new(I2Loc.Get("Contests/HOW_POINTS"), null, MaterialIconKind.Calculator), () => Open("rules", GetContestEventsScoringScreen(contest.EventsScoringId))),
            (new(I2Loc.Get("Contests/ABOUT"), null, MaterialIconKind.InformationOutline), () => Open("see_details", GetContestDetailsScreen(details))),
        ];
        // once the last games have begun, nothing can be put up any more
        if (contest.State < ContestState.SCORING) ways.Insert(2, (new(I2Loc.Get("Contests/ELIGIBLE_CARDS"), null, MaterialIconKind.CardsOutline), () => Open("eligible_cards", GetContestEligibleCardsScreen(details))));
        if (Contest.IsLineupEditable) ways.Insert(0, (new(I2Loc.Get("Contests/EDIT"), null, MaterialIconKind.SwapHorizontal), Edit));
        PopupManager.Instance?.InstantiateMenuPopup(ways.Select(static way => way.Choice), chosen => ways[chosen].Act(), title: contest.Title);
    }
}
