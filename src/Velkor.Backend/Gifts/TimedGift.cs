using Velkor.Backend.Economy;
using Velkor.Backend.Requests;
using Velkor.Backend.Storage;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Gifts;

/// <summary>Something that everybody may take once in each day, part of a day, or week.</summary>
internal sealed record TimedGift(string Id, string Name, string Period, Reward Reward)
{
    public static IReadOnlyList<TimedGift> All { get; } =
    [
        new("pack-of-the-day", "Pack of the day", "day", new("1 daily")),
        new("coin-purse", "Coin purse", "4xday", new("120 coins")),
        new("weekly-chest", "Weekly chest", "week", new("300 coins, 5 gems")),
    ];

    public static TimedGift Find(string id) => All.FirstOrDefault(gift => gift.Id == id) ?? throw new Refusal(ErrorCode.NotFoundInDatabase, "There is no such gift", id);

    public Payload Claim(Store store, string profile, DateTimeOffset now)
    {
        var slot = Slot.At(Period, now);
        if (!Taken.Add(store, profile, Id, slot.Number, now)) throw new Refusal(ErrorCode.ClaimNotYet, "You have this already", Id);
        return Grant.Pay(store, profile, RewardIn(WorldCatalogue.Of(Accounts.Registry.AppOf(store, profile)), now), $"{Id} {slot.Number}", now);
    }

    public object ToRecord(World world, DateTimeOffset now) => new
    {
        Id, App = world.Edition, Status = "active", Name, Period, CapPeriod = "none", CapCount = 0, Redeemable = RewardIn(world, now), ShowNextClaimableTime = true,
    };

    /// <summary>When somebody took it; none when they never did. What was taken while a clock was wrong counts only if there is nothing of this time.</summary>
    public object? ClaimOf(Store store, World world, string profile, DateTimeOffset now)
    {
        var (count, last) = store.First(
            "SELECT count(*), coalesce(max(CASE number WHEN ?3 THEN at END), max(at)) FROM gifts_taken WHERE profile_id = ?1 AND what = ?2",
            static row => (row.Number(0), row.TimeOrNone(1)), profile, Id, Slot.At(Period, now).Number);
        return last is null ? null : new
        {
            Id = $"{Id}.{profile}", App = world.Edition, ProfileId = profile, LastClaimed = last, TotalClaimedCount = count, PeriodClaimedCount = count,
            TimedClaimable = ToRecord(world, now),
        };
    }

    Bundle RewardIn(World world, DateTimeOffset now) => Reward.In(world, Week.Of(now).Number);
}
