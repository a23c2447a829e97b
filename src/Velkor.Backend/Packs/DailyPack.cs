using Velkor.Backend.Economy;
using Velkor.Backend.Storage;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Packs;

/// <summary>The pack of the day: from their second day on, people find one more whenever they come on another day. A day without them brings none.</summary>
internal static class DailyPack
{
    public static void Lay(Store store, World world, string profile, DateTimeOffset now)
    {
        var day = GameTime.DayOf(now);
        if (day <= store.First("SELECT created_at FROM accounts_profiles WHERE id = ?1", static row => GameTime.DayOf(row.Time(0)), profile)) return;
        if (store.Run("INSERT OR IGNORE INTO packs_days VALUES (?1, ?2)", profile, day) == 0) return;
        Grant.Pay(store, profile, new Bundle { Packs = new Dictionary<string, int> { [PackCatalogue.Of(world).Daily.Id] = 1 } }, $"day {day}", now);
    }
}
