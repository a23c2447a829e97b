namespace Velkor;

public static class TimeZoneInfoHelper
{
    static readonly RunSlot<TimeZoneInfo> easternTimeZone = new();

    /// <summary>The zone of the US East coast, in which sets and posts are dated.</summary>
    public static TimeZoneInfo GetEDSTTimeZone() => easternTimeZone.Get(static () =>
    {
        foreach (var name in (string[])["US/Eastern", "America/New_York"])
            if (TimeZoneInfo.TryFindSystemTimeZoneById(name, out var zone)) return zone;
        AppRun.Current.Log.Warning("TimeZoneInfoHelper failed to get Eastern Daylight Savings Time zone info, custom one will be used instead");
        return CreateEDSTTimeZone();
    });

    /// <summary>What the device's zone is called at a local time.</summary>
    public static string GetLocalTimeZoneNameFor(DateTime localTime)
    {
        var zone = AppRun.Current.Clock.LocalTimeZone;
        return zone.IsDaylightSavingTime(localTime) && zone.DaylightName != "" ? zone.DaylightName : zone.StandardName;
    }

    internal static TimeZoneInfo CreateEDSTTimeZone()
    {
        var atTwo = new DateTime(1, 1, 1, 2, 0, 0);
        var daylight = TimeZoneInfo.AdjustmentRule.CreateAdjustmentRule(new DateTime(2007, 10, 1), DateTime.MaxValue.Date, TimeSpan.FromHours(1),
            TimeZoneInfo.TransitionTime.CreateFloatingDateRule(atTwo, month: 3, week: 2, DayOfWeek.Sunday),
            TimeZoneInfo.TransitionTime.CreateFloatingDateRule(atTwo, month: 11, week: 1, DayOfWeek.Sunday));
        return TimeZoneInfo.CreateCustomTimeZone("Eastern Standard Time", TimeSpan.FromHours(-5), "(GMT-05:00/-04:00:00) Eastern Daylight Savings Time",
            "Eastern Standard Time", "Eastern Daylight Time", [daylight]);
    }
}
