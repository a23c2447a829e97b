using Velkor.Redemption;
using Velkor.Services;
using Velkor.Stores;

namespace Velkor.Campaigns;

/// <summary>Campaigns at the backend.</summary>
public sealed class CampaignService : Service<CampaignService>
{
    const string Campaigns = "campaigns://campaigns/", Journeys = "campaigns://journeys/";

    public async Task<ServiceResult<List<CampaignData>>> FindCampaignHub(CancellationToken token) => (await Get<Hub>(Campaigns + "my_hub", token)).Select(static found => found.MyHub);

    /// <summary>The journeys on which the person is.</summary>
    public async Task<ServiceResult<List<JourneyData>>> FindPCM(CancellationToken token) =>
        (await Get<Mine>(Campaigns + "my_campaigns", token)).Select(static found => found.MyCampaigns?.JoinedJourney);

    /// <summary>One campaign with all its tiers, and how far the person is.</summary>
    public async Task<ServiceResult<CampaignData>> Find(string campaign, CancellationToken token) =>
        (await Post<Overview>(Campaigns + "overview", new { CampaignId = campaign }, token)).Select(static found => found.Campaign);

    public async Task<int?> CountClaimable(CancellationToken token) => (await Get<HomeCampaigns>(Campaigns + "my_home", token)).Data?.ClaimableCount;

    public Task<ServiceResult<JourneyAnswer>> Join(string campaign) => NetworkUtility.Insist(() => Post<JourneyAnswer>(Journeys + "join", new { JourneyId = campaign, CampaignId = campaign }));
    public Task<ServiceResult> UnJoin(string campaign) => Post(Journeys + "unjoin", new { JourneyId = campaign, CampaignId = campaign });
    public Task<ServiceResult<JourneyAnswer>> Restart(string campaign, string operationId) => Post<JourneyAnswer>(Journeys + "restart", new { JourneyId = campaign, CampaignId = campaign, OperationId = operationId });

    public Task<ServiceResult<ClaimedTier>> ClaimTier(string campaign, string tier, string objective, string operationId) => Post<ClaimedTier>(
        Journeys + "claim_tier", new { JourneyId = campaign, TierInstanceId = tier, ObjectiveInstanceId = objective, OperationId = operationId });

    /// <summary>Buys what a task offers while its tier runs.</summary>
    public Task<ServiceResult<PurchaseResponse>> PurchaseTierItem(string campaign, string tier, string objective, StoreItem item, string operationId) => Post<PurchaseResponse>(
        Journeys + "tier_purchase", new { JourneyId = campaign, TierInstanceId = tier, ObjectiveId = objective, item.ProductId, StoreItemId = item.Id, OperationId = operationId });

    public sealed record JourneyAnswer(JourneyData? MyJourney);
    public sealed record ClaimedTier(JourneyData? MyJourney, RedemptionResponseData? RedemptionResponse);
    sealed record Hub(List<CampaignData>? MyHub);
    sealed record HomeCampaigns(List<CampaignData>? Campaigns, int ClaimableCount);
    sealed record Overview(CampaignData? Campaign);
    sealed record Mine(MyCampaigns? MyCampaigns);
    sealed record MyCampaigns(List<JourneyData>? JoinedJourney);
}
