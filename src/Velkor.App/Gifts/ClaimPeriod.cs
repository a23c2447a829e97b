using System.Globalization;

namespace Velkor.Gifts;

/// <summary>The periods in which rewards come back. All are counted in UTC, and the backend counts them the same way.</summary>
static class ClaimPeriod
{
    /// <summary>Whether both times lie in the same one; none for a period that nobody knows.</summary>
    public static bool? IsSame(string? period, DateTime one, DateTime other) => period switch
    {
        "year" => one.Year == other.Year,
        "month" => (one.Year, one.Month) == (other.Year, other.Month),
        // a week that spans two months counts as two
        "week" => (one.Year, one.Month) == (other.Year, other.Month) && WeekOf(one) == WeekOf(other),
        "day" => one.Date == other.Date,
        "hour" => (one.Date, one.Hour) == (other.Date, other.Hour),
        _ when HoursOf(period) is { } hours => one.Date == other.Date && one.Hour / hours == other.Hour / hours,
        _ => null,
    };

    /// <summary>When the one after begins; none for a period that nobody knows.</summary>
    public static DateTime? EndOf(string? period, DateTime last, DateTime now) => period switch
    {
        "year" => new DateTime(last.Year + 1, 1, 1, 0, 0, 0, DateTimeKind.Utc),
        "month" => new DateTime(last.Year, last.Month, 1, 0, 0, 0, DateTimeKind.Utc).AddMonths(1),
        "week" => last.Date.AddDays(7 - (int)last.DayOfWeek),
        "day" => last.Date.AddDays(1),
        "hour" => last.Date.AddHours(last.Hour + 1),
        _ when HoursOf(period) is { } hours => now.Date.AddHours(now.Hour - now.Hour % hours + hours),
        _ => null,
    };

    // weeks begin on Sunday
    static int WeekOf(DateTime time) => CultureInfo.InvariantCulture.Calendar.GetWeekOfYear(time, CalendarWeekRule.FirstDay, DayOfWeek.Sunday);

    static int? HoursOf(string? period) => period switch { "2xday" => 12, "3xday" => 8, "4xday" => 6, "6xday" => 4, "8xday" => 3, "12xday" => 2, _ => null };
}
