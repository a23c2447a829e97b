using System.Text.Json;

namespace Velkor;

/// <summary>
/// Settings of many things (the filter of each binder, say), of which only the last used are remembered: more of them while the app runs,
/// fewer between runs. They are stored as one text.
/// </summary>
public sealed class PlayerPrefSettingsCache<TSettings>(PlayerPrefRecord<string> record, int runtimeKeepCount, int restartSaveCount)
{
    static readonly JsonSerializerOptions format = new() { IncludeFields = true };

    readonly int saveCount = Math.Clamp(restartSaveCount, 0, Math.Max(0, runtimeKeepCount));
    // the last used stands at the end
    List<KeyValuePair<string, TSettings>>? settings;
    string? readFrom;

    List<KeyValuePair<string, TSettings>> Settings
    {
        get
        {
            // somebody else may be here by now
            if (settings is not null && readFrom == record.Key) return settings;
            readFrom = record.Key;
            return settings = [.. StoredJson.Read<Dictionary<string, TSettings>>(record.p_Value, $"The settings below '{readFrom}' cannot be read, and start anew:", format) ?? []];
        }
    }

    /// <summary>True with the settings of an id when they are known. Those that turn out to be the default are forgotten.</summary>
    public bool LoadSettings(string settingsId, Func<TSettings, bool>? checkIsDefault, out TSettings? found)
    {
        found = default;
        if (string.IsNullOrEmpty(settingsId)) return false;
        var at = Settings.FindIndex(pair => pair.Key == settingsId);
        if (at < 0) return false;
        var pair = Settings[at];
        Settings.RemoveAt(at);
        found = pair.Value;
        if (checkIsDefault?.Invoke(found) == true) return true;
        Settings.Add(pair);
        Save();
        return true;
    }

    /// <summary>Keeps the settings of an id. Default ones are only forgotten.</summary>
    public bool SaveSettings(string settingsId, TSettings value, bool isDefault)
    {
        if (string.IsNullOrEmpty(settingsId)) return false;
        Settings.RemoveAll(pair => pair.Key == settingsId);
        if (runtimeKeepCount > 0)
        {
            if (!isDefault) Settings.Add(new(settingsId, value));
            if (Settings.Count > runtimeKeepCount) Settings.RemoveRange(0, Settings.Count - runtimeKeepCount);
        }
        else Settings.Clear();
        Save();
        return true;
    }

    void Save()
    {
        if (saveCount == 0)
        {
            record.Clear();
            return;
        }
        try
        {
            record.p_Value = JsonSerializer.Serialize(Settings.TakeLast(saveCount).ToDictionary(pair => pair.Key, pair => pair.Value), format);
        }
        catch (Exception exception) when (exception is NotSupportedException or JsonException)
        {
            GELog.LogError($"{record.Key} failed to save settings because of an error: {exception.Message}");
        }
    }
}
