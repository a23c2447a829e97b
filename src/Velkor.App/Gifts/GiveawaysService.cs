using Velkor.Redemption;
using Velkor.Services;

namespace Velkor.Gifts;

public sealed record BonusInstancesData(List<BonusInstanceData>? BonusInstances);
public sealed record BonusInstanceData(string Id, BonusDefinitionData? BonusDefinition)
{
    public bool IsSignupBonus => BonusDefinition?.Type == "login";
}
public sealed record BonusDefinitionData(string? Type, RedeemableData? Redeemable);
public sealed record ClaimBonusData(RedemptionResponseData? RedemptionResponse);

/// <summary>What the backend gives to single people, such as those who have signed up.</summary>
public sealed class GiveawaysService : Service<GiveawaysService>
{
    public async Task<ServiceResult<List<BonusInstanceData>>> Find() =>
        (await Post<BonusInstancesData>("giveaways://giveaways/find_all")).Select(static found => found.BonusInstances ?? []);

    public Task<ServiceResult<ClaimBonusData>> Claim(string id, string operationId) =>
        Post<ClaimBonusData>("giveaways://bonus_instances/claim", new { BonusInstanceId = id, OperationId = operationId });
}
