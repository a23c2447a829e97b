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
    public static Saying By(Collector collector, string name, string occasion, string about, params (string Place, string Name)[] places) =>
        By(collector, name, occasion, about, places.ToDictionary(static place => place.Place, static place => place.Name), worn: []);

    /// <param name="worn">What was said lately, by its key. It comes again only where nothing else is left.</param>
    /// <inheritdoc cref="By(Collector, string, string, string, ValueTuple{string, string}[])"/>
    public static Saying By(Collector collector, string name, string occasion, string about, IReadOnlyDictionary<string, string> places, HashSet<string> worn)
    {
        var keys = new List<string>();
        while (Texts.Of(Talk, Languages.English).ContainsKey($"{occasion}/{VoiceOf(collector, name)}/{keys.Count + 1}")) keys.Add($"{occasion}/{VoiceOf(collector, name)}/{keys.Count + 1}");
        var fresh = keys.FindAll(key => !worn.Contains(key));
        return new(new Dice($"{occasion} of {name} about {about}").Pick(fresh.Count > 0 ? fresh : keys), places);
    }

    public static string VoiceOf(Collector collector, string name) =>
        collector.Habit == Habit.Trading ? "trader" : voices.First(voice => name.EndsWith(voice.Key, StringComparison.Ordinal)).Value;

    // what is said first about an article was written with it
    string File => Key.Contains("/said/", StringComparison.Ordinal) ? "Articles" : Talk;

    public string In(string language) =>
        Places.Aggregate(Texts.Of(File, language)[Key], static (text, place) => text.Replace($"{{{place.Key}}}", place.Value, StringComparison.Ordinal));
}
