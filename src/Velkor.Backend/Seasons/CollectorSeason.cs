using Velkor.Backend.Collectors;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Seasons;

/// <summary>How far the collectors are in a season: it follows from how often they come.</summary>
internal static class CollectorSeason
{
    public static int ExperienceOf(Collector collector, Season season, DateTimeOffset now)
    {
        var days = (Math.Min(now.Ticks, season.Ends.Ticks) - season.Begins.Ticks) / (double)TimeSpan.TicksPerDay;
        return (int)(days * ADay(collector.Habit) * new Dice($"season {season.Number} of collector {collector.Number}").Between(0.7, 1.2));
    }

    static int ADay(Habit habit) => habit switch
    {
        Habit.Weekly => 45,
        Habit.Daily => 190,
        Habit.Hourly => 320,
        _ => 110,
    };
}
