using Material.Icons;
using Velkor.UI;

namespace Velkor.Contests;

/// <summary>Which contest it is, and how somebody stands in it: points, place and swaps, which turn when they change. Before it begins, how long that takes.</summary>
sealed class LineupBoard : Component
{
    const float TitleHeight = 56, NumbersHeight = 132, PlateHeight = 58;

    Label title = null!;
    NumberPlates points = null!, place = null!, swaps = null!;
    SceneObject waiting = null!;
    MilestoneWay milestones = null!;
    TimerView timer = null!;

    public static LineupBoard Make(SceneObject parent, Action openSchedule)
    {
        var whole = parent.AddScoreBoard(NumbersHeight / 2);
        var made = whole.Add<LineupBoard>();
        whole.Stacked(Axis.Vertical, 0);
        made.title = whole.AddRow(0, new Margins(Space.Two, Space.One, Space.Two, 0), "Title").Asks(height: TitleHeight).AddText("", weight: Kit.Bold).OneLine();
        made.title.SmallestFontSize = TypeSize.Small;
        var board = whole.New("Numbers").Asks(height: NumbersHeight);
        board.Stacked(Axis.Horizontal, Space.OneAndHalf, new Margins(Space.Two, 0, Space.Half, Space.One)).Align = Point.Centre;
        made.waiting = AddPart(board, "Contests/STARTS_IN");
        made.timer = made.waiting.AddHeadline("").OneLine().Owner.Add<TimerView>();
        made.points = AddNumber(board, "Contests/SCORE");
        made.place = AddNumber(board, "Contests/PLACE");
        made.swaps = AddNumber(board, "Contests/SWAPS");
        board.New("Spring").Asks(0, 0, 1);
        board.AddIconButton(MaterialIconKind.CalendarClockOutline, "", openSchedule).Localized("Contests/SCHEDULE");
        made.milestones = MilestoneWay.Make(whole.AddRow(0, new Margins(Space.Two, 0, Space.Two, Space.One), "Way"));
        made.milestones.Owner.Asks(flexibleWidth: 1);
        return made;
    }

    /// <summary>Told which reward on the way the person takes.</summary>
    public Signal<ContestMilestoneInfo> MilestoneClaimed => milestones.Claimed;

    /// <summary>How high it is: lower where nothing is won on the way.</summary>
    public float Height => TitleHeight + NumbersHeight + (milestones.Owner.Parent!.ActiveSelf ? MilestoneWay.Height + Space.One : 0);

    public void Show(JoinedContestInfo contest)
    {
        title.Text = contest.ContestDefinition.Title;
        milestones.Owner.Parent!.SetActive(contest.ContestDefinition.ContestMilestones.Count > 0);
        if (milestones.Owner.Parent.ActiveSelf) milestones.Show(contest);
        var hasBegun = contest.Score is not null;
        waiting.SetActive(!hasBegun);
        foreach (var number in new[] { points, place }) number.Owner.Parent!.SetActive(hasBegun);
        if (!hasBegun) timer.StartTimer(contest.ContestDefinition.Time);
        points.Turn(ContestTexts.Points(contest.Score ?? 0));
        place.Turn((contest.Rank ?? 0).ToString(CultureUtility.Current));
        var limit = contest.ContestDefinition.CardSwapLimit;
        swaps.Owner.Parent!.SetActive(limit != 0);
        swaps.Turn(limit is null ? "∞" : Math.Max(0, limit.Value - contest.CardSwapCount).ToString(CultureUtility.Current));
    }

    static NumberPlates AddNumber(SceneObject board, string term) => AddPart(board, term).AddPlates("0", PlateHeight);

    static SceneObject AddPart(SceneObject board, string term)
    {
        var column = board.AddColumn(Space.Half, name: term);
        column.Get<StackGroup>()!.Align = Point.Left;
        column.AddText("", TypeSize.Small, weight: Kit.Bold).OneLine().Localized(term);
        return column;
    }
}
