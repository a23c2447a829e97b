using Velkor.Redemption;
using Velkor.Services;

namespace Velkor.Gifts;

public sealed record TimedClaimablesData(List<TimedClaimableData>? TimedClaimables, Dictionary<string, TimedClaimData>? TimedClaimsDict);
public sealed record TimedClaimResponse(RedemptionResponseData? RedemptionResponse);

/// <summary>The rewards that come back, at the backend.</summary>
public sealed class TimedClaimableService : Service<TimedClaimableService>
{
    const string Route = "minigames://timed_claimables/";

    public async Task<ServiceResult<List<TimedClaimable>>> Find(CancellationToken token = default) =>
        (await Post<TimedClaimablesData>(Route + "find_available", new { ProfileManager.Existing.ProfileId }, token)).Select(static found =>
            found.TimedClaimables?.ConvertAll(one => new TimedClaimable(one, found.TimedClaimsDict?.GetValueOrDefault(one.Id))).FindAll(static one => one.IsVisible) ?? []);

    public Task<ServiceResult<TimedClaimResponse>> Claim(string id, string operationId) =>
        Post<TimedClaimResponse>(Route + "claim", new { ProfileManager.Existing.ProfileId, TimedClaimableId = id, OperationId = operationId });
}
