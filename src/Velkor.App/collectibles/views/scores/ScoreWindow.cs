using Velkor.UI;

namespace Velkor.Collectibles;

/// <summary>What a card was given points for in a game: the event that counted most, and all of them.</summary>
public sealed class ScoreWindow : Component
{
    Label featuredScoreText = null!, scoreListText = null!;

    public static ScoreWindow Make(SceneObject parent)
    {
        var column = parent.AddColumn(Space.Half, name: "Scores");
        return column.Add(new ScoreWindow { featuredScoreText = column.AddText("", weight: Kit.Bold).OneLine(), scoreListText = column.AddQuietText("") });
    }

    public void Init(IReadOnlyList<Stat>? stats)
    {
        if (stats is not { Count: > 0 })
        {
            featuredScoreText.Text = I2Loc.Get("Cards/NO_SCORING_STATS");
            scoreListText.Text = "";
            return;
        }
        var top = stats.MaxBy(static stat => MathF.Abs(stat.EvaluatedScore))!;
        featuredScoreText.Text = $"{I2Loc.Get("Cards/TOP_SCORING_STAT")} {FormatScore(top)}";
        scoreListText.Text = string.Join('\n', stats.Select(FormatScore));
    }

    /// <summary>"Home run x2 (+6)"</summary>
    public static string FormatScore(Stat stat)
    {
        var name = stat.EventKey.Replace('_', ' ');
        var count = stat.Count > 1 ? $" x{stat.Count.ToString(CultureUtility.Current)}" : "";
        return $"{char.ToUpper(name.FirstOrDefault(), CultureUtility.Current)}{(name.Length > 1 ? name[1..] : "")}{count} ({UIUtility.FormatSignedNumber(stat.EvaluatedScore)})";
    }
}
