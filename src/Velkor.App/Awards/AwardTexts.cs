namespace Velkor.Awards;

/// <summary>What is said about an award: what to do for it, or when it was earned, claimed or ended.</summary>
static class AwardTexts
{
    public static string Of(AwardModel award) => award.Status switch
    {
        AwardStatus.Claimable => I2Loc.Get("Awards/EARNED", Ago(award.EarnedAt)),
        AwardStatus.Claimed => I2Loc.Get("Awards/CLAIMED", Ago(award.ClaimedAt)),
        AwardStatus.Available when !HasPassed(award.ExpirationTime) => string.IsNullOrEmpty(award.DetailedText) ? I2Loc.Get("Sets/DEFAULT_SET_AWARD_DESC") : award.DetailedText,
        _ => I2Loc.Get("Awards/AWARDS_EXPIRED", Ago(award.ExpirationTime == default ? award.GiveOutTime : award.ExpirationTime)),
    };

    /// <summary>Says that a single card is missing; none while there are more.</summary>
    public static string? OfLastCard(int owned, int total) => total - owned == 1 ? I2Loc.Get("Awards/ONE_MISSING") : null;

    /// <summary>What an award that can still be earned is counted down to, with the words before the time and in the end; none when it has no end.</summary>
    public static (DateTime End, string Prefix, string Ended)? CountdownOf(AwardModel award)
    {
        if (award.Status != AwardStatus.Available || HasPassed(award.ExpirationTime)) return null;
        if (!award.CanClaimImmediately) return IsAhead(award.GiveOutTime) ? (award.GiveOutTime, I2Loc.Get("Awards/REWARDS_IN"), I2Loc.Get("Awards/IN_PROGRESS")) : null;
        return IsAhead(award.ExpirationTime) ? (award.ExpirationTime, I2Loc.Get("Common/Expires In"), I2Loc.Get("Common/Expired")) : null;
    }

    static DateTime Now => AppRun.Current.Clock.GetUtcNow().UtcDateTime;
    static bool IsAhead(DateTime date) => date.ToUniversalTime() > Now;
    static bool HasPassed(DateTime date) => date != default && !IsAhead(date);

    static string Ago(DateTime date) => date == default ? "" : UIUtility.GetTimestamp(date);
}
