using System.Collections;
using System.Diagnostics.CodeAnalysis;
using System.Globalization;

namespace Velkor;

/// <summary>The settings built into the app, converted once to what is asked for. A text that cannot be converted is reported once and counts as absent.</summary>
public static class IniSettings
{
    const string RESOURCE_NAME = "VelkorSettings";

    static readonly RunSlot<Loaded> loaded = new();

    sealed record Loaded(IniFile File, Dictionary<(ConfigSection, string, Type), object?> Cache);

    /// <summary>Reads the settings anew, as they hold for an edition.</summary>
    public static void LoadData(string edition) => Use(Read(edition));

    /// <summary>A list as it stands in the settings of another edition.</summary>
    public static List<T>? GetArrayOf<T>(string edition, ConfigSection section, string key) => ReadList<T>(Read(edition).GetValue(section.ToString(), key, ""));

    static IniFile Read(string edition)
    {
        using var stream = typeof(IniSettings).Assembly.GetManifestResourceStream(RESOURCE_NAME + ".ini")
            ?? throw new InvalidOperationException($"Failure to load settings asset: {RESOURCE_NAME}");
        var file = new IniFile { Qualifiers = [edition] };
        using var reader = new StreamReader(stream);
        file.Import(reader);
        return file;
    }

    internal static void Use(IniFile file) => loaded.Value = new Loaded(file, []);

    static Loaded Current => loaded.Value ?? throw new InvalidOperationException("The settings are read before the app has loaded them.");

    public static bool TryGet<T>(ConfigSection section, string key, [MaybeNullWhen(false)] out T value)
    {
        var (file, cache) = Current;
        if (!cache.TryGetValue((section, key, typeof(T)), out var held))
        {
            held = null;
            if (file.TryGetValue(section.ToString(), key, out var text) && !TryConvert(text, typeof(T), out held))
                AppRun.Current.Log.Error($"IniSettings: {Stringify(section, key)} is '{text}', which is no {typeof(T).Name}.");
            cache[(section, key, typeof(T))] = held;
        }
        value = held is T found ? found : default;
        return held is not null;
    }

    public static T Get<T>(ConfigSection section, string key, T fallback) => TryGet<T>(section, key, out var value) ? value : fallback;

    /// <summary>A list stands in brackets: [1, 2, 3].</summary>
    public static List<T>? GetArray<T>(ConfigSection section, string key, List<T>? fallback = null)
    {
        var (file, cache) = Current;
        if (!cache.TryGetValue((section, key, typeof(List<T>)), out var held))
            cache[(section, key, typeof(List<T>))] = held = ReadList<T>(file.GetValue(section.ToString(), key, ""));
        return held as List<T> ?? fallback;
    }

    public static List<string> GetKeys(ConfigSection section) => Current.File.GetKeys(section == ConfigSection.None ? "" : section.ToString());

    static List<T>? ReadList<T>(string text)
    {
        if (!text.Contains('[')) return null;
        var items = new List<T>();
        foreach (var part in text.Trim('[', ']').Split(','))
        {
            if (!TryConvert(part.Trim(), typeof(T), out var item))
            {
                GELog.LogError($"Cannot convert value '{part.Trim()}' to type: {typeof(T).Name}");
                return null;
            }
            items.Add((T)item!);
        }
        return items;
    }

    /// <summary>Turns a configured text into a value, always in the invariant form. Lists of the remote configuration come here too.</summary>
    public static bool TryConvert(string text, Type type, out object? value)
    {
        value = null;
        if (type == typeof(string)) value = text;
        else if (type.IsEnum) value = Enum.TryParse(type, text, ignoreCase: false, out var member) ? member : null;
        else if (type == typeof(bool)) value = bool.TryParse(text, out var flag) ? flag : null;
        else if (type == typeof(int)) value = int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out var whole) ? whole : null;
        else if (type == typeof(float)) value = float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var real) ? real : null;
        else if (type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>)) value = ConvertList(text, type);
        return value is not null;
    }

    static IList? ConvertList(string text, Type type)
    {
        var list = (IList)Activator.CreateInstance(type)!;
        foreach (var part in text.Trim().Trim('[', ']').Split(','))
        {
            if (!TryConvert(part.Trim(), type.GetGenericArguments()[0], out var item)) return null;
            list.Add(item);
        }
        return list;
    }

    static string Stringify(ConfigSection section, string key) => $"'{section}/{key}'";
}
