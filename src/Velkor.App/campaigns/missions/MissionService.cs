using Velkor.Redemption;
using Velkor.Services;

namespace Velkor.Missions;

public sealed record QuestsData(List<QuestInstanceData>? QuestInstances);
public sealed record QuestInstanceData(string Id, string? Status, List<QuestTaskData>? TaskInstances, QuestDefinitionData? QuestDefinition);
public sealed record QuestTaskData(int CompletedCount, QuestTaskDefinitionData? TaskDefinition);
public sealed record QuestTaskDefinitionData(int RequiredCount, string? TrackedType, List<string>? TrackedIds);
public sealed record QuestDefinitionData(string? Title, string? Periodicity, bool IsFtue, string? DeepLink, RedeemableData? Redeemable);
public sealed record ClaimMissionData(RedemptionResponseData? RedemptionResponse);

/// <summary>Missions at the backend.</summary>
public sealed class MissionService : Service<MissionService>
{
    const string Instances = "quests://quest_instances/";

    public async Task<ServiceResult<List<Mission>>> Find(CancellationToken token) =>
        (await Post<QuestsData>(Instances + "quests_for_profile", token: token)).Select(static found => found.QuestInstances?.ConvertAll(static quest => new Mission(quest)));

    public Task<ServiceResult<ClaimMissionData>> Claim(Mission mission, string operationId) =>
        Post<ClaimMissionData>(Instances + "claim", new { QuestInstanceId = mission.InstanceId, OperationId = operationId });

    public async Task<int?> CountClaimable(CancellationToken token) => (await Post<CountResponse>(Instances + "claimable_count", token: token)).Data?.Count;
}
