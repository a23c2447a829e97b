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
    readonly ILookup<string, DateTimeOffset> goals;

    GameDay(World world, Sport sport, int day)
    {
        var squads = world.People.ToLookup(static person => person.Club.Id);
        Games = [.. Game.Of(world, day)];
        foreach (var game in Games)
            foreach (var person in squads[game.Home.Id].Concat(squads[game.Away.Id]))
                if (Play(sport, person, game, day) is { } appearance) appearances.Add(person.Id, appearance);
        goals = appearances.Values.SelectMany(static appearance => appearance.Events, static (appearance, happened) => (appearance.Person.Club, Event: happened))
            .Where(happened => happened.Event.Play.Key == sport.Goal).ToLookup(static happened => happened.Club.Id, static happened => happened.Event.At);
    }

    public IReadOnlyList<Game> Games { get; }

    public IReadOnlyCollection<Appearance> Appearances => appearances.Values;

    public static GameDay Of(World world, Sport sport, int day)
    {
        if (known.Count > MostKept) known.Clear();
        return known.GetOrAdd((world.Edition, day), static (key, about) => new GameDay(about.World, about.Sport, key.Day), (World: world, Sport: sport));
    }

    /// <summary>None when somebody doesn't play that day.</summary>
    public Appearance? Of(Person person) => appearances.GetValueOrDefault(person.Id);

    public int GoalsOf(Club club, DateTimeOffset now) => goals[club.Id].Count(at => at <= now);

    static Appearance? Play(Sport sport, Person person, Game game, int day)
    {
        var dice = new Dice($"{person.Id} on {day}");
        // Who throws needs days to rest.
        if (!dice.Chance(person.Position.Abbreviation switch { "SP" => 0.2, "RP" => 0.4, _ => 0.85 })) return null;
        // Somebody is good by nature, and better in some weeks.
        var form = new Dice($"gift of {person.Id}").Between(0.6, 1.3) * new Dice($"form of {person.Id} in {(day + person.Number) / 9}").Between(0.6, 1.4);
        var events = new List<GameEvent>();
        foreach (var play in sport.Plays[person.Position.Group])
        {
            var often = play.Points > 0 ? play.Often * form : play.Often / form;
            for (var chance = 0; chance < 8; chance++)
                if (dice.Chance(often / 8)) events.Add(new GameEvent(play, game.Start + (Game.Length * dice.Next())));
        }
        events.Sort(static (a, b) => a.At.CompareTo(b.At));
        return new Appearance(person, game, events);
    }
}

internal readonly record struct GameEvent(Play Play, DateTimeOffset At);

/// <summary>What somebody does in a game, in its order.</summary>
internal sealed record Appearance(Person Person, Game Game, IReadOnlyList<GameEvent> Events)
{
    public IEnumerable<GameEvent> Until(DateTimeOffset now) => Events.TakeWhile(happened => happened.At <= now);

    public double PointsAt(DateTimeOffset now) => Until(now).Sum(static happened => happened.Play.Points);
}
