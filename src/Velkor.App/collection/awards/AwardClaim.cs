using Velkor.Redemption;
using Velkor.UI;

namespace Velkor.Awards;

/// <summary>Takes an award: the backend pays it out once, and the person sees what it brings.</summary>
public static class AwardClaim
{
    /// <summary>Whether the award is the person's now. When it is not, they have been told why.</summary>
    public static async Task<bool> Claim(AwardModel award)
    {
        if (award.InstanceId is not { } id) return false;
        var (claimed, reward) = await Busy.While(() => AwardsManager.Existing.ClaimAward(id));
        if (claimed is null || reward is null)
        {
            // the answer may have been lost on its way, and all of it be paid out
            if (ProfileManager.Instance is { } people) await people.RefreshCurrentProfile(tellsFailure: false);
            return false;
        }
        Sounds.Play(Sound.Claim);
        if (await RedemptionAcquisitionHelper.Acquire(reward) == AcquisitionOutcome.Failed)
        {
            PopupManager.Instance?.DisplayServerErrorPopup();
            return false;
        }
        award.AwardInstance = claimed;
        ProfileManager.Instance?.UpdateCurrentUserProfile(reward.UserProfile);
        if (AwardsManager.Instance is { } manager) await manager.RefreshVariantsAndGetNumClaimableAwards(true);
        AnalyticsManager.Instance?.TrackEventMetadata("sets.claim_award", "award_id", id,
            "award_distribution_type", award.CanClaimImmediately ? "immediate" : "timed", "redeemable_type", award.Redeemable?.AnalyticsType);
        return true;
    }
}
