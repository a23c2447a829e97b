using Velkor.Backend.Worlds;

namespace Velkor.Backend.Games;

/// <summary>Two clubs on one evening.</summary>
internal sealed record Game(string Id, Club Home, Club Away, DateTimeOffset Start)
{
    /// <summary>When its last play was. Nobody knows before it has been played.</summary>
    public DateTimeOffset End { get; init; } = Start.AddHours(2);

    public string StatusAt(DateTimeOffset now) => now < Start ? "pending" : now < End ? "in_progress" : "finished";

    /// <summary>Each club plays every day, against one after the other of the rest.</summary>
    public static IEnumerable<Game> Of(World world, int day)
    {
        var (clubs, rounds) = (world.Clubs, world.Clubs.Count - 1);
        // days before 1970 count, too: a clock may stand there, and people look back from its first days
        var round = (day % rounds + rounds) % rounds;
        for (var place = 0; place < clubs.Count / 2; place++)
        {
            // One club stays where it is, the others go around it.
            var home = place == 0 ? clubs[rounds] : clubs[(round + place) % rounds];
            var away = clubs[(round + rounds - place) % rounds];
            if ((day + place) % 2 == 0) (home, away) = (away, home);
            var start = DateTimeOffset.UnixEpoch.AddDays(day).AddHours(HourOf(day, place));
            yield return new Game($"{world.Edition}-{day}-{place + 1}", home, away, start);
        }
    }

    static int HourOf(int day, int place)
    {
        var turn = (((day + place) % 3) + 3) % 3;
        return (((day + 3) % 7) + 7) % 7 is 3 or 6 && turn == 1 ? 20 : 18 + turn;
    }
}
