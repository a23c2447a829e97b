using Velkor.Collectibles;
using Velkor.Services;
using Velkor.UI;

namespace Velkor.Contests;

public enum JoinedContestsInfoFilterType { ALL, IN_PROGRESS, COMPLETED }
public enum JoinedContestsInfoSortType { NEWEST, OLDEST }
public enum ContestStandingsInfoFilterType { ALL, FOLLOWING }

/// <summary>Somebody's place in a contest.</summary>
public sealed record UserStandingInfo(int? Rank, double? Score, string ProfileId, ProfileViewModel? Profile);

/// <param name="Page">The one that was answered, from 1.</param>
/// <param name="PlayerCount">On all pages together.</param>
public sealed record ContestStandingsInfo(int Page, int PlayerCount, IReadOnlyList<UserStandingInfo> Standings);

/// <summary>Contests at the backend. What it refuses is told by <see cref="ContestRefusals"/>.</summary>
public sealed class ContestsService : Service<ContestsService>
{
    public const int ERROR_CODE_CONTEST_NOT_SCORED = 13201;
    public const int ERROR_CODE_CONTEST_NOT_FINISHED = 13202;
    public const int ERROR_CODE_PROFILE_CANT_JOIN_CURRENCY = 13205;
    public const int ERROR_CODE_CONTEST_LINEUP_MAX_CHANGES_REACHED = 13207;
    public const int ERROR_CODE_UNREGISTERED_PROFILE_EXCEPTION = 13209;
    public const int ERROR_CODE_CONTEST_MAX_ENTRIES = 13210;
    public const int ERROR_CODE_CONTEST_CLAIMED = 13211;
    public const int ERROR_CODE_CONTEST_NOT_CLAIMABLE = 13212;
    public const int ERROR_CODE_PROFILE_CANT_JOIN_ALREADY_JOINED = 13213;
    public const int ERROR_CODE_CONTEST_ALREADY_FINISHED = 13214;
    public const int ERROR_CODE_INELIGIBLE_BOOST = 13215;
    public const int ERROR_CODE_OUT_OF_CARD_INSTANCE_LIMIT = 13216;
    public const int ERROR_CODE_MISSING_CARD = 13217;
    public const int ERROR_CODE_MILESTONE_ALREADY_CLAIMED = 14001;
    public const int ERROR_CODE_MILESTONE_NOT_ENOUGH_SCORE = 14002;

    const string Instances = "contests://contest_instances/", Boards = "leaderboards://leaderboard_entries/";

    static readonly string[] entering = ["enrolling", "in_progress"], running = ["enrolling", "in_progress", "scoring", "ranking", "final"];

    readonly HashSet<string> joined = [];
    readonly Dictionary<string, string> externalGameKeys = [];
    string? joinedBy;

    sealed record DefinitionsAnswer(List<ContestDefinitionDTO>? ContestDefinitions);
    sealed record InstancesAnswer(List<ContestInstanceDTO>? ContestInstances, int? TotalCount);
    sealed record GamesAnswer(List<ContestGameDTO>? Games);
    sealed record GameStatsAnswer(List<ContestGameStatDTO>? GameStats);
    sealed record BoardAnswer(ContestLeaderboardDTO? Leaderboard);

    /// <summary>The contests that the person can enter now.</summary>
    public async Task<ServiceResult<List<ContestInfo>>> GetUpcomingContestsInfo(CancellationToken token) =>
        (await FindDefinitions(new() { ["status"] = entering }, token)).Select(static found => found.FindAll(static contest => contest.IsEntering && !contest.IsFull));

    /// <summary>One contest, whether or not it can still be entered; success without data when there is none.</summary>
    public async Task<ServiceResult<ContestInfo>> GetContestInfo(string contestId, CancellationToken token) =>
        (await FindDefinitions(new() { ["id"] = contestId }, token)).Select(static found => found.FirstOrDefault());

    static async Task<ServiceResult<List<ContestInfo>>> FindDefinitions(Dictionary<string, object?> filters, CancellationToken token) =>
        (await Post<DefinitionsAnswer>("contests://contest_definitions/eligible", new { FilterFields = filters }, token))
            .Select(static found => found.ContestDefinitions?.ConvertAll(static contest => new ContestInfo(contest)) ?? []);

    /// <summary>Enters a contest and pays its fee.</summary>
    /// <param name="operationId">Names the press: see <see cref="NetworkUtility.Press"/>.</param>
    public async Task<ServiceResult> JoinContest(string contestId, string operationId)
    {
        var result = await Post<object>(Instances + "join", new { ContestDefinitionId = contestId, Lineup = new Dictionary<int, string>(), OperationId = operationId });
        if (result.IsSuccess) MarkContestAsJoined(contestId);
        return result;
    }

