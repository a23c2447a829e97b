using System.Diagnostics.CodeAnalysis;

namespace Velkor;

/// <summary>Reads values of a wanted type out of loosely typed tables.</summary>
public static class ConvertUtility
{
    /// <summary>False, with the default, when the key is absent or its value cannot be converted.</summary>
    public static bool TryConvertValue<T, V>(
        IDictionary<string, V> dict, string key, [NotNullIfNotNull(nameof(defaultValue))] out T? value, T? defaultValue) =>
        TryConvert(nameof(TryConvertValue), dict, key, static entry => ConvertTo<T>(entry), out value, defaultValue);

    /// <summary>Reads "a,b,c". One part that cannot be converted gives the default for all.</summary>
    public static bool TryConvertStringToArray<T, V>(
        IDictionary<string, V> dict, string key, [NotNullIfNotNull(nameof(defaultArr))] out T[]? valArr, T[]? defaultArr) =>
        TryConvert(nameof(TryConvertStringToArray), dict, key, static entry => ConvertToArray<T>(entry), out valArr, defaultArr);

    static bool TryConvert<T, V>(string operation, IDictionary<string, V> dict, string key, Func<V, T> convert, out T? value, T? fallback)
    {
        value = fallback;
        if (string.IsNullOrEmpty(key) || !dict.TryGetValue(key, out var entry)) return false;
        try
        {
            value = convert(entry);
            return true;
        }
        catch (Exception exception) when (exception is FormatException or InvalidCastException or OverflowException or ArgumentException)
        {
            AppRun.Current.Log.Error($"ConvertUtility.{operation}() key={key} type={typeof(T)} val={entry} exception={exception.Message}");
            return false;
        }
    }

    static T[] ConvertToArray<T>(object? entry) =>
        Array.ConvertAll(Convert.ToString(entry, CultureUtility.Invariant)!.Split(','), static part => ConvertTo<T>(part));

    // configured values mean the same on every device
    static T ConvertTo<T>(object? entry) => entry is T same ? same
        : typeof(T).IsEnum ? (T)Enum.Parse(typeof(T), $"{entry}")
        : (T)Convert.ChangeType(entry, typeof(T), CultureUtility.Invariant)!;
}
