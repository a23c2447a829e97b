using System.Globalization;

namespace Velkor.UI;

/// <summary>Spans of time in the two forms of a <see cref="TimeoutView"/>. A begun second counts as a whole one.</summary>
public static class TimeTexts
{
    /// <summary>05, 04:05 or 03:04:05; from a day on in words.</summary>
    public static string Compact(TimeSpan span, bool alwaysHours = false, bool alwaysMinutes = false)
    {
        if (span.TotalDays >= 1) return Worded(span);
        var whole = TimeSpan.FromSeconds(Math.Ceiling(span.TotalSeconds));
        var hours = (int)whole.TotalHours;
        if (hours > 0 || alwaysHours) return string.Create(CultureInfo.InvariantCulture, $"{hours:00}:{whole.Minutes:00}:{whole.Seconds:00}");
        return whole.Minutes > 0 || alwaysMinutes
            ? string.Create(CultureInfo.InvariantCulture, $"{whole.Minutes:00}:{whole.Seconds:00}")
            : whole.Seconds.ToString("00", CultureInfo.InvariantCulture);
    }

    /// <summary>The two largest units in words. The last day is told in hours: "24 h 0 min".</summary>
    public static string Worded(TimeSpan span)
    {
        var (days, hours, minutes, seconds) = (span.Days, span.Hours, span.Minutes, (int)Math.Ceiling(span.TotalSeconds % 60));
        // a full unit becomes one of the next only where that one is told as well: "60 s", but "2 min 0 s"
        if (seconds == 60 && minutes > 0) (minutes, seconds) = (minutes + 1, 0);
        if (minutes == 60 && hours > 0) (hours, minutes) = (hours + 1, 0);
        if (hours == 24 && days > 0) (days, hours) = (days + 1, 0);
        return (days, hours, minutes) switch
        {
            ( > 7, _, _) or ( >= 2, 0, _) => Fill("Common/X_DAYS", days),
            (1, 0, _) => Fill("Common/X_HOURS_X_MIN", 24, minutes),
            (1, _, _) => Fill("Common/X_DAY_X_HOURS", days, hours),
            ( > 1, _, _) => Fill("Common/X_DAYS_X_HOURS", days, hours),
            (_, > 0, 0) => Fill("Common/X_HOURS", hours),
            (_, > 0, _) => Fill("Common/X_HOURS_X_MIN", hours, minutes),
            (_, _, > 0) => Fill("Common/X_MIN_X_SECONDS", minutes, seconds),
            _ => Fill("Common/X_SECONDS", seconds),
        };
    }

    static string Fill(string term, params int[] values) => I2Loc.Get(term, [.. values.Select(value => value.ToString(CultureUtility.Current))]);
}
