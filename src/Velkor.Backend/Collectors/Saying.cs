using Velkor.Backend.Requests;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Collectors;

/// <summary>Something that a collector has said. Everybody reads it in their own language.</summary>
/// <param name="Key">Occasion, voice and number of the sentence.</param>
/// <param name="Places">The names that stand in it.</param>
internal sealed record Saying(string Key, IReadOnlyDictionary<string, string> Places)
{
    const string Talk = "Talk";

    static readonly IReadOnlyDictionary<string, string> voices = new Dictionary<string, string>
    {
        ["Vault"] = "quiet", ["Binder"] = "completist", ["Foil"] = "dreamer", ["Mint"] = "careful", ["Packs"] = "joker", ["Rookies"] = "newcomer",
    };

    /// <summary>What a collector says on an occasion, in the voice that is theirs.</summary>
    /// <param name="name">Their user name.</param>
    /// <param name="about">Another thing to speak about may bring another sentence.</param>
    public static Saying By(Collector collector, string name, string occasion, string about, params (string Place, string Name)[] places)
    {
        var voice = collector.Habit == Habit.Trading ? "trader" : voices.First(voice => name.EndsWith(voice.Key, StringComparison.Ordinal)).Value;
        var count = 0;
        while (Texts.Of(Talk, Languages.English).ContainsKey($"{occasion}/{voice}/{count + 1}")) count++;
        return new($"{occasion}/{voice}/{new Dice($"{occasion} of {name} about {about}").Next(count) + 1}", places.ToDictionary(static place => place.Place, static place => place.Name));
    }

    public string In(string language) =>
        Places.Aggregate(Texts.Of(Talk, language)[Key], static (text, place) => text.Replace($"{{{place.Key}}}", place.Value, StringComparison.Ordinal));
}
