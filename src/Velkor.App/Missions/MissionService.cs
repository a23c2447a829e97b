using Velkor.Redemption;
using Velkor.Services;

namespace Velkor.Missions;

/// <param name="TimeLeft">How many seconds are left of each period, by its name.</param>
public sealed record QuestsData(List<QuestInstanceData>? QuestInstances, Dictionary<string, int>? TimeLeft);
/// <param name="ClaimableUntil">Told once the time of a finished one is over.</param>
public sealed record QuestInstanceData(
    string Id, string? QuestDefinitionId, string? Status, DateTime? CompletedAt, DateTime? ClaimableUntil, List<QuestTaskData>? TaskInstances, QuestDefinitionData? QuestDefinition);
public sealed record QuestTaskData(int CompletedCount, QuestTaskDefinitionData? TaskDefinition);

/// <param name="TrackedIds">What counts, where that is not everything of its kind.</param>
public sealed record QuestTaskDefinitionData(int RequiredCount, string? TrackedType, List<string>? TrackedIds);

public sealed record QuestDefinitionData(string? Title, string? ShortDescription, string? LongDescription, string? Periodicity, bool IsFtue, string? DeepLink, DateTime? CompletionDeadline,
    RedeemableData? Redeemable);
public sealed record ClaimMissionData(RedemptionResponseData? RedemptionResponse);

/// <summary>Missions at the backend.</summary>
public sealed class MissionService : Service<MissionService>
{
    const string Instances = "quests://quest_instances/";

    public async Task<ServiceResult<MissionList>> Find(CancellationToken token) =>
        (await Post<QuestsData>(Instances + "quests_for_profile", token: token)).Select(static found => (MissionList?)new MissionList(found));

    public Task<ServiceResult<ClaimMissionData>> Claim(Mission mission, string operationId) =>
        Post<ClaimMissionData>(Instances + "claim", new { QuestInstanceId = mission.InstanceId, OperationId = operationId });

    public async Task<int?> CountClaimable(CancellationToken token) => (await Post<CountResponse>(Instances + "claimable_count", token: token)).Data?.Count;
}
