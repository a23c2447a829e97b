using System.Collections.Concurrent;
using Velkor.Backend.Economy;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Games;

/// <summary>How the players of an edition stand after the games of the last four weeks, as it was this morning.</summary>
internal sealed class Standings
{
    const int Days = 28;

    /// <summary>A contest asks for each of its days.</summary>
    const int MostKept = 30;

    static readonly ConcurrentDictionary<(string Edition, int Day), Standings> known = [];

    readonly Dictionary<string, Standing> players;

    Standings(World world, Sport sport, int day)
    {
        var played = Enumerable.Range(day - Days, Days).SelectMany(past => GameDay.Of(world, sport, past).Appearances).ToLookup(static appearance => appearance.Person.Id);
        var totals = world.People.Select(person => (person.Id, Games: played[person.Id].Count(), Points: played[person.Id].Sum(static appearance => appearance.PointsAt(DateTimeOffset.MaxValue)))).ToArray();
        var byAverage = totals.OrderByDescending(static total => Average(total.Points, total.Games)).Index().ToDictionary(static entry => entry.Item.Id, static entry => entry.Index + 1);
        players = totals.OrderByDescending(static total => total.Points).Index().ToDictionary(static entry => entry.Item.Id, entry => new Standing(
            entry.Item.Points, Average(entry.Item.Points, entry.Item.Games), entry.Index + 1, byAverage[entry.Item.Id],
            HeatTier.Of((double)(totals.Length - entry.Index - 1) / totals.Length)));
    }

    public static Standings Of(World world, Sport sport, DateTimeOffset now)
    {
        if (known.Count > MostKept) known.Clear();
        return known.GetOrAdd((world.Edition, GameTime.DayOf(now)), static (key, about) => new Standings(about.World, about.Sport, key.Day), (World: world, Sport: sport));
    }

    /// <summary>None for those who play for no club.</summary>
    public Standing? Of(Person person) => players.GetValueOrDefault(person.Id);

    static double Average(double points, int games) => games == 0 ? 0 : points / games;
}

internal sealed record Standing(double Points, double Average, int Rank, int AverageRank, HeatTier Heat);
