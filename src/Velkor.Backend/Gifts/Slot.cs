namespace Velkor.Backend.Gifts;

/// <summary>One of the times in which something is given once: a day, a part of a day, or a week. All are counted in UTC.</summary>
internal readonly record struct Slot(DateTimeOffset Begins)
{
    /// <summary>Its number, whatever kind it is.</summary>
    public long Number => Begins.ToUnixTimeSeconds() / 3600;

    /// <param name="period">"day", "week", or one such as "4xday". Clients count the same way: their weeks begin on Sunday, and anew with each month.</param>
    public static Slot At(string period, DateTimeOffset now)
    {
        var day = new DateTimeOffset(now.UtcDateTime.Date, TimeSpan.Zero);
        return new(period switch
        {
            "day" => day,
            "week" => day.AddDays(-Math.Min((int)day.DayOfWeek, day.Day - 1)),
            _ when period.Split("xday") is [var times, ""] => day.AddHours(now.UtcDateTime.Hour - (now.UtcDateTime.Hour % (24 / int.Parse(times, System.Globalization.CultureInfo.InvariantCulture)))),
            _ => throw new ArgumentException($"Nobody knows the period {period}", nameof(period)),
        });
    }
}
