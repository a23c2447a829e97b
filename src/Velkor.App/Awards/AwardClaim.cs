using Velkor.Redemption;

namespace Velkor.Awards;

/// <summary>Takes an award: the backend pays it out once, and the person sees what it brings.</summary>
public static class AwardClaim
{
    /// <summary>Whether the award is the person's now. When it is not, they have been told why.</summary>
    public static async Task<bool> Claim(AwardModel award)
    {
        if (award.InstanceId is not { } id) return false;
        UnseenAwards.Keep(award);
        var claimed = await RewardClaim.Take(award.Press, press => AwardsService.Instance.ClaimAward(id, press), static answer => answer.RedemptionResult);
        UnseenAwards.Tidy();
        if (claimed is null) return false;
        award.AwardInstance = claimed.SetAwardInstance;
        _ = AwardsManager.Instance?.RefreshVariantsAndGetNumClaimableAwards(true);
        AnalyticsManager.Instance?.Track("sets.claim_award", "award_id", id,
            "award_distribution_type", award.CanClaimImmediately ? "immediate" : "timed", "redeemable_type", award.Redeemable?.AnalyticsType);
        return true;
    }
}
