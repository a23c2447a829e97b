using Velkor.Redemption;

namespace Velkor.Gifts;

/// <summary>A reward that comes back, as the backend describes it.</summary>
/// <param name="Period">"hour", "day", a part of it such as "4xday", "week", "month" or "year": it can be claimed once in each.</param>
/// <param name="CapPeriod">A longer period in which it can be claimed only so many times; "none" where there is no such limit.</param>
public sealed record TimedClaimableData(string Id, string? Period, string? CapPeriod, int CapCount, RedeemableData? Redeemable, bool ShowNextClaimableTime);

/// <summary>How often and when the person has claimed one.</summary>
/// <param name="PeriodClaimedCount">In the current cap period.</param>
public sealed record TimedClaimData(DateTime LastClaimed, int PeriodClaimedCount);
