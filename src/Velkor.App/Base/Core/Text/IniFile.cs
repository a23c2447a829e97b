using System.Globalization;

namespace Velkor;

/// <summary>
/// Settings as text: <c>[Section]</c> and <c>Key = value</c>. Names are compared whatever their case. A key such as <c>Url.Zenquo</c> counts only
/// while its qualifiers are active, so that one file serves several editions.
/// </summary>
public sealed class IniFile
{
    readonly List<string> order = [];
    readonly Dictionary<string, string> dictionary = [];
    readonly HashSet<string> importing = new(StringComparer.Ordinal);

    /// <summary>A line that begins with this is a comment.</summary>
    public string CommentDelimiter { get; set; } = ";";

    public IReadOnlyCollection<string> Qualifiers { get; set; } = [];

    /// <summary>Adds the pairs of a file, and of the files that it includes.</summary>
    public void ImportFile(string path)
    {
        var full = Path.GetFullPath(path);
        if (!importing.Add(full)) throw new InvalidDataException($"'{path}' includes itself.");
        try
        {
            using var reader = new StreamReader(full);
            Import(reader, Path.GetDirectoryName(full)!);
        }
        finally
        {
            importing.Remove(full);
        }
    }

    /// <summary>Adds the pairs of a text. Included files are looked for in a folder.</summary>
    public void Import(TextReader reader, string folder = "")
    {
        var section = "";
        while (reader.ReadLine() is { } raw)
        {
            var line = raw.Trim();
            if (line.Length == 0 || (CommentDelimiter.Length > 0 && line.StartsWith(CommentDelimiter, StringComparison.Ordinal))) continue;
            if (line[0] == '[' && line.IndexOf(']') is > 0 and var end) section = line[1..end].Trim();
            else if (line.IndexOf('=') is >= 0 and var equals) ImportPair(section, line[..equals].Trim(), line[(equals + 1)..].Trim(), folder);
        }
    }

    void ImportPair(string section, string key, string value, string folder)
    {
        var parts = key.Split('.');
        if (parts.Skip(1).Any(qualifier => !Qualifiers.Contains(qualifier))) return;
        key = parts[0];
        if (key.Equals("#include", StringComparison.OrdinalIgnoreCase))
        {
            ImportFile(Path.Combine(folder, value));
            return;
        }
        if (value.Length >= 2 && value[0] == '"' && value[^1] == '"') value = value[1..^1];
        var stored = StoredKey(section, key);
        if (!dictionary.ContainsKey(stored)) order.Add(stored);
        dictionary[stored] = value;
    }

    static string StoredKey(string section, string key) =>
        (section.StartsWith('[') ? section + key : $"[{section}]{key}").ToLowerInvariant();

    public bool TryGetValue(string section, string key, out string value) => dictionary.TryGetValue(StoredKey(section, key), out value!);

    public string GetValue(string section, string key, string fallback) => TryGetValue(section, key, out var value) ? value : fallback;

    public string this[string section, string key] => GetValue(section, key, "");

    /// <summary>The keys of a section, in the order in which they were first met.</summary>
    public List<string> GetKeys(string section)
    {
        var start = StoredKey(section, "");
        return [.. order.Where(key => key.StartsWith(start, StringComparison.Ordinal)).Select(key => key[start.Length..])];
    }

    public int GetInteger(string section, string key, int fallback, int min = int.MinValue, int max = int.MaxValue)
    {
        if (!TryGetValue(section, key, out var text)) return fallback;
        if (!int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out var number))
        {
            if (!double.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var real) || double.IsNaN(real)) return fallback;
            number = (int)Math.Clamp(Math.Truncate(real), int.MinValue, int.MaxValue);
        }
        return Math.Min(Math.Max(number, min), max);
    }

    public double GetDouble(string section, string key, double fallback, double min = double.MinValue, double max = double.MaxValue) =>
        TryGetValue(section, key, out var text) && double.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var number)
            ? Math.Min(Math.Max(number, min), max)
            : fallback;

    /// <summary>"0" and whatever begins with an F are false, everything else is true.</summary>
    public bool GetBoolean(string section, string key, bool fallback) =>
        TryGetValue(section, key, out var text) ? text != "0" && !text.StartsWith('f') && !text.StartsWith('F') : fallback;

    public override string ToString() => string.Concat(order.Select(key => $"{key}={dictionary[key]}\n"));
}
