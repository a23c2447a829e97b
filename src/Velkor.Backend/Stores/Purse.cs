using Velkor.Backend.Economy;
using Velkor.Backend.Requests;
using Velkor.Backend.Storage;

namespace Velkor.Backend.Stores;

/// <summary>
/// Play money, which stands in for a person's own: some on the first day, more each Monday, and never more than a purse holds. What it cannot pay is
/// declined, as a bank would.
/// </summary>
internal static class Purse
{
    const int AtFirst = 500, EachWeek = 100, Most = 2000;

    /// <summary>In cents.</summary>
    public static int Of(Store store, string profile, DateTimeOffset now)
    {
        var (cents, week) = store.First("SELECT cents, week FROM shop_purses WHERE profile_id = ?1",
            static row => ((int Cents, int Week)?)((int)row.Number(0), (int)row.Number(1)), profile) ?? (AtFirst, FirstWeekOf(store, profile).Number);
        return (int)Math.Min(Most, cents + ((long)EachWeek * Math.Max(0, Week.Of(now).Number - week)));
    }

    // whoever has never paid has saved since their first day
    static Week FirstWeekOf(Store store, string profile) =>
        Week.Of(store.First("SELECT created_at FROM accounts_profiles WHERE id = ?1", static row => (DateTimeOffset?)row.Time(0), profile)!.Value);

    public static void Pay(Store store, string profile, int cents, DateTimeOffset now)
    {
        var left = Of(store, profile, now) - cents;
        if (left < 0) throw new Refusal(ErrorCode.Currency, "The payment was declined", "declined");
        // a clock that was ahead once gives nothing twice
        store.Run("INSERT INTO shop_purses VALUES (?1, ?2, ?3) ON CONFLICT DO UPDATE SET cents = ?2, week = max(week, ?3)", profile, left, Week.Of(now).Number);
    }
}
