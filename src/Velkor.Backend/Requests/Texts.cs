using System.Collections.Concurrent;
using System.Text.Json;

namespace Velkor.Backend.Requests;

/// <summary>What the server says in the language of whoever reads it: the texts of the files "Name.en.json" and "Name.de.json" of its features.</summary>
internal static class Texts
{
    static readonly ConcurrentDictionary<(string, string), IReadOnlyDictionary<string, string>> known = [];

    /// <summary>What is the same in all languages, from the file "Name.json".</summary>
    public static IReadOnlyDictionary<string, string> Of(string file) => Read(file, "");

    /// <summary>All texts of a file, by their keys.</summary>
    public static IReadOnlyDictionary<string, string> Of(string file, string language) => Read(file, "." + Languages.Known(language));

    static IReadOnlyDictionary<string, string> Read(string file, string language) => known.GetOrAdd((file, language), static key =>
    {
        using var text = typeof(Texts).Assembly.GetManifestResourceStream($"{key.Item1}{key.Item2}.json") ?? throw new FileNotFoundException($"There are no texts '{key.Item1}'.");
        return JsonSerializer.Deserialize<Dictionary<string, string>>(text)!;
    });
}
