using Velkor.Services;

namespace Velkor.Profile;

/// <param name="OwnershipInfo">How many copies they have of the wanted card.</param>
public sealed record TradePartnerData(ProfileData Profile, Dictionary<string, int>? OwnershipInfo);

public sealed record TradePartnerListingData(List<TradePartnerData>? TradePartners, int? TotalCount);

sealed class TradePartnerPagedRequest : PagedRequest
{
    public TradePartnerPagedRequest(string card, bool isFollowingOnly, string name)
    {
        PageCount = ProfileService.DefaultProfilePageCount;
        AddFilter("to_collectible_id", card);
        AddFilter("following", isFollowingOnly);
        if (name != "") AddFilter("user_name", name);
    }
}

/// <summary>Who has a card.</summary>
sealed class TradePartnerService : Service<TradePartnerService>
{
    public Task<ServiceResult<TradePartnerListingData>> Find(TradePartnerPagedRequest request, CancellationToken token) =>
        Post<TradePartnerListingData>("trading://trade_partner", request, token);
}
