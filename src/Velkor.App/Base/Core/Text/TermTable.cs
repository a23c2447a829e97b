using System.Text.Json;

namespace Velkor;

/// <summary>
/// The terms of one language. Each feature has a file of its own beside its code, "Trade.de.json": an object of terms ("Trades/PENDING") and
/// their texts.
/// </summary>
sealed class TermTable
{
    readonly Dictionary<string, string> texts = [];

    public TermTable(Language language)
    {
        var assembly = typeof(TermTable).Assembly;
        var ending = $".{language.Code}.json";
        foreach (var name in assembly.GetManifestResourceNames())
        {
            if (!name.EndsWith(ending, StringComparison.Ordinal)) continue;
            using var stream = assembly.GetManifestResourceStream(name)!;
            Add(name, JsonSerializer.Deserialize<Dictionary<string, string>>(stream)!);
        }
    }

    public IReadOnlyCollection<string> Terms => texts.Keys;

    public string Get(string term) => texts.GetValueOrDefault(term, "");

    public void Add(string source, IReadOnlyDictionary<string, string> terms)
    {
        foreach (var (term, text) in terms)
            if (!texts.TryAdd(term, text)) AppRun.Current.Log.Error($"The term '{term}' of {source} stands in another file as well.");
    }
}
