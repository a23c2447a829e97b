using System.Collections.Concurrent;
using Velkor.Backend.Economy;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Games;

/// <summary>How the players of an edition stand after the games of the last four weeks, as it was this morning.</summary>
internal sealed class Standings
{
    const int Days = 28;

    /// <summary>One good evening doesn't make somebody hot.</summary>
    const int FewestGames = 3;

    /// <summary>A contest asks for each of its days.</summary>
    const int MostKept = 30;

    static readonly ConcurrentDictionary<(string Edition, int Day), Standings> known = [];

    readonly Dictionary<string, Standing> players;

    Standings(World world, Sport sport, int day)
    {
        var played = Enumerable.Range(day - Days, Days).SelectMany(past => GameDay.Of(world, sport, past).Appearances).ToLookup(static appearance => appearance.Person.Id);
        var totals = world.People.Select(person => new Total(person, played[person.Id].Count(), played[person.Id].Sum(static appearance => appearance.PointsAt(DateTimeOffset.MaxValue)))).ToArray();
        var ranks = RanksBy(static total => total.Points);
        var averageRanks = RanksBy(static total => total.Average);
        // who throws from the first inning gathers points in another way than who bats: each is measured by their own kind
        var shares = totals.GroupBy(static total => total.Person.Position.Group)
            .SelectMany(static kind => kind.OrderBy(static total => total.Form).ThenBy(static total => total.Person.Id, StringComparer.Ordinal).Index()
                .Select(entry => (entry.Item.Person.Id, Share: (double)entry.Index / kind.Count()))).ToDictionary(static entry => entry.Id, static entry => entry.Share);
        players = totals.ToDictionary(static total => total.Person.Id,
            total => new Standing(total.Person, total.Points, total.Average, ranks[total.Person.Id], averageRanks[total.Person.Id], shares[total.Person.Id]));
        ByHeat = [.. players.Values.OrderByDescending(static standing => standing.Share).ThenByDescending(static standing => standing.Average)];

        Dictionary<string, int> RanksBy(Func<Total, double> value) => totals.OrderByDescending(value).Index().ToDictionary(static entry => entry.Item.Person.Id, static entry => entry.Index + 1);
    }

    /// <summary>All players, the hottest first.</summary>
    public IReadOnlyList<Standing> ByHeat { get; }

    public static Standings Of(World world, Sport sport, DateTimeOffset now)
    {
        if (known.Count > MostKept) known.Clear();
        return known.GetOrAdd((world.Edition, GameTime.DayOf(now)), static (key, about) => new Standings(about.World, about.Sport, key.Day), (World: world, Sport: sport));
    }

    /// <summary>None for those who play for no club.</summary>
    public Standing? Of(Person person) => players.GetValueOrDefault(person.Id);

    readonly record struct Total(Person Person, int Games, double Points)
    {
        public double Average => Games == 0 ? 0 : Points / Games;
        public double Form => Points / Math.Max(Games, FewestGames);
    }
}

/// <param name="Share">Which part of those who do the same in the game plays worse.</param>
internal sealed record Standing(Person Person, double Points, double Average, int Rank, int AverageRank, double Share)
{
    public HeatTier Heat { get; } = HeatTier.Of(Share);
}
