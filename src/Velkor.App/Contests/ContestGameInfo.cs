namespace Velkor.Contests;

public enum ContestGameState { UNKNOWN, PENDING, LIVE, FINISHED, CANCELLED }

/// <summary>A game of the players on the cards.</summary>
/// <param name="Time">When it begins, in UTC.</param>
/// <param name="HomeTeamKey">The external key of the club.</param>
/// <param name="Score">None before it has begun.</param>
public sealed record ContestGameInfo(
    string Id, ContestGameState State, DateTime Time, string HomeTeamName, string HomeTeamKey, string VisitingTeamName, string VisitingTeamKey, (int HomeTeam, int VisitingTeam)? Score)
{
    internal static ContestGameInfo Of(ContestGameDTO game, ContestGameStatDTO? scores)
    {
        var state = StateOf(scores?.Status ?? game.Status);
        return new(game.Id, state, game.StartTime, game.HomeName ?? "", game.HomeExternalTeamKey ?? "", game.AwayName ?? "", game.AwayExternalTeamKey ?? "",
            state is ContestGameState.LIVE or ContestGameState.FINISHED && scores is { HomeScore: { } home, AwayScore: { } away } ? (home, away) : null);
    }

    internal static bool HasBegun(ContestGameDTO game) => StateOf(game.Status) is ContestGameState.LIVE or ContestGameState.FINISHED;

    static ContestGameState StateOf(string? status) => status switch
    {
        "pending" => ContestGameState.PENDING,
        "in_progress" => ContestGameState.LIVE,
        "finished" => ContestGameState.FINISHED,
        "canceled" => ContestGameState.CANCELLED,
        _ => ContestGameState.UNKNOWN,
    };
}