    /// <summary>Whether the person takes part. Who does is remembered; who doesn't may soon.</summary>
    public async Task<ServiceResult<bool>> IsContestJoined(string contestId, CancellationToken token)
    {
        if (joinedBy == ProfileManager.Existing.ProfileId && joined.Contains(contestId)) return ServiceResult.Success.With(true);
        var found = await FindInstances(Instances + "find", new() { ["contest_definition_id"] = contestId }, token);
        var isJoined = found.Data is { Count: > 0 };
        if (isJoined) MarkContestAsJoined(contestId);
        return found.With(isJoined);
    }

    void MarkContestAsJoined(string contestId)
    {
        if (joinedBy != ProfileManager.Existing.ProfileId) joined.Clear();
        joinedBy = ProfileManager.Existing.ProfileId;
        joined.Add(contestId);
    }

    /// <summary>A page of the person's contests: what can be fetched first, then what still runs.</summary>
    /// <param name="seasons">Only contests of these years; without any, all.</param>
    public async Task<ServiceResult<PageOf<JoinedContestInfo>>> GetJoinedContestsInfo(
        int page, int pageCount, JoinedContestsInfoFilterType filter, JoinedContestsInfoSortType sort, IReadOnlyCollection<int> seasons, CancellationToken token)
    {
        var definition = new Dictionary<string, object?> { ["status"] = running };
        if (seasons.Count > 0) definition["season"] = seasons;
        var filters = new Dictionary<string, object?> { ["contest_definition"] = definition };
        if (filter == JoinedContestsInfoFilterType.IN_PROGRESS)
        {
            List<Dictionary<string, object>> any = [new() { ["completed"] = false }, new() { ["completed"] = true, ["claimable"] = true }];
            if (ContestClaim.UnseenInstances is { Count: > 0 } unseen) any.Add(new() { ["id"] = unseen });
            filters["or"] = any;
        }
        if (filter == JoinedContestsInfoFilterType.COMPLETED) (filters["completed"], filters["claimable"]) = (true, false);
        var isOldest = sort == JoinedContestsInfoSortType.OLDEST;
        var found = await Post<InstancesAnswer>(Instances + "find_instances", new
        {
            Page = page,
            PageCount = pageCount,
            FilterFields = filters,
            Sorts = new Dictionary<string, object>[] { new() { ["claimable"] = false }, new() { ["is_final"] = true }, OfDefinition("contest_start"), OfDefinition("id") },
        }, token);
        // a prize whose answer was lost stays among those that wait
        return found.Select(static answer => new PageOf<JoinedContestInfo>(
            [.. (answer.ContestInstances ?? []).Select(static instance => new JoinedContestInfo(instance)).OrderBy(static contest => contest.RewardState != ContestRewardState.CLAIMABLE)], answer.TotalCount));

        Dictionary<string, object> OfDefinition(string field) => new() { ["contest_definition"] = new Dictionary<string, bool> { [field] = isOldest } };
    }

    /// <summary>The person's part in one contest, with all that has brought points; success without data when they take no part.</summary>
    public async Task<ServiceResult<JoinedContestInfo>> GetJoinedContestInfo(string contestId, CancellationToken token) =>
        (await FindInstances(Instances + "find_instances", new() { ["contest_definition_id"] = contestId }, token)).Select(static found => found.FirstOrDefault());

    static async Task<ServiceResult<List<JoinedContestInfo>>> FindInstances(string route, Dictionary<string, object?> filters, CancellationToken token) =>
        (await Post<InstancesAnswer>(route, new { FilterFields = filters }, token)).Select(static found => found.ContestInstances?.ConvertAll(static instance => new JoinedContestInfo(instance)) ?? []);

    /// <summary>Puts up a lineup in place of the one before.</summary>
    /// <param name="lineup">The card of each slot; empty slots have none.</param>
    public async Task<ServiceResult> AssignLineupSlots(string contestInstanceId, IReadOnlyDictionary<int, string?> lineup)
    {
        var placed = lineup.Where(static slot => !string.IsNullOrEmpty(slot.Value)).ToLookup(static slot => slot.Value!, static slot => slot.Key);
        var players = new Dictionary<string, LineupPlayerDTO>();
        if (placed.Count > 0)
        {
            var cards = await CollectibleManager.Existing.FetchCollectiblesById([.. placed.Select(static card => card.Key)], null, default);
            if (!cards.IsSuccess) return cards;
            foreach (var slots in placed)
            {
                // without it the slot would be emptied, though the person has put a card there
                if (cards.Data?.GetValueOrDefault(slots.Key) is not { Options.ExternalKey: { Length: > 0 } key } card) return MissingCard(slots.Key);
                if (!players.TryGetValue(key, out var player)) players[key] = player = new(card.FullName, card.DesignationId, []);
                player.DefinitionIds![slots.Key] = [.. slots];
            }
        }
        return await Post(Instances + "update_lineup", new { ContestInstanceId = contestInstanceId, Lineup = players });
    }

