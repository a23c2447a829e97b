using System.Globalization;
using Velkor.Backend.Economy;
using Velkor.Backend.Games;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Contests;

/// <summary>How far a contest is, as clients name it.</summary>
internal static class ContestStatus
{
    public const string Pending = "pending";
    public const string Enrolling = "enrolling";

    /// <summary>Games are played, and others are still to come: there is time to enter, and to change cards.</summary>
    public const string InProgress = "in_progress";

    /// <summary>The last games have begun.</summary>
    public const string Scoring = "scoring";
    public const string Ranking = "ranking";
    public const string Final = "final";
    public const string Cancelled = "cancelled";
}

/// <summary>One contest of a kind. All of it follows from its number, which is that of its day or week, so none of it is stored.</summary>
internal sealed record Contest(World World, Sport Sport, ContestKind Kind, int Number)
{
    const int FirstHour = 18, LastHour = 20, EndHour = 22;

    public string Id => string.Create(CultureInfo.InvariantCulture, $"{World.Edition}-{Kind.Key}-{Number}");

    public LineupPlan Plan => Sport.Goal == "run" ? Kind.Ball : Kind.Night;

    /// <summary>Its evenings, by the numbers of their days.</summary>
    public IReadOnlyList<int> Days { get; } = Kind.IsDaily ? [Number] : [.. Kind.Weekdays.Select(weekday => GameTime.DayOf(new Week(Number).Begins) + weekday)];

    /// <summary>When the one before lets nobody in any more, so that one of each kind can always be entered.</summary>
    public DateTimeOffset Opens => Kind.IsDaily ? LastEntry.AddDays(-1) : LastEntry.AddDays(-7);
    public DateTimeOffset Start => At(Days[0], FirstHour);

    /// <summary>When the last games begin.</summary>
    public DateTimeOffset LastEntry => At(Days[^1], LastHour);
    public DateTimeOffset End => At(Days[^1], EndHour);

    public int Season => Start.Year;

    /// <summary>The one of each kind that can be entered now; none in an edition that plays nothing.</summary>
    public static IEnumerable<Contest> OpenIn(World world, DateTimeOffset now)
    {
        if (Sport.Of(world.Edition) is not { } sport) return [];
        var (day, week) = (GameTime.DayOf(now), Week.Of(now).Number);
        return ContestKind.All.Select(kind => new Contest(world, sport, kind, kind.IsDaily ? day : week))
            .Select(contest => now < contest.LastEntry ? contest : new Contest(world, sport, contest.Kind, contest.Number + 1));
    }

    /// <summary>Those that have ended since a moment, not long ago.</summary>
    public static IEnumerable<Contest> EndedIn(World world, DateTimeOffset since, DateTimeOffset now) =>
        OpenIn(world, since.AddHours(LastHour - EndHour)).Where(contest => contest.End > since && contest.End <= now);

    /// <summary>None for an id that means no contest of this edition.</summary>
    public static Contest? Find(World world, string id)
    {
        var parts = id.Split('-', 3);
        return parts.Length == 3 && parts[0] == world.Edition && Sport.Of(world.Edition) is { } sport
            && Array.Find(ContestKind.All, kind => kind.Key == parts[1]) is { } kind
            && int.TryParse(parts[2], NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var number) && Math.Abs(number) < 100_000 && $"{number}" == parts[2]
            ? new Contest(world, sport, kind, number)
            : null;
    }

    public string StatusAt(DateTimeOffset now) =>
        now < Opens ? ContestStatus.Pending
        : now < Start ? ContestStatus.Enrolling
        : now < LastEntry ? ContestStatus.InProgress
        : now >= End ? ContestStatus.Final
        : now < GameDay.Of(World, Sport, Days[^1]).Games.Max(static game => game.End) ? ContestStatus.Scoring : ContestStatus.Ranking;

    /// <summary>The evenings that have begun.</summary>
    public IEnumerable<int> DaysUntil(DateTimeOffset now) => Days.Where(day => now >= At(day, FirstHour));

    /// <summary>When games can begin, on all of its evenings.</summary>
    public IEnumerable<DateTimeOffset> Hours => Days.SelectMany(static day => Enumerable.Range(FirstHour, LastHour - FirstHour + 1).Select(hour => At(day, hour)));

    /// <summary>When games last began, or long ago.</summary>
    public DateTimeOffset LatestStart(DateTimeOffset now) => Hours.LastOrDefault(start => start <= now);

    /// <summary>How everybody is in form on one of its days: it counts what was before it.</summary>
    public Games.Standings FormOn(int day) => Games.Standings.Of(World, Sport, At(day, 0));

    public Reward? PrizeOf(int place) => Kind.Bands.Where(band => place >= band.First && place <= band.Last).Select(static band => band.Reward).FirstOrDefault();

    /// <summary>What a reward of it holds: the packs of its own week, whenever it is fetched.</summary>
    public Bundle Read(Reward reward) => reward.In(World, Week.Of(Start).Number);

    static DateTimeOffset At(int day, int hour) => DateTimeOffset.UnixEpoch.AddDays(day).AddHours(hour);
}
