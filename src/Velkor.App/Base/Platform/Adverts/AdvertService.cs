using Velkor.Redemption;
using Velkor.Services;

namespace Velkor.Adverts;

/// <summary>What a film of a place brings, and how many more can be seen today.</summary>
public sealed record AdvertPlacement(string Name, string RewardName, int RewardAmount, int Left);

sealed class AdvertService : Service<AdvertService>
{
    public async Task<List<AdvertPlacement>?> Find() => (await Post<Found>("adverts://films/find")).Data?.Placements;

    public Task<ServiceResult<BegunFilm>> Begin(string placement) => Post<BegunFilm>("adverts://films/begin", new { Placement = placement });

    /// <summary>The server pays when the film can have been seen.</summary>
    public async Task<ServiceResult<RedemptionResponseData>> Finish(string placement, string operationId) =>
        (await Post<Reward>("adverts://films/finish", new { Placement = placement, OperationId = operationId })).Select(static reward => reward.RedemptionResponse);

    public sealed record BegunFilm(int Seconds);
    sealed record Found(List<AdvertPlacement>? Placements);
    sealed record Reward(RedemptionResponseData? RedemptionResponse);
}
