using Velkor.Redemption;
using Velkor.Services;

namespace Velkor.Awards;

/// <summary>The awards of sets at the backend.</summary>
public sealed class AwardsService : Service<AwardsService>
{
    const string Instances = "collections://set_award_instance/";

    sealed class ClaimableAwardRequest : PagedRequest
    {
        public ClaimableAwardRequest(string profileId)
        {
            AddFilter("profile_id", profileId);
            AddFilter("instance_status", AwardModel.GRANTED_STATUS);
            AddSort("earned_at", true);
        }
    }

    /// <summary>Asks for the awards that somebody has begun to earn.</summary>
    public sealed class AwardProgressRequest : PagedRequest
    {
        public AwardProgressRequest(string? searchTerm)
        {
            if (!string.IsNullOrWhiteSpace(searchTerm)) AddSearchTerm("title", searchTerm);
        }
    }

    public sealed record ClaimAwardResponseData(SetAwardInstance? SetAwardInstance, RedemptionResponseData? RedemptionResult);

    sealed record GrantedAwardResponseData(List<GrantedAwardData>? GrantedSetAwards);

    sealed record ClaimableAwardResponseData(List<SetAwardInstance>? SetAwardInstances);

    sealed record AwardProgressResponseData(List<AwardProgressData>? AwardsInProgress);

    public Task<ServiceResult<ClaimAwardResponseData>> ClaimAward(string awardId, string operationId) =>
        Post<ClaimAwardResponseData>(Instances + "claim", new { SetAwardInstanceId = awardId, OperationId = operationId });

    public async Task<List<GrantedAwardData>?> GetGrantedAwards() =>
        (await Post<GrantedAwardResponseData>(Instances + "granted_awards", new Request())).Data?.GrantedSetAwards;

    /// <summary>Those that wait, the oldest first.</summary>
    public async Task<List<SetAwardInstance>?> GetClaimableAwards(string profileId, int maxCount, CancellationToken token = default)
    {
        var request = new ClaimableAwardRequest(profileId);
        if (maxCount > 0) request.PageCount = maxCount;
        return (await Post<ClaimableAwardResponseData>(Instances + "find", request, token)).Data?.SetAwardInstances;
    }

    public async Task<ServiceResult<List<AwardProgressData>>> GetAwardsProgress(AwardProgressRequest request, CancellationToken token = default) =>
        (await Post<AwardProgressResponseData>("collections://set_award/progress", request, token)).Select(static found => found.AwardsInProgress ?? []);

    public async Task<int?> GetNumClaimableAwardsCountOnly(CancellationToken token = default) => (await Get<CountResponse>(Instances + "claimable_count", token)).Data?.Count;
}
