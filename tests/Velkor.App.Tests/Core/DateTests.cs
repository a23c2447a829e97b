using System.Globalization;

namespace Velkor.App.Tests;

public sealed class DateTests : AppRunTest
{
    DateTime Now => Clock.Now.UtcDateTime;

    [Fact]
    public void The_servers_clock_counts_when_it_differs_by_seconds()
    {
        DateTimeUtility.SetServerSyncDateTime(Now.AddSeconds(3));
        DateTimeUtility.SetServerSyncDateTime(null);
        DateTimeUtility.SetServerSyncDateTime(DateTime.MinValue);
        Assert.Equal(Now.AddSeconds(3), DateTimeUtility.UtcNow);
        DateTimeUtility.SetServerSyncDateTime(Now.AddSeconds(-2));
        Assert.Equal(Now, DateTimeUtility.UtcNow);
        Assert.Equal(0, (long)DateTimeUtility.GetSecondsSinceEpoch() % 128);
    }

    [Fact]
    public void Periods_end_with_their_calendar_in_UTC()
    {
        Clock.Now = new DateTimeOffset(2026, 12, 30, 23, 59, 0, TimeSpan.Zero); // a Wednesday
        Assert.Equal(TimeSpan.FromMinutes(1), Now.TimeUntilNextHourUtc());
        Assert.Equal(TimeSpan.FromMinutes(1), Now.TimeUntilNextDayUtc());
        Assert.Equal(new DateTime(2027, 1, 3), Now + Now.TimeUntilNextWeekUtc());
        Assert.Equal(new DateTime(2027, 1, 1), Now + Now.TimeUntilNextMonthUtc());
        Assert.Equal(new DateTime(2027, 1, 1), Now + Now.TimeUntilNextYearUtc());
        Assert.Equal(new DateTime(2027, 1, 10), Now + new DateTime(2027, 1, 3).TimeUntilNextWeekUtc());
        Assert.True(Now.AddDays(-2).TimeUntilNextDayUtc() < TimeSpan.Zero);
    }

    [Theory]
    [InlineData(DateTimeKind.Utc, 0)]
    [InlineData(DateTimeKind.Local, -9)]
    [InlineData(DateTimeKind.Unspecified, -9)]
    public void Seconds_are_counted_from_the_persons_own_zone(DateTimeKind kind, int hours)
    {
        Clock.Zone = TimeZoneInfo.CreateCustomTimeZone("test", TimeSpan.FromHours(9), "test", "test");
        Assert.Equal(100_000_000 + hours * 3600, DateTime.SpecifyKind(DateTimeUtility.Epoch.AddSeconds(100_000_000), kind).GetEpochSeconds());
    }

    [Theory]
    [InlineData("", "07/01/2024 12:30 PM ET", "01/15/2024 12:00 PM ET")]
    [InlineData("en-US", "07/01/2024 12:30 PM ET", "01/15/2024 12:00 PM ET")]
    [InlineData("en-GB", "01/07/2024 12:30 ET", "15/01/2024 12:00 ET")]
    [InlineData("de-DE", "01.07.2024 12:30 ET", "15.01.2024 12:00 ET")]
    public void Dates_are_shown_in_Eastern_time_with_its_summer(string culture, string summer, string winter)
    {
        Run.Culture = CultureInfo.GetCultureInfo(culture);
        Assert.Equal(summer, UIUtility.FormatToDateAndTimeEST(new DateTime(2024, 7, 1, 16, 30, 0)));
        Assert.Equal(winter, UIUtility.FormatToDateAndTimeEST(new DateTime(2024, 1, 15, 17, 0, 0)));
    }

    [Fact]
    public void The_built_Eastern_zone_follows_the_real_one()
    {
        var (built, real) = (TimeZoneInfoHelper.CreateEDSTTimeZone(), TimeZoneInfoHelper.GetEDSTTimeZone());
        for (var at = new DateTime(2024, 1, 1, 0, 30, 0, DateTimeKind.Utc); at.Year < 2027; at = at.AddHours(1))
            Assert.Equal(real.GetUtcOffset(at), built.GetUtcOffset(at));
    }
}
