using System.Text;
using Velkor.Backend.Economy;
using Velkor.Backend.Games;
using Velkor.Backend.Requests;
using Velkor.Backend.Storage;

namespace Velkor.Backend.Contests;

/// <summary>Where somebody stands in a contest.</summary>
internal sealed record Placing(int Place, string Profile, double Total);

/// <summary>Who takes part in a contest and how they stand. It is worked out whenever somebody looks, and kept only when it is over.</summary>
internal static class ContestTable
{
    /// <summary>Collectors give way to people, but not more of them than this part.</summary>
    const double MostPeople = 0.5;

    /// <summary>The best comes first; of equal ones whoever entered first.</summary>
    public static IReadOnlyList<Placing> Of(Store store, Contest contest, DateTimeOffset now) =>
        now >= contest.End && store.First("SELECT entries FROM contests_tables WHERE contest = ?1", static row => row.Text(0), contest.Id) is { } kept
            ? Wire.Read<List<Placing>>(kept)
            : WorkOut(store, contest, now);

    public static void Keep(Store store, Contest contest, IReadOnlyList<Placing> table) =>
        store.Run("INSERT OR REPLACE INTO contests_tables VALUES (?1, ?2)", contest.Id, Encoding.UTF8.GetString(Wire.Write(table)));

    /// <summary>How many take part by now.</summary>
    public static int Count(Store store, Contest contest, DateTimeOffset now) =>
        (int)store.First("SELECT count(*) FROM contests_entries WHERE contest = ?1", static row => row.Number(0), contest.Id) + CountRivals(store, contest, now);

    /// <summary>How many collectors do.</summary>
    public static int CountRivals(Store store, Contest contest, DateTimeOffset now) => RivalsIn(
        store, contest, (int)store.First("SELECT count(*) FROM contests_entries WHERE contest = ?1 AND joined_at < ?2", static row => row.Number(0), contest.Id, contest.Start), now).Count();

    static List<Placing> WorkOut(Store store, Contest contest, DateTimeOffset now)
    {
        var people = Entry.In(store, contest);
        var points = contest.DaysUntil(now).ToDictionary(static day => day, day => GameDay.Of(contest.World, contest.Sport, day).PointsAt(now));
        return
        [
            .. RivalsIn(store, contest, people.Count(entry => entry.JoinedAt < contest.Start), now)
                .Concat(people.Select(entry => new Rival(entry.Profile, entry.JoinedAt, Turn.Of(contest, entry.Lineups, now))))
                .Select(rival => (rival.Profile, rival.JoinedAt, Total: Math.Round(rival.Turns.Sum(turn => points[turn.Day].GetValueOrDefault(turn.Person.Id) * turn.Factor), 2)))
                .OrderByDescending(static rival => rival.Total).ThenBy(static rival => rival.JoinedAt)
                .Select(static (rival, place) => new Placing(place + 1, rival.Profile, rival.Total)),
        ];
    }

    /// <param name="people">How many people were there before the start: each takes the place of a collector.</param>
    static IEnumerable<Rival> RivalsIn(Store store, Contest contest, int people, DateTimeOffset now)
    {
        var most = Math.Max(contest.Kind.Field - Math.Max(people, 1), (int)(contest.Kind.Field * MostPeople));
        return Rivals.Of(contest, GameTime.FirstDayOf(store, contest.World.Edition, now), now).Take(most).TakeWhile(rival => rival.JoinedAt <= now);
    }
}
