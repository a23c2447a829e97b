using Velkor.Services;

namespace Velkor.Contests;

public sealed record ContestHeatIndexDTO(List<ContestHeatIndexTierDTO>? ContestHeatIndexTiers);

/// <param name="HeatMultiplier">By how much points of cards are multiplied.</param>
/// <param name="Color">0xRRGGBB.</param>
public sealed record ContestHeatIndexTierDTO(string Id, string? DisplayName, float HeatMultiplier, int Color);

public sealed record ContestHeatIndexLeaderboardDTO(HeatIndexPageDTO? Leaderboard);
public sealed record HeatIndexPageDTO(List<HeatIndexEntryDTO>? Entries, int TotalCount);
public sealed record HeatIndexEntryDTO(float Score, int Rank, HeatIndexEntryMetaDTO? Meta);
public sealed record HeatIndexEntryMetaDTO(ContestPlayerDTO? ContestPlayer, string? HeatIndexTier);

/// <param name="TeamId">The external key of the affiliation.</param>
public sealed record ContestPlayerDTO(string? FullName, string? PrimaryPosition, string? TeamId);

/// <summary>Who of the players on the cards is in form, at the backend.</summary>
public sealed class HeatIndexService : Service<HeatIndexService>
{
    const string FIND_HEAT_INDEX_TIERS_ENDPOINT = "contests://contest_heat_index_tiers/find_active";
    const string FIND_HEAT_INDEX_LEADERBOARDS_ENDPOINT = "leaderboards://leaderboard_entries/get";

    public Task<ServiceResult<ContestHeatIndexDTO>> GetHeatIndexTiersAsync(CancellationToken token) =>
        Post<ContestHeatIndexDTO>(FIND_HEAT_INDEX_TIERS_ENDPOINT, new PagedRequest(), token);

    public Task<ServiceResult<ContestHeatIndexLeaderboardDTO>> GetHeatIndexLeaderboardsAsync(HeatIndexLeaderboardInstanceRequest request, CancellationToken token) =>
        Post<ContestHeatIndexLeaderboardDTO>(FIND_HEAT_INDEX_LEADERBOARDS_ENDPOINT, request, token);
}

public sealed class HeatIndexLeaderboardInstanceRequest : PagedRequest
{
    /// <param name="tiers">Only these; without any, all.</param>
    public HeatIndexLeaderboardInstanceRequest(string type, string subtype, string source, IReadOnlyCollection<string>? tiers)
    {
        AddAppFilter();
        AddFilter("type", type);
        AddFilter("subtype", subtype);
        AddFilter("source", source);
        if (tiers is not null) AddFilter("heat_index_tier", tiers);
    }
}
