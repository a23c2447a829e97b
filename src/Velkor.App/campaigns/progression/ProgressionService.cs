using Velkor.Redemption;
using Velkor.Services;

namespace Velkor.Seasons;

/// <summary>How far the person is in a season.</summary>
/// <param name="LastRequiredValue">The experience at which the present level was reached.</param>
public sealed record ProgressionData(string Id, int LastRequiredValue, int NextRequiredValue, int AccruedValue, int CurrentLevel, ProgressionDefinitionData? ProgressionDefinition);
public sealed record ProgressionDefinitionData(string? Title, List<ProgressionLevelData>? LevelDefinitions);

/// <param name="SortKey">Its place, from 0.</param>
public sealed record ProgressionLevelData(string Id, int SortKey, RedeemableData? Redeemable, ClaimStateData? ClaimState);
public sealed record ClaimStateData(string? Redeemable, string? BonusRedeemable);
public sealed record ClaimProgressionData(RedemptionResponseData? RedemptionResponse);

/// <summary>Seasons at the backend.</summary>
public sealed class ProgressionService : Service<ProgressionService>
{
    const string Instances = "progressions://progression_instances/";

    sealed record Summary(ProgressionData? ProgressionInstance);

    public async Task<ServiceResult<ProgressionData>> GetSummary(CancellationToken token) =>
        (await Get<Summary>(Instances + "my_summary", token)).Select(static found => found.ProgressionInstance);

    public Task<ServiceResult<ClaimProgressionData>> Claim(string progression, string level, string operationId) =>
        Post<ClaimProgressionData>(Instances + "claim", new { ProgressionInstanceId = progression, LevelDefinitionId = level, OperationId = operationId });
}
