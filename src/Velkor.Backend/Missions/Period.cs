using Velkor.Backend.Economy;

namespace Velkor.Backend.Missions;

internal enum Periodicity
{
    Daily, Weekly, Monthly, Foreverly,
}

/// <summary>One of the days, weeks or months, by its number; or all time, which has the number 0.</summary>
internal readonly record struct Period(Periodicity Of, int Number)
{
    public static Period At(Periodicity periodicity, DateTimeOffset now) => new(periodicity, periodicity switch
    {
        Periodicity.Daily => GameTime.DayOf(now),
        Periodicity.Weekly => Week.Of(now).Number,
        Periodicity.Monthly => (now.UtcDateTime.Year * 12) + now.UtcDateTime.Month - 1,
        _ => 0,
    });

    public DateTimeOffset Begins => Of switch
    {
        Periodicity.Daily => DateTimeOffset.UnixEpoch.AddDays(Number),
        Periodicity.Weekly => new Week(Number).Begins,
        Periodicity.Monthly => new DateTimeOffset(Number / 12, (Number % 12) + 1, 1, 0, 0, 0, TimeSpan.Zero),
        _ => DateTimeOffset.UnixEpoch,
    };

    public DateTimeOffset Ends => (this with { Number = Number + 1 }).Begins;
}
