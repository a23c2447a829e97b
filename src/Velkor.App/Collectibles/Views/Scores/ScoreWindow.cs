using Velkor.Contests;
using Velkor.UI;

namespace Velkor.Collectibles;

/// <summary>What a card was given points for in a game: the event that counted most, and all of them.</summary>
public sealed class ScoreWindow : Component
{
    /// <summary>Longer lists go on in a second column.</summary>
    const int Rows = 5;

    Label featuredScoreText = null!, scoreListText = null!, secondListText = null!;

    public static ScoreWindow Make(SceneObject parent)
    {
        var column = parent.AddColumn(Space.Half, name: "Scores");
        var made = new ScoreWindow { featuredScoreText = column.AddText("", weight: Kit.Bold).OneLine() };
        made.featuredScoreText.SmallestFontSize = TypeSize.Small;
        var lists = column.New("Lists");
        lists.Stacked(Axis.Horizontal, Space.One).Align = Point.TopLeft;
        (made.scoreListText, made.secondListText) = (AddList(lists), AddList(lists));
        return column.Add(made);
    }

    static Label AddList(SceneObject row)
    {
        var list = row.AddQuietText("");
        list.Owner.Asks(0, flexibleWidth: 1);
        return list;
    }

    public void Init(IReadOnlyList<Stat>? stats)
    {
        if (stats is not { Count: > 0 })
        {
            featuredScoreText.Text = I2Loc.Get("Cards/NO_SCORING_STATS");
            scoreListText.Text = secondListText.Text = "";
            return;
        }
        var top = stats.MaxBy(static stat => MathF.Abs(stat.EvaluatedScore))!;
        featuredScoreText.Text = $"{I2Loc.Get("Cards/TOP_SCORING_STAT")} {FormatScore(top)}";
        var rows = Math.Max(Rows, (stats.Count + 1) / 2);
        scoreListText.Text = string.Join('\n', stats.Take(rows).Select(FormatScore));
        secondListText.Text = string.Join('\n', stats.Skip(rows).Select(FormatScore));
        // a short list has the whole width
        secondListText.Owner.SetActive(stats.Count > rows);
    }

    /// <summary>"Home run x2 (+6)"</summary>
    public static string FormatScore(Stat stat)
    {
        var count = stat.Count > 1 ? $" x{stat.Count.ToString(CultureUtility.Current)}" : "";
        return $"{PlayerEventTypeNamings.GetEventTypeName(stat.EventKey)}{count} ({UIUtility.FormatSignedNumber(stat.EvaluatedScore)})";
    }
}
