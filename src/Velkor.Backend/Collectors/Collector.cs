using System.Globalization;
using Velkor.Backend.Economy;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Collectors;

/// <summary>
/// One of the hundred people of an edition who were here before. What they do follows from their number and the day, and from nothing else;
/// so it is worked out when somebody looks, or once after a month.
/// </summary>
internal sealed record Collector(string Profile, string App, int Number)
{
    public const int Count = 100;

    const string Prefix = "c0113c70-0000-4000-8000-";

    public Habit Habit => (Number % 20) switch
    {
        < 9 => Habit.Weekly,
        < 16 => Habit.Daily,
        < 19 => Habit.Hourly,
        _ => Habit.Trading,
    };

    /// <summary>For how many days a collector had been there when the first person came. There are newcomers to overtake.</summary>
    public static int PastOf(int number) => (int)(500 * Math.Pow(new Dice($"past of collector {number}").Next(), 2));

    public static IEnumerable<Collector> AllIn(string app)
    {
        var kind = WorldCatalogue.Editions.Index().First(edition => edition.Item == app).Index + 1;
        return Enumerable.Range(0, Count).Select(number => new Collector($"{Prefix}{kind:x4}{number:x8}", app, number));
    }

    /// <summary>None when the profile belongs to a person.</summary>
    public static Collector? Find(string profile) =>
        profile.Length == Prefix.Length + 12 && profile.StartsWith(Prefix, StringComparison.Ordinal)
        && TryRead(profile.AsSpan(Prefix.Length, 4), out var kind) && kind > 0 && kind <= WorldCatalogue.Editions.Count
        && TryRead(profile.AsSpan(Prefix.Length + 4), out var number) && number is >= 0 and < Count
            ? new Collector(profile, WorldCatalogue.Editions[kind - 1], number)
            : null;

    static bool TryRead(ReadOnlySpan<char> digits, out int number) =>
        int.TryParse(digits, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out number);

    /// <summary>Most live where this server stands, the others anywhere.</summary>
    public bool IsOnline(DateTimeOffset now)
    {
        // Counted from here, so that whoever looks finds as many people awake wherever their machine stands.
        var offset = TimeZoneInfo.Local.GetUtcOffset(now) + TimeSpan.FromHours(Number % 5 < 3 ? 0 : new Dice($"home of collector {Number}").Next(24) - 11);
        var there = now.ToOffset(offset.TotalHours switch
        {
            > 12 => offset - TimeSpan.FromDays(1),
            < -12 => offset + TimeSpan.FromDays(1),
            _ => offset,
        });
        var hour = there.TimeOfDay.TotalHours;
        var day = GameTime.DayOf(there + there.Offset);
        switch (Habit)
        {
            case Habit.Weekly:
                var week = new Dice($"collector {Number}, week {GameTime.WeekOf(day)}");
                return (day + 3) % 7 == week.Next(7) && IsWithin(hour, week.Between(12, 21), 1);
            case Habit.Daily:
                return IsWithin(hour, new Dice($"collector {Number}, evening {day}").Between(12, 20.5), 1.5);
            case Habit.Hourly:
                return IsWithin(hour, 8, 1) || IsWithin(hour, 13, 1) || IsWithin(hour, 19, 3);
            default:
                return IsWithin(hour, 18, 4);
        }
    }

    static bool IsWithin(double hour, double start, double length) => hour >= start && hour < start + length;
}

/// <summary>How often somebody comes.</summary>
internal enum Habit
{
    Weekly, Daily, Hourly, Trading,
}
