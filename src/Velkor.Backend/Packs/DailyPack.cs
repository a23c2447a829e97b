using Velkor.Backend.Economy;
using Velkor.Backend.Requests;
using Velkor.Backend.Storage;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Packs;

/// <summary>The pack of the day: from their second day on, people find one more whenever they come on another day. A day without them brings none.</summary>
internal static class DailyPack
{
    public static bool IsMissing(Call call, Store store)
    {
        var day = GameTime.DayOf(call.Now);
        return day > store.First("SELECT created_at FROM accounts_profiles WHERE id = ?1", static row => GameTime.DayOf(row.Time(0)), call.Profile)
            && !store.Any("SELECT 1 FROM packs_days WHERE profile_id = ?1 AND day = ?2", call.Profile, day);
    }

    public static void Lay(Call call, Store store)
    {
        var day = GameTime.DayOf(call.Now);
        // somebody may ask from two windows at once
        if (store.Run("INSERT OR IGNORE INTO packs_days VALUES (?1, ?2)", call.Profile, day) == 0) return;
        var pack = PackCatalogue.Of(WorldCatalogue.Of(call.App)).Daily;
        Grant.Pay(store, call.Profile, new Bundle { Packs = new Dictionary<string, int> { [pack.Id] = 1 } }, $"day {day}", call.Now);
    }
}
