using System.Collections.Concurrent;
using System.Collections.Frozen;
using Velkor.Backend.Requests;

namespace Velkor.Backend.Core;

/// <summary>
/// What the server itself says to people: Name.en.json and Name.de.json beside a feature, with the same keys. Keep the key and what stands in its places,
/// and write the sentence when somebody reads it.
/// </summary>
internal static class Texts
{
    static readonly ConcurrentDictionary<(string Name, string Language), FrozenDictionary<string, string>> known = [];

    public static FrozenDictionary<string, string> Of(string name, string language = Languages.English) => known.GetOrAdd((name, language), static file =>
    {
        using var text = typeof(Texts).Assembly.GetManifestResourceStream($"{file.Name}.{file.Language}.json") ?? throw new ArgumentException($"There are no texts '{file.Name}'");
        using var reader = new StreamReader(text);
        return Wire.Read<Dictionary<string, string>>(reader.ReadToEnd()).ToFrozenDictionary();
    });

    /// <summary>Puts words into the places of a text: <c>{card}</c>.</summary>
    public static string Fill(string text, IReadOnlyDictionary<string, string> places) =>
        places.Aggregate(text, static (filled, place) => filled.Replace($"{{{place.Key}}}", place.Value, StringComparison.Ordinal));
}
