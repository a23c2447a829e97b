using Material.Icons;
using Velkor.UI;

namespace Velkor.Contests;

/// <summary>How somebody stands in a contest: points, place and swaps, which turn when they change.</summary>
sealed class LineupBoard : Component
{
    public const float Height = 172;

    const float PlateHeight = 62;

    NumberPlates points = null!, place = null!, swaps = null!;

    public static LineupBoard Make(SceneObject parent, Action openSchedule)
    {
        var board = parent.AddScoreBoard(Height / 2);
        var made = board.Add<LineupBoard>();
        board.Stacked(Axis.Horizontal, Space.One, new Margins(Space.Two, Space.One)).Align = Point.Centre;
        made.points = AddNumber(board, "Contests/SCORE", 1.6f);
        made.place = AddNumber(board, "Contests/PLACE", 1);
        made.swaps = AddNumber(board, "Contests/SWAPS", 1);
        board.AddIconButton(MaterialIconKind.CalendarClockOutline, "", openSchedule).Localized("Contests/SCHEDULE");
        return made;
    }

    public void Show(JoinedContestInfo contest)
    {
        points.Turn(contest.Score is { } score ? ContestTexts.Points(score) : "–");
        place.Turn(contest.Rank is { } rank ? rank.ToString(CultureUtility.Current) : "–");
        var limit = contest.ContestDefinition.CardSwapLimit;
        swaps.Turn(limit is null ? "∞" : Math.Max(0, limit.Value - contest.CardSwapCount).ToString(CultureUtility.Current));
    }

    static NumberPlates AddNumber(SceneObject board, string term, float room)
    {
        var column = board.AddColumn(Space.Half, name: term).Asks(0, flexibleWidth: room);
        column.Get<StackGroup>()!.Align = Point.Left;
        column.AddText("", TypeSize.Small, weight: Kit.Bold).OneLine().Localized(term);
        return column.AddPlates("–", PlateHeight);
    }
}
