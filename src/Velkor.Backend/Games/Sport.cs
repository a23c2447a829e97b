namespace Velkor.Backend.Games;

/// <summary>Something that happens in a game.</summary>
/// <param name="Points">What it is worth to a card of whoever does it.</param>
/// <param name="Often">How often it happens to somebody in a game, on average.</param>
internal sealed record Play(string Key, double Points, double Often);

/// <summary>What is played in an edition, and what it is worth. Editions that play nothing have no contests either.</summary>
/// <param name="Plays">By the part of the game that positions belong to.</param>
/// <param name="Goal">The play that counts for the club.</param>
internal sealed record Sport(string Edition, IReadOnlyDictionary<string, Play[]> Plays, string Goal)
{
    static readonly Sport ball = new(
        "pellan",
        new Dictionary<string, Play[]>
        {
            ["pitcher"] =
            [
                new("inning", 1.5, 4), new("strikeout", 1, 3.5), new("walk", -1, 1.2), new("hit_allowed", -0.5, 3), new("save", 5, 0.12),
            ],
            ["reliever"] = [new("inning", 3, 0), new("strikeout", 2, 0), new("walk", -1, 0), new("hit_allowed", -1, 0), new("save", 5, 0)],
            ["batter"] =
            [
                new("single", 3, 0.75), new("double", 5, 0.25), new("triple", 8, 0.03), new("home_run", 10, 0.17), new("run", 2, 0.38),
                new("run_batted_in", 2, 0.5), new("walk", 2, 0.4), new("stolen_base", 4, 0.12), new("strikeout", -0.5, 1),
            ],
        },
        "run");

    static readonly Dictionary<string, Play[]> night = new()
    {
        ["night"] = [new("flight", 1.5, 2), new("glow", 3, 0.9), new("song", 4, 0.5), new("duel", 6, 0.25), new("eclipse", 12, 0.04), new("moult", -1, 0.6)],
    };

    public static readonly Dictionary<string, (string Play, double Chance)[]> Chances = new()
    {
        ["plate"] = [("strikeout", 0.22), ("walk", 0.085), ("single", 0.145), ("double", 0.048), ("triple", 0.005), ("home_run", 0.03)],
        ["dark"] = [("moult", 0.12), ("flight", 0.62)],
        ["lamp"] = [("glow", 0.28), ("song", 0.16), ("duel", 0.12), ("eclipse", 0.015)],
    };

    static readonly Sport[] all = [ball, new("frostel", night, "glow"), new("mivoro", night, "glow")];

    public string Id => $"rubric-{Edition}";

    public static Sport? Of(string edition) => Array.Find(all, sport => sport.Edition == edition);
}
