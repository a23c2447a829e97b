using Material.Icons;
using Velkor.Engine.Text;
using Velkor.UI;

namespace Velkor.Core.PropertyField;

using Collectibles;

/// <summary>The last games of a card's player: their points as bars, and one of them with all that it was made of.</summary>
public sealed class GameScorePanelPropertyField : PropertyField
{
    const string MISSING_DATA_TEXT = "-";

    bool isMade;
    Label title = null!, time = null!, status = null!, points = null!;
    (Label Name, Label Score) home, away;
    DynamicGraph graph = null!;
    ScoreWindow window = null!;
    Button next = null!, previous = null!;
    IReadOnlyList<GameModel> games = [];
    int selected;

    public override Task<(bool Success, string? Error)> SetValue(object? value)
    {
        games = value as IReadOnlyList<GameModel> ?? [];
        if (games.Count == 0) return Done;
        // most cards take part in no games
        if (!isMade) Make();
        graph.Generate([.. games.Select(static game => game.CalculatedPoints)]);
        title.Text = I2Loc.GetPlural("Cards/LAST_GAMES_PLAYED", games.Count);
        SelectGame(0);
        return Done;
    }

    void Make()
    {
        isMade = true;
        var info = Owner.AddColumn(Space.Half, new Margins(Space.Two, Space.OneAndHalf), "Info").Fill();
        title = info.AddTitle("");
        graph = DynamicGraph.Make(info, 160);
        graph.OnBarClick.Add(SelectGame);

        var row = info.AddRow();
        // as their bars stand: the latest game is on the left
        next = row.AddIconButton(MaterialIconKind.ChevronLeft, "", () => SelectGame(selected - 1)).Localized("Cards/LATER_GAME").TakingEveryPress();
        var words = row.AddColumn(0).Asks(0, flexibleWidth: 1);
        time = words.AddQuietText("", align: TextAlign.Centre).OneLine();
        (home, away) = (AddTeam(words), AddTeam(words));
        status = words.AddQuietText("", align: TextAlign.Centre).OneLine();
        previous = row.AddIconButton(MaterialIconKind.ChevronRight, "", () => SelectGame(selected + 1)).Localized("Cards/EARLIER_GAME").TakingEveryPress();

        points = info.AddTitle("", TypeSize.Headline, TextAlign.Centre);
        window = ScoreWindow.Make(info);
    }

    static (Label Name, Label Score) AddTeam(SceneObject words)
    {
        var row = words.AddRow(Space.Half);
        var name = row.AddText("", weight: Kit.Bold).OneLine();
        name.Owner.Asks(0, flexibleWidth: 1);
        return (name, row.AddText("", align: TextAlign.Right, weight: Kit.Bold));
    }

    /// <param name="index">0 is the latest.</param>
    void SelectGame(int index)
    {
        if (games.Count == 0) return;
        selected = index < 0 || index >= games.Count ? 0 : index;
        var game = games[selected];
        graph.SelectBar(selected);
        window.Init([.. (game.GetDefaultEvaluatedStats()?.Stats ?? []).Where(static stat => MathF.Abs(stat.BaseScore) > 1e-6f)]);
        time.Text = game.GameTime == DateTime.MinValue ? MISSING_DATA_TEXT : UIUtility.FormatToDateAndTime(game.GameTime);
        status.Text = StatusKey(game.Status) is { } key ? I2Loc.Get(key) : MISSING_DATA_TEXT;
        var isWhole = MathF.Abs(game.CalculatedPoints - MathF.Round(game.CalculatedPoints)) < 1e-4f;
        points.Text = UIUtility.RoundAndFormatSignedNumber(game.CalculatedPoints, isWhole ? 0 : 1);
        (home.Name.Text, home.Score.Text) = (game.HomeTeamName ?? "", $"{game.HomeTeamScore}");
        (away.Name.Text, away.Score.Text) = (game.AwayTeamName ?? "", $"{game.AwayTeamScore}");
        (next.Interactable, previous.Interactable) = (selected > 0, selected < games.Count - 1);
    }

    static string? StatusKey(string? status) => status switch
    {
        "in_progress" or "in progress" => "Contests/IN_PROGRESS",
        "finished" or "completed" or "final" => "Contests/FINAL",
        "pending" => "Contests/UPCOMING",
        _ => null,
    };
}
