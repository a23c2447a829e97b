using Velkor.Redemption;

namespace Velkor.Gifts;

/// <summary>A reward that comes back, and whether the person can have it now.</summary>
/// <param name="claim">None when they never had it.</param>
public sealed class TimedClaimable(TimedClaimableData data, TimedClaimData? claim)
{
    public const int UnlimitedClaims = -1;

    TimedClaimData? claim = claim;

    static DateTime Now => AppRun.Current.Clock.GetUtcNow().UtcDateTime;

    public string Id => data.Id;
    public Redeemable Redeemable { get; } = new(data.Redeemable, null);

    public bool IsClaimable => claim is null || (IsInAnotherPeriod(claim) && HasClaimsLeft(claim));

    /// <summary>What cannot be claimed may still be seen, with the time until it can.</summary>
    public bool IsVisible => IsClaimable || data.ShowNextClaimableTime;

    bool HasCapPeriod => data.CapPeriod is "year" or "month" or "week" or "day" && data.CapCount > 0;
    bool HitPeriodCap => claim is not null && !string.IsNullOrEmpty(data.Period) && data.CapCount > 0 && claim.PeriodClaimedCount >= data.CapCount;

    public int RemainingClaims => HasCapPeriod ? data.CapCount - (claim?.PeriodClaimedCount ?? 0) : UnlimitedClaims;

    /// <summary>When it can be claimed again; none for what was never claimed.</summary>
    public DateTime? NextClaim => claim is null ? null : ClaimPeriod.EndOf(HasCapPeriod && HitPeriodCap ? data.CapPeriod : data.Period, claim.LastClaimed, Now);

    /// <summary>Zero or less for what can be claimed already.</summary>
    public TimeSpan TimeUntilNextClaim => NextClaim is { } next ? next - Now : default;

    /// <summary>The person has it now: the next one is a period away, also before the backend has said so.</summary>
    public void Take() => claim = new(Now, claim is not null && ClaimPeriod.IsSame(data.CapPeriod, claim.LastClaimed, Now) == true ? claim.PeriodClaimedCount + 1 : 1);

    /// <summary>What it brings, in words.</summary>
    public string Title
    {
        get
        {
            var parts = new List<string>();
            if (Redeemable.HasCoins) parts.Add(I2Loc.Get("Claim/TIMED_CLAIMABLE_COINS", UIUtility.FormatAmount(Redeemable.Coins)));
            if (Redeemable.HasGems) parts.Add(I2Loc.Get("Claim/TIMED_CLAIMABLE_GEMS", UIUtility.FormatAmount(Redeemable.Gems)));
            if (Redeemable.UnlockedCustomizationIdsOfType("avatar") is { Count: > 0 } faces) parts.Add(I2Loc.GetPlural("Claim/TIMED_CLAIMABLE_CUSTOMIZATION_PLURAL", faces.Count));
            if (Redeemable.Packs.Values.Sum() is > 0 and var packs) parts.Add(I2Loc.GetPlural("Claim/TIMED_CLAIMABLE_PACKS_PLURAL", packs));
            return string.Join(", ", parts);
        }
    }

    bool IsInAnotherPeriod(TimedClaimData last)
    {
        if (ClaimPeriod.IsSame(data.Period, last.LastClaimed, Now) is { } isSame) return !isSame;
        GELog.LogError($"Invalid period for TimedClaimable id={Id}");
        return false;
    }

    bool HasClaimsLeft(TimedClaimData last)
    {
        if (data.CapPeriod == "none") return true;
        if (data.CapPeriod is "year" or "month" or "week" or "day") return ClaimPeriod.IsSame(data.CapPeriod, last.LastClaimed, Now) == false || !HitPeriodCap;
        GELog.LogError($"Invalid period cap for TimedClaimable id={Id}");
        return false;
    }
}
