using System.Diagnostics.CodeAnalysis;

namespace Velkor;

/// <summary>A source of configuration outside the app.</summary>
public interface IConfig
{
    /// <summary>True when the key is there and its text could be converted. T may be a list.</summary>
    bool TryGetConfigValue<T>(ConfigSection section, string key, out T? value);
}

/// <summary>
/// Every value that can be tuned, by section, key and the default at the place of the call. Remote sources come first, then the settings built
/// into the app; whoever asks always gets a usable value.
/// </summary>
public static class ConfigManager
{
    static readonly RunSlot<List<IConfig>> configs = new();

    static List<IConfig> Configs => configs.Get(static () => []);

    public static bool Initialized => Configs.Count > 0;

    /// <summary>Begins to ask a remote source. Values read before keep what they were.</summary>
    public static void Initialize(IConfig remote) => Configs.Add(remote);

    public static bool TryGet<T>(ConfigSection section, string key, [MaybeNullWhen(false)] out T value)
    {
        foreach (var config in Configs)
            if (config.TryGetConfigValue(section, key, out T? remote) && remote is not null)
            {
                value = remote;
                return true;
            }
        return IniSettings.TryGet(section, key, out value);
    }

    public static T Get<T>(ConfigSection section, string key, T fallback) => TryGet<T>(section, key, out var value) ? value : fallback;

    /// <summary>A remote list that is there but empty of meaning ("null") gives no list, not the default.</summary>
    public static List<T>? GetArray<T>(ConfigSection section, string key, List<T>? fallback = null)
    {
        foreach (var config in Configs)
            if (config.TryGetConfigValue(section, key, out List<T>? remote)) return remote;
        return IniSettings.GetArray(section, key, fallback);
    }

    /// <summary>Reads three or four whole numbers from 0 to 255.</summary>
    public static bool TryGetColor(ConfigSection section, string key, out Color color)
    {
        color = Color.White;
        if (GetArray<int>(section, key) is not { Count: 3 or 4 } parts) return false;
        color = new Color(Part(0), Part(1), Part(2), parts.Count == 4 ? Part(3) : 1);
        return true;

        float Part(int index) => (parts[index] & 0xFF) / 255f;
    }
}
