using Material.Icons;
using Velkor.UI;
using static Velkor.LayoutDefinitions;

namespace Velkor.Contests;

/// <summary>The person's points in a contest, and what has brought them, the latest first.</summary>
sealed class ScoringScreen(JoinedContestData opened) : ContestScreenBase
{
    enum ContestPointsFilterType { ALL, POSITIVE, NEGATIVE }

    const float BoardHeight = 136, PlateHeight = 84;

    /// <summary>Whoever has scrolled further down reads on where they were when something new comes.</summary>
    const float ShiftToStopAutoScroll = 40;

    Label title = null!;
    NumberPlates total = null!;
    LongList<ScoredEvent> list = null!;
    Label nothing = null!;
    SceneObject mark = null!;
    JoinedContestInfo? contest;
    ContestPointsFilterType filter;
    int known = -1;

    protected override string ContestId => opened.ContestId;

    public static void Build(SceneObject screen, JoinedContestData opened)
    {
        if (FeatureStateSettings.GetFeatureState(FeatureStateSettings.FEATURE_KEY_CONTEST_SCORING) == FeatureState.On) screen.Add(new ScoringScreen(opened));
        else screen.AddNotice(MaterialIconKind.Calculator, I2Loc.Get("Common/Coming Soon"), "");
    }

    protected override void OnCreate()
    {
        Area = ContentArea.Make(Owner.AddPage(Space.One), token => ContestsService.Instance.GetJoinedContestInfo(opened.ContestId, token), Show, out var content);
        Area.RefreshInterval = RefreshInterval;
        Area.Empty = static () => (MaterialIconKind.TrophyOutline, I2Loc.Get("Contests/MSG_CONTEST_IS_NOT_JOINED"), "");
        content.Stacked(Axis.Vertical, Space.Half, new Margins(0, 0, 0, Space.One));
        var board = content.AddScoreBoard().Asks(height: BoardHeight);
        board.Stacked(Axis.Horizontal, Space.One, new Margins(Space.Two, 0)).Align = Point.Left;
        var words = board.AddColumn(0, name: "Words").Asks(0, flexibleWidth: 1);
        title = words.AddText("", weight: Kit.Bold).OneLine();
        title.SmallestFontSize = TypeSize.Small;
        words.AddHeadline("").OneLine().Localized("Contests/SCORE");
        total = board.AddPlates("", PlateHeight);
        var tools = content.AddRow(Space.One, name: "Tools").Asks(height: Space.Touch);
        tools.Get<StackGroup>()!.Align = Point.Left;
        AddWay(tools, "Contests/RULES", "scoring_info", static contest => GetContestEventsScoringScreen(contest.EventsScoringId));
        AddWay(tools, "Contests/SCHEDULE", "schedule", static contest => GetContestScheduleScreen(new ContestDetailsData(contest.Id, ContestDetailsScreenType.JOINED_CONTEST) { Contest = contest }));
        tools.New("Spring").Asks(0, flexibleWidth: 1);
        var choose = tools.AddIconButton(MaterialIconKind.TuneVariant, "", ChooseFilter).Localized("Contests/FILTER_POINTS");
        mark = choose.Owner.AddPanel("Mark", Theme.Of(tools).AccentLine, 10).At(Point.TopRight, 20, 20, -14, -14);
        mark.SetActive(false);
        var sheet = content.AddPaper(PaperCut.Sheet, 12).Asks(0, 0, 1, 1);
        list = sheet.New("Events").Fill(0, Space.Half, 0, Space.Half).AddLongList<ScoredEvent>(EventRow.Height, EventRow.Build, static (row, scored) => row.Get<EventRow>()!.Show(scored));
        list.Show([]);
        nothing = sheet.AddQuietText("", TypeSize.Body, Engine.Text.TextAlign.Centre);
        nothing.Owner.Fill(Space.Two);
    }

    void AddWay(SceneObject tools, string term, string what, Func<ContestInfo, LayoutTemplateData> screen) => tools.AddAction(term, () =>
    {
        if (contest is null) return;
        ContestEvents.Track($"contests.scoring.{what}_clicked", opened.ContestId);
        Navigator.Open(screen(contest.ContestDefinition));
    }).Owner.Asks(height: Space.Touch);

    void Show(JoinedContestInfo found)
    {
        var isFirst = contest is null;
        contest = found;
        title.Text = found.ContestDefinition.Title;
        var score = found.Score is { } points ? ContestTexts.Points(points) : "−";
        if (isFirst) total.Text = score;
        else total.Turn(score);
        ShowEvents(found);
        Watch(found, "Contests/MSG_VIEW_RESULTS_HERE");
    }

    void ShowEvents(JoinedContestInfo found)
    {
        var cards = found.CardsByPlayer;
        // what has come since the last look; not all of it when the screen has just been opened
        var news = known < 0 ? 0 : found.Events.Count - known;
        known = found.Events.Count;
        var shown = found.Events.Select((happened, place) => new ScoredEvent(happened, cards.GetValueOrDefault(happened.PlayerKey ?? ""), place < news))
            .Where(scored => filter switch
            {
                ContestPointsFilterType.POSITIVE => scored.Event.TotalPoints > 0,
                ContestPointsFilterType.NEGATIVE => scored.Event.TotalPoints < 0,
                _ => true,
            }).ToList();
        var view = list.Cells.View;
        var (isReading, more) = (view is not null && view.DistanceFromTop > ShiftToStopAutoScroll, shown.Count - list.Data.KnownCount);
        list.Data.SetCache(shown);
        if (isReading && more > 0) view!.DistanceFromTop += more * (EventRow.Height + Space.Half);
        nothing.Owner.SetActive(shown.Count == 0);
        nothing.Text = I2Loc.Get(found.ContestDefinition.State > ContestState.SCORING ? "Contests/NO_SCORING_EVENTS_HAPPENED" : "Contests/NO_SCORING_EVENTS_AVAILABLE");
    }

    void ChooseFilter() => PopupManager.Instance?.InstantiateButtonListPopup(Enum.GetValues<ContestPointsFilterType>().Select(static type => I2Loc.Get($"Contests/POINTS_{type}")), chosen =>
    {
        filter = (ContestPointsFilterType)chosen;
        mark.SetActive(filter != ContestPointsFilterType.ALL);
        list.Cells.ScrollTo(0);
        if (contest is not null) ShowEvents(contest);
    }, index: (int)filter);
}
