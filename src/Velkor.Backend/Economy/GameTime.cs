using Velkor.Backend.Storage;

namespace Velkor.Backend.Economy;

/// <summary>The periods by which the game goes on, counted in UTC, and the age of each edition's world.</summary>
internal static class GameTime
{
    public static int DayOf(DateTimeOffset now) => (int)(now.ToUnixTimeSeconds() / 86_400);

    /// <summary>The number of the week that a day lies in. Weeks begin on Monday.</summary>
    public static int WeekOf(int day) => (day + 3) / 7;

    /// <summary>Keeps the day on which the first person came to an edition. A clock that was ahead then is corrected later.</summary>
    public static void Open(Store store, string app, DateTimeOffset now) =>
        store.Run("INSERT INTO economy_worlds VALUES (?1, ?2) ON CONFLICT DO UPDATE SET first_day = min(first_day, ?2)", app, DayOf(now));

    /// <summary>The day on which the first person came, or today when nobody did.</summary>
    public static int FirstDayOf(Store store, string app, DateTimeOffset now) =>
        store.First("SELECT first_day FROM economy_worlds WHERE app = ?1", static row => (int?)row.Number(0), app) ?? DayOf(now);

    /// <summary>How many days the first one is past; never negative, whatever the clock says.</summary>
    public static int AgeOf(Store store, string app, DateTimeOffset now) => Math.Max(0, DayOf(now) - FirstDayOf(store, app, now));
}
