using System.Globalization;
using Velkor.Backend.Requests;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.CuratedCollections;

/// <summary>What a collector's collection is about: a name, and the rule that finds its cards.</summary>
internal sealed record Idea(string Key)
{
    const string File = "Albums";

    public static IEnumerable<Idea> For(string edition)
    {
        var start = edition == "pellan" ? "pellan/" : "atlas/";
        return Texts.Of(File).Keys.Where(key => key.StartsWith(start, StringComparison.Ordinal)).Select(static key => new Idea(key));
    }

    /// <summary>All names in a language, by their keys.</summary>
    public static IReadOnlyDictionary<string, string> NamesIn(string language) => Texts.Of(File, language);

    /// <summary>All conditions of the rule hold. Awards are there only when it asks for them.</summary>
    public IEnumerable<Card> CardsIn(World world)
    {
        var conditions = Texts.Of(File)[Key].Split("; ").Select(static condition => condition.Split('=')).ToDictionary(static parts => parts[0], static parts => parts[1].Split(','));
        return world.Cards.Where(card => card.IsAward == conditions.ContainsKey("award") && conditions.All(condition => condition.Value.Any(value => Fits(card, condition.Key, value))));
    }

    static bool Fits(Card card, string what, string value) => what switch
    {
        "left-handed" => card.Person.LeftHanded,
        "design" => card.Set.Design.Equals(value, StringComparison.OrdinalIgnoreCase) || card.Set.Title == value,
        "printing" => card.Parallel.Name == value,
        "position" => card.Person.Position.Name == value,
        "league" => card.Person.Club.League.Name == value,
        "club" => card.Person.Club.Name == value,
        "year" => IsIn(card.Set.Year, value),
        "number" => IsIn(card.Person.Number, value),
        "born" => IsIn(card.Person.BirthYear, value),
        "at-home" => card.Person.Hometown == card.Person.Club.Location,
        "one-name" => card.Person.FamilyName.Length == 0,
        "first-year" => card.Person.DebutYear == card.Set.Year,
        "given" => card.Person.GivenName == value,
        "family" => card.Person.FamilyName == value,
        "kind" => $"{card.Person.Kind}" == value,
        "award" => true,
        _ => throw new FormatException($"No collection asks for {what}"),
    };

    static bool IsIn(int number, string range)
    {
        var ends = range.Split('-').Select(static end => int.Parse(end, CultureInfo.InvariantCulture)).ToList();
        return number >= ends[0] && number <= ends[^1];
    }
}
