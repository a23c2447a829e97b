using System.Globalization;

namespace Velkor;

public static partial class UIUtility
{
    const string DateAndTimeFormat = "MM/dd/yyyy h:mm tt";

    /// <summary>The time left: 0:42, 2:05:09, or from a day on the two largest units (2d 5h).</summary>
    public static string FormatTimeDisplay(TimeSpan time)
    {
        if (time.Days < 1) return time.Hours < 1 ? $"{time.Minutes}:{time.Seconds:D2}" : $"{time.Hours}:{time.Minutes:D2}:{time.Seconds:D2}";
        var rest = time switch
        {
            { Hours: > 0 } => time.Hours + I2Loc.Get("Common/ABBR_HOUR"),
            { Minutes: > 0 } => time.Minutes + I2Loc.Get("Common/ABBR_MINUTE"),
            { Seconds: > 0 } => time.Seconds + I2Loc.Get("Common/ABBR_SECOND"),
            _ => "",
        };
        return $"{time.Days}{I2Loc.Get("Common/ABBR_DAY")} {rest}";
    }

    /// <summary>The part of a time left that <see cref="FormatTimeDisplay(TimeSpan)"/> tells. Whoever counts down writes anew only when it changes.</summary>
    public static TimeSpan ToldBy(TimeSpan time)
    {
        var unit = time switch
        {
            { Days: < 1 } or { Hours: 0, Minutes: 0 } => TimeSpan.TicksPerSecond,
            { Hours: 0 } => TimeSpan.TicksPerMinute,
            _ => TimeSpan.TicksPerHour,
        };
        return new TimeSpan(time.Ticks - time.Ticks % unit);
    }

    public static string FormatTimeDisplay(int seconds) => FormatTimeDisplay(TimeSpan.FromSeconds(seconds));

    /// <summary>How long ago a moment was, in its largest unit; the date when it was a week ago or more, or is still to come.</summary>
    public static string GetTimestamp(long timestamp)
    {
        var passed = TimeSpan.FromSeconds(SystemUtils.s_UnixTimeStamp - timestamp);
        return passed switch
        {
            // clocks differ a little, and what somebody has just written is no date
            { TotalSeconds: > -3 and < 1 } => I2Loc.Get("Common/JUST_NOW"),
            { Ticks: <= 0 } or { Days: >= 7 } => GetDayMonthYear(timestamp),
            { Days: > 0 } => I2Loc.GetPlural("Common/X_DAYS_AGO_PLURAL", passed.Days),
            { Hours: > 0 } => I2Loc.GetPlural("Common/X_HOURS_AGO_PLURAL", passed.Hours),
            { Minutes: > 0 } => I2Loc.GetPlural("Common/X_MINUTES_AGO_PLURAL", passed.Minutes),
            _ => I2Loc.GetPlural("Common/X_SECONDS_AGO_PLURAL", passed.Seconds),
        };
    }

    public static string GetTimestamp(DateTime moment) => GetTimestamp(new DateTimeOffset(moment.ToUniversalTime()).ToUnixTimeSeconds());

    /// <summary>The same where there is little room: dates have no weekday, and their month is short.</summary>
    public static string GetShortTimestamp(DateTime moment)
    {
        var text = GetTimestamp(moment);
        var at = TimeZoneInfo.ConvertTime(new DateTimeOffset(moment.ToUniversalTime()), AppRun.Current.Clock.LocalTimeZone);
        return text == at.ToString("D", CultureUtility.Current) ? FormatShortDate(at.DateTime) : text;
    }

    /// <summary>A date without its weekday and with a short month, such as "Jan 4, 2027".</summary>
    public static string FormatShortDate(DateTime date) => date.ToString(
        CultureUtility.Current.DateTimeFormat.LongDatePattern.Replace("dddd", "", StringComparison.Ordinal).Replace("MMMM", "MMM", StringComparison.Ordinal).Trim(' ', ','), CultureUtility.Current);

    /// <summary>The local date of a moment, with its weekday.</summary>
    public static string GetDayMonthYear(long unixSeconds) =>
        TimeZoneInfo.ConvertTime(DateTimeOffset.FromUnixTimeSeconds(unixSeconds), AppRun.Current.Clock.LocalTimeZone).ToString("D", CultureUtility.Current);

    /// <summary>The month comes first only where people write it so: elsewhere, as in Britain, 07/01 would be read as another day.</summary>
    public static string FormatToDateAndTime(DateTime date)
    {
        var isMonthFirst = CultureUtility.Current.DateTimeFormat.ShortDatePattern.StartsWith('M');
        return isMonthFirst ? date.ToString(DateAndTimeFormat, CultureInfo.InvariantCulture) : date.ToString("g", CultureUtility.Current);
    }

    public static string FormatToDateAndTimeEST(DateTime utcDate) => FormatToDateAndTime(ConvertUTCtoEST(utcDate)) + " ET";

    public static DateTime ConvertUTCtoEST(DateTime utcDate) =>
        TimeZoneInfo.ConvertTimeFromUtc(DateTime.SpecifyKind(utcDate, DateTimeKind.Utc), TimeZoneInfoHelper.GetEDSTTimeZone());
}
