using Velkor.Redemption;
using Velkor.Services;
using Velkor.Stores;

namespace Velkor.Seasons;

/// <summary>How far somebody is in a season.</summary>
/// <param name="LastRequiredValue">The experience at which the present level began.</param>
/// <param name="CurrentLevel">How many levels are done.</param>
/// <param name="BonusPurchased">Whether they have the pass.</param>
/// <param name="IsBonusActive">Whether all levels are done, and the last one can be reached over and over.</param>
public sealed record ProgressionData(string Id, int LastRequiredValue, int NextRequiredValue, int AccruedValue, int CurrentLevel, int MaxLevel, int ClaimableCount,
    int BonusCompletedCount, int BonusClaimedCount, bool BonusPurchased, bool IsCurrent, bool IsBonusActive, ProgressionRewardsData? NextRewards,
    ProgressionDefinitionData? ProgressionDefinition);

/// <summary>What a level has for everybody, and what besides for those with the pass.</summary>
public sealed record ProgressionRewardsData(RedeemableData? Redeemable, RedeemableData? BonusRedeemable);

public sealed record ProgressionDefinitionData(string Id, string? Title, string? Description, string? Image, string? Status, DateTime? EndAt, DateTime? ClaimBy, bool HasBonusLoop,
    CurrencyCostData? BonusPassCost, List<ProgressionLevelData>? LevelDefinitions, List<ProgressionLevelData>? BonusLevelDefinitions);

/// <param name="SortKey">Its place, from 0.</param>
/// <param name="LevelRequirement">The experience that it takes, counted from the beginning of the season.</param>
public sealed record ProgressionLevelData(string Id, int SortKey, int LevelRequirement, RedeemableData? Redeemable, RedeemableData? BonusRedeemable, ClaimStateData? ClaimState,
    ProgressionLevelTexts? Data);
public sealed record ProgressionLevelTexts(ProgressionRewardText? Redeemable, ProgressionRewardText? BonusRedeemable);
public sealed record ProgressionRewardText(string? Description);
public sealed record ClaimStateData(string? Redeemable, string? BonusRedeemable);

/// <param name="LeftBefore">How many rewards of the season before can still be fetched.</param>
public sealed record ProgressionSummary(ProgressionModel? Season, int LeftBefore);
public sealed record ClaimProgressionData(RedemptionResponseData? RedemptionResponse);

/// <summary>Seasons at the backend.</summary>
public sealed class ProgressionService : Service<ProgressionService>
{
    const string Instances = "progressions://progression_instances/";

    sealed record One(ProgressionData? ProgressionInstance, int EndedClaimableCount);
    sealed record Several(List<ProgressionData>? ProgressionInstances);

    /// <summary>The running season, without its levels.</summary>
    public async Task<ServiceResult<ProgressionSummary>> GetSummary(CancellationToken token) =>
        (await Get<One>(Instances + "my_summary", token)).Select(static found => (ProgressionSummary?)new ProgressionSummary(Read(found), found.EndedClaimableCount));

    /// <summary>The running season of somebody else, without its levels.</summary>
    public async Task<ServiceResult<ProgressionModel>> GetOf(string profileId, CancellationToken token) =>
        (await Post<One>(Instances + "get_profile", new { ProfileId = profileId, TrackedValue = "xp" }, token)).Select(Read);

    /// <summary>All seasons in which the person has something to do or to fetch, with their levels.</summary>
    public async Task<ServiceResult<List<ProgressionModel>>> GetAll(CancellationToken token) =>
        (await Get<Several>(Instances + "my_progression", token)).Select(static found => found.ProgressionInstances?.ConvertAll(static one => new ProgressionModel(one)) ?? []);

    public Task<ServiceResult<ClaimProgressionData>> Claim(ProgressionModel season, ProgressionLevelModel level, string operationId) => level.IsBonusLevel
        ? Post<ClaimProgressionData>(Instances + "claim_bonus_reward", new { ProgressionInstanceId = season.ProgressionInstanceId, OperationId = operationId })
        : Post<ClaimProgressionData>(Instances + "claim", new { ProgressionInstanceId = season.ProgressionInstanceId, LevelDefinitionId = level.LevelId, OperationId = operationId });

    public Task<ServiceResult<PurchaseResponse>> BuyPass(ProgressionModel season, string operationId) =>
        Post<PurchaseResponse>(Instances + "purchase", new { ProgressionDefinitionId = season.ProgressionDefinitionId, OperationId = operationId });

    static ProgressionModel? Read(One found) => found.ProgressionInstance is { } season ? new ProgressionModel(season) : null;
}
