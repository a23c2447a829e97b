namespace Velkor;

/// <summary>Maps texts to others, by the whole text or by a common beginning.</summary>
public sealed class StringRemapping(IReadOnlyDictionary<string, string> remapping)
{
    /// <summary>The mapped text, or the text itself. A beginning counts only when all keys that share it lead to the same text.</summary>
    public string GetRemappedString(string text, bool exactMatch = false)
    {
        foreach (var (key, value) in remapping)
            if (key != "" && key.Equals(text, StringComparison.OrdinalIgnoreCase)) return value;
        if (exactMatch || string.IsNullOrWhiteSpace(text)) return text;
        var similar = remapping.Where(pair => IsSimilar(pair.Key, text)).Select(pair => pair.Value).Distinct().Take(2).ToList();
        return similar.Count == 1 ? similar[0] : text;
    }

    static bool IsSimilar(string key, string text) => !string.IsNullOrWhiteSpace(key)
        && (key.StartsWith(text, StringComparison.OrdinalIgnoreCase) || text.StartsWith(key, StringComparison.OrdinalIgnoreCase));
}