    static ServiceResult MissingCard(string id) => new(GeneralResponseCode.UNKNOWN_ERROR, $"The card {id} can't be found", new Error { QurelCode = ERROR_CODE_MISSING_CARD });

    /// <summary>Fetches the prize of a contest that is over.</summary>
    public Task<ServiceResult<ContestClaimAnswer>> ClaimReward(string contestInstanceId, string operationId) =>
        Post<ContestClaimAnswer>(Instances + "claim", new { Id = contestInstanceId, OperationId = operationId });

    public Task<ServiceResult<ContestClaimAnswer>> ClaimMilestoneReward(ContestMilestoneInfo milestone, string contestInstanceId, string operationId) =>
        Post<ContestClaimAnswer>("contests://contest_milestone_instances/claim", new { ContestInstanceId = contestInstanceId, ContestMilestoneId = milestone.Id, OperationId = operationId });

    /// <summary>How many prizes and milestones wait.</summary>
    public async Task<int?> GetClaimableContestsInfo(CancellationToken token) => (await Get<CountResponse>(Instances + "claimable_count", token)).Data?.Count;

    /// <summary>Games in the order in which they begin, with their scores as far as there are any.</summary>
    public async Task<ServiceResult<List<ContestGameInfo>>> GetContestGamesInfo(IReadOnlyCollection<string> gameIds, CancellationToken token)
    {
        if (gameIds.Count == 0) return ServiceResult.Success.With(new List<ContestGameInfo>());
        // whoever looks on again needn't wait for one after the other
        var early = gameIds.All(externalGameKeys.ContainsKey) ? FindScores([.. gameIds.Select(id => externalGameKeys[id])], token) : null;
        var games = await Post<GamesAnswer>("contests://games/find", new { FilterFields = new { Id = gameIds }, Sorts = new[] { new Dictionary<string, bool> { ["start_time"] = true, ["id"] = true } } }, token);
        var found = games.Data?.Games ?? [];
        foreach (var game in found) externalGameKeys[game.Id] = game.ExternalGameKey ?? "";
        var scores = await (early ?? FindScores([.. found.Where(ContestGameInfo.HasBegun).Select(static game => game.ExternalGameKey ?? "")], token));
        if (!games.IsSuccess) return games.With<List<ContestGameInfo>>(null);
        if (!scores.IsSuccess) return scores.With<List<ContestGameInfo>>(null);
        var known = (scores.Data?.GameStats ?? []).DistinctBy(static score => score.ExternalGameKey).ToDictionary(static score => score.ExternalGameKey ?? "");
        return games.With(found.ConvertAll(game => ContestGameInfo.Of(game, ContestGameInfo.HasBegun(game) ? known.GetValueOrDefault(game.ExternalGameKey ?? "") : null)));
    }

    static async Task<ServiceResult<GameStatsAnswer>> FindScores(List<string> keys, CancellationToken token)
    {
        keys.RemoveAll(static key => key == "");
        return keys.Count == 0 ? ServiceResult.Success.With(new GameStatsAnswer([])) : await Post<GameStatsAnswer>("statistics://game_stats/find", new { FilterFields = new { ExternalGameKey = keys } }, token);
    }

    /// <summary>A page of the standings.</summary>
    public Task<ServiceResult<ContestStandingsInfo>> GetContestStandingsInfo(ContestInfo contest, ContestStandingsInfoFilterType filter, int page, int pageCount, CancellationToken token) =>
        FindStandings("get", new { FilterFields = BoardOf(contest), Sorts = ByRank, Page = page, PageCount = pageCount, FilterType = filter == ContestStandingsInfoFilterType.FOLLOWING ? "following" : "all" }, token);

    /// <summary>The page on which somebody stands.</summary>
    public Task<ServiceResult<ContestStandingsInfo>> GetContestStandingsInfo(ContestInfo contest, string profileId, int pageCount, CancellationToken token) =>
        FindStandings("jump_to", new { FilterFields = BoardOf(contest), Sorts = ByRank, JumpToProfileId = profileId, PageCount = pageCount }, token);

    static IReadOnlyList<Dictionary<string, bool>> ByRank => [new() { ["rank_order"] = true }];

    static object BoardOf(ContestInfo contest) => new { Type = "contest", Subtype = $"{contest.SeasonType}_{contest.Season}", Source = contest.Id };

    static async Task<ServiceResult<ContestStandingsInfo>> FindStandings(string how, object request, CancellationToken token) => (await Post<BoardAnswer>(Boards + how, request, token))
        .Select(static answer => answer.Leaderboard is not { Page: > 0 } board ? null : new ContestStandingsInfo(board.Page, board.TotalCount,
            [.. (board.Entries ?? []).Select(static entry => new UserStandingInfo(entry.Rank, entry.Score, entry.ProfileId ?? "", entry.Profile is { } profile ? new(new ProfileModel(profile)) : null))]));
}
