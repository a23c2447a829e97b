using Velkor.Backend.Economy;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Games;

/// <summary>What cards tell of the games that their people play. Worked out once for each person and answer.</summary>
internal sealed class CardScores(World world, Sport sport, DateTimeOffset now)
{
    const int GamesShown = 3;

    /// <summary>Who throws may rest for so long between some games.</summary>
    const int DaysSearched = 28;

    /// <summary>Contests are entered at most so long before they end.</summary>
    const int EveningsAhead = 8;

    static readonly TimeSpan announced = TimeSpan.FromHours(6);

    readonly Standings standings = Standings.Of(world, sport, now);
    readonly Dictionary<string, object[]> games = [];
    readonly Dictionary<string, string[]> evenings = [];
    readonly int today = GameTime.DayOf(now);

    /// <summary>What filters call the people who play on a day.</summary>
    public static string TagOf(int day) => $"evening-{day}";

    /// <summary>The coming evenings on which somebody plays, this one as long as their game has not begun.</summary>
    public IReadOnlyList<string> EveningsOf(Person person) => evenings.TryGetValue(person.Id, out var known) ? known : evenings[person.Id] =
        [.. Enumerable.Range(today, EveningsAhead).Where(day => GameDay.Of(world, sport, day).Of(person)?.Game.Start > now).Select(TagOf)];

    /// <summary>By how much a card multiplies the points of its player now, where nothing limits it.</summary>
    public double FactorOf(Card card) => card.Parallel.Boost + (standings.Of(card.Person)?.Heat.Multiplier ?? 1) - 1;

    public double AverageOf(Person person) => standings.Of(person)?.Average ?? 0;

    /// <summary>None in an edition that plays nothing.</summary>
    public static CardScores? Of(World world, DateTimeOffset now) => Sport.Of(world.Edition) is { } sport ? new CardScores(world, sport, now) : null;

    /// <summary>None for somebody who plays for no club.</summary>
    public object? Of(Person person, double boost) => standings.Of(person) is not { } standing
        ? null
        : new
        {
            IsScoring = true,
            PlayingNow = GameDay.Of(world, sport, today).Of(person)?.Game.StatusAt(now) == "in_progress",
            Boost = boost,
            HeatIndexTier = standing.Heat.Id,
            Points = (int)standing.Points,
            AvgGamePoints = Math.Round(standing.Average, 2),
            Ranking = standing.Rank,
            AvgGameRanking = standing.AverageRank,
            Games = GamesOf(person),
        };

    // The newest comes first: it is the one that people see.
    object[] GamesOf(Person person)
    {
        if (games.TryGetValue(person.Id, out var known)) return known;
        var found = Enumerable.Range(0, DaysSearched).Select(back => GameDay.Of(world, sport, today - back))
            .Where(day => day.Of(person) is { } appearance && now >= appearance.Game.Start - announced).Take(GamesShown);
        return games[person.Id] = [.. found.Select(day => RecordOf(day, day.Of(person)!))];
    }

    object RecordOf(GameDay day, Appearance appearance)
    {
        var game = appearance.Game;
        var counts = appearance.Until(now).CountBy(static happened => happened.Play.Key).ToDictionary(static count => count.Key, static count => (double)count.Value);
        return new
        {
            GameKey = game.Id,
            GameAt = game.Start,
            Status = game.StatusAt(now),
            Home = game.Home.Name,
            HomeScore = day.GoalsOf(game.Home, now),
            Away = game.Away.Name,
            AwayScore = day.GoalsOf(game.Away, now),
            GamePoints = appearance.PointsAt(now),
            Stats = counts.Count == 0 ? null : new Dictionary<string, object> { [appearance.Person.Position.Group] = counts },
        };
    }
}
