using System.Collections.Concurrent;
using System.Globalization;
using Velkor.Backend.Collectors;
using Velkor.Backend.Economy;
using Velkor.Backend.Packs;
using Velkor.Backend.Requests;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Articles;

/// <summary>An article of the world's newspaper. Which there are follows from the day; their words stand in the texts "Articles".</summary>
/// <param name="Key">Of its title among the texts.</param>
/// <param name="Explains">Whether it is for those who have just come.</param>
internal sealed record Article(
    string Id, string Key, string Type, string Picture, DateTimeOffset PublishAt, bool Explains, DateTimeOffset GiftUntil, IReadOnlyList<Widget> Widgets, IReadOnlyDictionary<string, string> Places)
{
    const string Monday = "monday", EachWeek = Monday + "/each-week";
    const int Papers = 13;

    /// <summary>After some weeks a paper can only be read: nobody would answer any more.</summary>
    static readonly TimeSpan talkedAboutFor = TimeSpan.FromDays(28);

    static readonly ConcurrentDictionary<string, (string Key, int Day)[]> known = [];

    /// <summary>Worlds without articles of their own have those that hold everywhere, one each day. The first one explains something.</summary>
    static readonly string[] everywhere = ["atlas/first-list", "pellan/fair-trade", "pellan/same-luck", "pellan/season-pass"];

    /// <summary>Whether people can still say something about it.</summary>
    public bool IsTalkedAbout(DateTimeOffset now) => !Id.StartsWith(Monday + "-", StringComparison.Ordinal) || now < PublishAt + talkedAboutFor;

    static IReadOnlyDictionary<string, string> Facts => Texts.Of("Articles");

    public string this[string language, string key] => Places.Aggregate(
        Texts.Of("Articles", language)[key], static (text, place) => text.Replace($"{{{place.Key}}}", place.Value, StringComparison.Ordinal));

    /// <summary>All that have appeared, and the papers of the last weeks.</summary>
    /// <param name="firstDay">The world's.</param>
    public static IEnumerable<Article> In(World world, int firstDay, DateTimeOffset now)
    {
        var today = GameTime.DayOf(now);
        var written = KeysOf(world).Where(article => firstDay + article.Day <= today).Select(article => Written(world, article.Key, firstDay + article.Day, article.Day == 0));
        var (first, week) = (GameTime.WeekOf(firstDay), GameTime.WeekOf(today));
        return written.Concat(Enumerable.Range(0, Papers).Select(before => week - before).TakeWhile(number => number >= first).Select(number => Paper(world, new Week(number))));
    }

    static (string Key, int Day)[] KeysOf(World world) => known.GetOrAdd(world.Edition, static (edition, _) =>
    {
        const string Day = "/day";
        var days = Facts.Where(static fact => fact.Key.EndsWith(Day, StringComparison.Ordinal)).ToDictionary(static fact => fact.Key[..^Day.Length], static fact => int.Parse(fact.Value, CultureInfo.InvariantCulture));
        var own = days.Keys.Where(key => key.StartsWith(edition + "/", StringComparison.Ordinal)).ToArray();
        return own.Length > 0 ? [.. own.Select(key => (key, days[key]))] : [.. everywhere.Select(static (key, day) => (key, day))];
    }, 0);

    static Article Written(World world, string key, int day, bool isFirst)
    {
        var at = DateTimeOffset.UnixEpoch.AddDays(day);
        var name = key[(key.IndexOf('/') + 1)..];
        var picture = Facts[$"{key}/picture"].Replace($"-{key.Split('/')[0]}-", $"-{world.Edition}-", StringComparison.Ordinal);
        return new Article(name, key, Facts[$"{key}/type"], picture, at, isFirst, at.AddYears(100), [.. WidgetsOf(key, name, 1)], new Dictionary<string, string>());
    }

    /// <summary>The paper of a week. Its gift can be taken until the next one appears.</summary>
    static Article Paper(World world, Week week)
    {
        var key = $"{Monday}/{(week.Number % Papers) + 1}";
        var sets = Market.Of(world).OfWeek(week.Number);
        var id = $"{Monday}-{week.Number}";
        Widget[] own = [.. WidgetsOf(key, id, 1)];
        return new Article(id, key, Facts[$"{key}/type"], $"header-{world.Edition}-{Monday}-{week.Number}.jpg", week.Begins, false, week.Ends,
            [.. own, .. WidgetsOf(EachWeek, id, own.Length + 1)], new Dictionary<string, string> { ["set"] = sets[0].Name, ["other"] = sets[1].Name });
    }

    static IEnumerable<Widget> WidgetsOf(string key, string article, int from)
    {
        for (var place = 1; Texts.Of("Articles", Languages.English).ContainsKey($"{key}/{place}"); place++)
        {
            var parts = Facts.GetValueOrDefault($"{key}/{place}", "text ").Split(' ', 2);
            yield return new Widget($"{article}.{from + place - 1}", $"{key}/{place}", parts[0], parts[1]);
        }
    }

    /// <summary>How many of the collectors like it: more with each day.</summary>
    public int LikesOfCollectors(DateTimeOffset now)
    {
        var share = 0.55 * (1 - Math.Exp(-Math.Max(0, (now - PublishAt).TotalDays) / 4));
        return Enumerable.Range(0, Collector.Count).Count(number => new Dice($"collector {number} reads {Id}").Next() < share);
    }
}
