using System.Collections.Concurrent;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Games;

/// <summary>All that happens in the games of one day. It follows from the day alone, so nothing of it is stored.</summary>
internal sealed class GameDay
{
    /// <summary>Those of some weeks are asked for again and again.</summary>
    const int MostKept = 100;

    static readonly ConcurrentDictionary<(string Edition, int Day), GameDay> known = [];

    readonly Dictionary<string, Appearance> appearances = [];
    readonly Dictionary<string, Happening[]> courses = [];

    GameDay(World world, Sport sport, int day)
    {
        var squads = world.People.ToLookup(static person => person.Club.Id);
        var games = new List<Game>();
        foreach (var planned in Game.Of(world, day))
        {
            var course = new Course(sport, planned.Id, SideOf(squads[planned.Home.Id], planned.Home, day), SideOf(squads[planned.Away.Id], planned.Away, day));
            if (sport.Goal == "run") new Ballgame(course).Play(); else new LampNight(course).Play();
            var happenings = course.Finish(planned.Start);
            var game = planned with { End = happenings[^1].At };
            games.Add(game);
            courses[game.Home.Id] = courses[game.Away.Id] = happenings;
            var events = courses[game.Home.Id].ToLookup(static happening => happening.Who.Id, happening => new GameEvent(sport.Plays[happening.Who.Position.Group].First(play => play.Key == happening.Play), happening.At));
            foreach (var person in course.Home.WhoPlayed.Concat(course.Away.WhoPlayed)) appearances.Add(person.Id, new Appearance(person, game, [.. events[person.Id]]));
        }
        Games = games;
        Starts = [.. games.Select(static game => game.Start).Distinct().Order()];
    }

    static Side SideOf(IEnumerable<Person> squad, Club club, int day)
    {
        var dice = new Dice($"side of {club.Id} on {day}");
        double Gift(Person who) => new Dice($"gift of {who.Id}").Between(0.92, 1.08);
        Player Ready(Person who) => new(who, Gift(who) * new Dice($"form of {who.Id} in {(day + who.Number) / 9}").Between(0.95, 1.05));
        var order = squad.OrderBy(who => dice.Next() / Math.Pow(Gift(who), 4)).ToArray();
        if (order[0].Position.Group == "night") return new Side([.. order.Take(7).Select(Ready)], []);
        var batters = order.Where(static who => who.Position.Group == "batter").ToArray();
        var field = batters.DistinctBy(static who => who.Position.Id).ToList();
        field.Add(batters.First(who => !field.Contains(who)));
        var starters = order.Where(static who => who.Position.Group == "pitcher").OrderBy(static who => who.Id).ToArray();
        var relief = order.Where(static who => who.Position.Group == "reliever").Take(3).OrderBy(Gift);
        return new Side([.. field.OrderByDescending(who => Gift(who) * dice.Between(0.9, 1.1)).Select(Ready)], [.. relief.Prepend(starters[((day % starters.Length) + starters.Length) % starters.Length]).Select(Ready)]);
    }

    public IReadOnlyList<Game> Games { get; }

    /// <summary>The hours at which games begin.</summary>
    public IReadOnlyList<DateTimeOffset> Starts { get; }

    public IReadOnlyCollection<Appearance> Appearances => appearances.Values;

    public static GameDay Of(World world, Sport sport, int day)
    {
        if (known.Count > MostKept) known.Clear();
        return known.GetOrAdd((world.Edition, day), static (key, about) => new GameDay(about.World, about.Sport, key.Day), (World: world, Sport: sport));
    }

    /// <summary>None when somebody doesn't play that day.</summary>
    public Appearance? Of(Person person) => appearances.GetValueOrDefault(person.Id);

    /// <summary>What everybody has earned until a moment, by their ids.</summary>
    public Dictionary<string, double> PointsAt(DateTimeOffset now) =>
        appearances.Values.Where(appearance => appearance.Game.Start <= now).ToDictionary(static appearance => appearance.Person.Id, appearance => appearance.PointsAt(now));

    public int GoalsOf(Club club, DateTimeOffset now) =>
        courses[club.Id].TakeWhile(happening => happening.At <= now).Select(happening => (int?)(Games.Any(game => game.Home == club) ? happening.Home : happening.Away)).LastOrDefault() ?? 0;
}

internal readonly record struct GameEvent(Play Play, DateTimeOffset At);

/// <summary>What somebody does in a game, in its order.</summary>
internal sealed record Appearance(Person Person, Game Game, IReadOnlyList<GameEvent> Events)
{
    public IEnumerable<GameEvent> Until(DateTimeOffset now) => Events.TakeWhile(happened => happened.At <= now);

    public double PointsAt(DateTimeOffset now) => Until(now).Sum(static happened => happened.Play.Points);
}
