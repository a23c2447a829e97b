using Velkor.Profile;
using Velkor.Redemption;

namespace Velkor.Contests;

/// <summary>A contest as the backend sends it.</summary>
public sealed record ContestDefinitionDTO
{
    public string Id { get; init; } = "";
    public string? DisplayName { get; init; }
    public string? Description { get; init; }
    public string? Status { get; init; }
    public string? SeasonType { get; init; }
    public int Season { get; init; }
    public int? MaxSwapCount { get; init; }
    public int NumParticipants { get; init; }
    public int? MaxParticipants { get; init; }
    public DateTime? ContestStart { get; init; }
    public DateTime? GamesStart { get; init; }
    public DateTime? ContestEnd { get; init; }
    public RedeemableData? TopPrize { get; init; }
    public List<ContestPrizeDTO>? PrizeBuckets { get; init; }
    public ContestCostDTO? EntryCost { get; init; }
    public List<string>? GameIds { get; init; }
    public List<ContestSlotDTO>? ContestEntrySlots { get; init; }
    public int? CardInstanceLimit { get; init; }
    public float? MaxBoost { get; init; }
    public bool EnableFeed { get; init; }
    public string? ScoringRubricId { get; init; }
    public bool MilestoneEnabled { get; init; }
    public List<ContestMilestoneDTO>? ContestMilestones { get; init; }
}

/// <summary>What all places from one to another win.</summary>
public sealed record ContestPrizeDTO(int LowPlace, int HighPlace, RedeemableData? Redeemable);

public sealed record ContestCostDTO(bool Free, int Gems, int Coins);

/// <param name="MaxFactor">By how much the points of a card are multiplied at most; none where all of it counts.</param>
public sealed record ContestSlotDTO(int Number, ContestSlotFilterDTO? Filters, float? MaxFactor);

/// <summary>Which cards fit a slot. A list that is absent or empty restricts nothing.</summary>
public sealed record ContestSlotFilterDTO
{
    public List<string>? Positions { get; init; }
    public List<string>? Sets { get; init; }
    public List<string>? Parallels { get; init; }
    public List<string>? Affiliations { get; init; }
    public List<string>? Tags { get; init; }
    public List<int>? Years { get; init; }
}

/// <param name="SortKey">Its place among the others, from 1.</param>
public sealed record ContestMilestoneDTO(string Id, string? Name, int SortKey, int ScoreThreshold, RedeemableData? Redeemable);

/// <summary>Somebody's part in a contest as the backend sends it.</summary>
public sealed record ContestInstanceDTO
{
    public string Id { get; init; } = "";
    public string ContestDefinitionId { get; init; } = "";
    public ContestDefinitionDTO? ContestDefinition { get; init; }
    public int Place { get; init; }
    public double? Total { get; init; }
    public bool Claimed { get; init; }
    public bool Claimable { get; init; }
    public bool IsFinal { get; init; }
    public bool Initialized { get; init; }
    public int SwapCount { get; init; }
    public RedeemableData? Redeemable { get; init; }
    public LineupDTO? CurrentLineup { get; init; }
    public ContestMilestonesDTO? ContestMilestoneInstance { get; init; }
    public List<ContestEventDTO>? ContestInstanceScores { get; init; }
}

/// <param name="Lineup">By the person on the cards.</param>
public sealed record LineupDTO(Dictionary<string, LineupPlayerDTO>? Lineup);

/// <param name="DefinitionIds">The slots of each card.</param>
public sealed record LineupPlayerDTO(string? Name, string? Position, Dictionary<string, List<int>>? DefinitionIds);

/// <param name="ClaimHistory">What has been fetched, by the milestones' ids.</param>
public sealed record ContestMilestonesDTO(int AccruedValue, int ClaimableCount, Dictionary<string, ContestClaimDTO>? ClaimHistory);

public sealed record ContestClaimDTO(RedeemableData? Redeemable);

/// <summary>Something that has brought or cost points.</summary>
/// <param name="BasePoints">What it is worth by the rules.</param>
/// <param name="TotalPoints">What the card has made of it.</param>
/// <param name="PlayerKey">The person on the cards, by <see cref="Collectibles.OptionsDTO.ExternalKey"/>.</param>
/// <param name="PlayerType">Such as "batter".</param>
/// <param name="Type">Such as "home_run".</param>
public sealed record ContestEventDTO(DateTime EventTime, double BasePoints, double TotalPoints, string? PlayerName, string? PlayerKey, string? PlayerType, string? Type);

public sealed record ContestGameDTO
{
    public string Id { get; init; } = "";
    public DateTime StartTime { get; init; }
    public string? Status { get; init; }
    public string? AwayName { get; init; }
    public string? AwayExternalTeamKey { get; init; }
    public string? HomeName { get; init; }
    public string? HomeExternalTeamKey { get; init; }
    public string? ExternalGameKey { get; init; }
}

public sealed record ContestGameStatDTO(string? ExternalGameKey, int? HomeScore, int? AwayScore, string? Status);

public sealed record ContestStandingDTO(int? Rank, double? Score, string? ProfileId, ProfileData? Profile);

public sealed record ContestLeaderboardDTO(List<ContestStandingDTO>? Entries, int Page, int TotalCount);

/// <summary>What was won. Nothing was granted when it is only the end of a contest.</summary>
public sealed record ContestClaimAnswer(RedemptionResponseData? RedemptionResponse);
