namespace Velkor;

/// <summary>
/// How long a period of a date still lasts by the device's clock, and whether two dates share one. Periods are those of UTC; one that is over
/// gives a negative time.
/// </summary>
public static class DateTimeExtensions
{
    /// <summary>A date that is not said to be of UTC is one of the person's own clock.</summary>
    public static int GetEpochSeconds(this DateTime date)
    {
        var zone = AppRun.Current.Clock.LocalTimeZone;
        var offset = date.Kind == DateTimeKind.Utc ? TimeSpan.Zero : zone.GetUtcOffset(DateTime.SpecifyKind(date, DateTimeKind.Unspecified));
        return (int)(date - offset - DateTimeUtility.Epoch).TotalSeconds;
    }

    public static TimeSpan TimeUntilNextHourUtc(this DateTime date) => Until(date.Date.AddHours(date.Hour + 1));
    public static TimeSpan TimeUntilNextDayUtc(this DateTime date) => Until(date.Date.AddDays(1));

    /// <summary>Weeks begin on Sunday.</summary>
    public static TimeSpan TimeUntilNextWeekUtc(this DateTime date) => Until(date.Date.AddDays(7 - (int)date.DayOfWeek));
    public static TimeSpan TimeUntilNextMonthUtc(this DateTime date) => Until(new DateTime(date.Year, date.Month, 1).AddMonths(1));
    public static TimeSpan TimeUntilNextYearUtc(this DateTime date) => Until(new DateTime(date.Year + 1, 1, 1));

    public static bool IsSameYear(this DateTime date, DateTime other) => date.Year == other.Year;
    public static bool IsSameMonth(this DateTime date, DateTime other) => date.IsSameYear(other) && date.Month == other.Month;
    public static bool IsSameDay(this DateTime date, DateTime other) => date.Date == other.Date;
    public static bool IsSameYearUtcNow(this DateTime date) => date.IsSameYear(DateTimeUtility.DeviceUtcNow);
    public static bool IsSameMonthUtcNow(this DateTime date) => date.IsSameMonth(DateTimeUtility.DeviceUtcNow);
    public static bool IsSameDayUtcNow(this DateTime date) => date.IsSameDay(DateTimeUtility.DeviceUtcNow);

    static TimeSpan Until(DateTime end) => end - DateTimeUtility.DeviceUtcNow;
}
