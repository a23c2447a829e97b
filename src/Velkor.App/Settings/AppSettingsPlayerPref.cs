using System.Globalization;
using System.Text.Json;

namespace Velkor.Settings;

/// <summary>A setting of the person's own, whatever kind of value it holds.</summary>
public interface IAppSettingsPlayerPref
{
    U? GetValue<U>();
    bool GetIsEnabled();
    void SetIsEnabled(bool state, bool saveState);
    bool SetValue<U>(U value);
}

/// <summary>
/// One setting: a value and whether the setting is enabled, kept together as one text. The two are independent: who asks for the value gets it
/// also from a disabled setting. A setting below another is enabled only while that one is.
/// </summary>
public sealed class AppSettingsPlayerPref<T> : IAppSettingsPlayerPref where T : struct
{
    const string APP_SETTING_PREFIX = "ASPP_";
    static readonly JsonSerializerOptions format = new() { IncludeFields = true };

    readonly PlayerPrefRecord<string> stored;
    readonly T myDefaultValue;
    readonly string? myParentKey;
    SavedObject? read;
    string? readFrom;

    sealed class SavedObject
    {
        public required T mySaveSavedValue;
        public required bool isEnabled;
    }

    /// <param name="isPersonal">Each person who uses this device has their own.</param>
    public AppSettingsPlayerPref(T defaultValue, string playerPrefKey, string? parentKey = null, bool isPersonal = false)
    {
        var key = APP_SETTING_PREFIX + playerPrefKey;
        stored = isPersonal ? new PersonalPrefRecord<string>(key, "") : new PlayerPrefRecord<string>(key, "");
        myDefaultValue = defaultValue;
        myParentKey = parentKey;
        if (ReadPlain(playerPrefKey) is { } plain) Write(new SavedObject { mySaveSavedValue = plain, isEnabled = true });
        Preferences.Current.Delete(playerPrefKey);
    }

    SavedObject Saved
    {
        get
        {
            var text = stored.p_Value;
            if (read is not null && text == readFrom) return read;
            if (StoredJson.Read<SavedObject>(text, $"The setting '{stored.Key}' cannot be read and starts anew:", format) is { } found) (read, readFrom) = (found, text);
            else Write(new SavedObject { mySaveSavedValue = myDefaultValue, isEnabled = true });
            return read!;
        }
    }

    public U? GetValue<U>()
    {
        try
        {
            object value = Saved.mySaveSavedValue;
            if (value is U same) return same;
            if (typeof(U).IsEnum) throw new InvalidCastException($"A {typeof(T).Name} is no {typeof(U).Name}.");
            if (value is Enum) value = Convert.ToInt32(value, CultureInfo.InvariantCulture);
            return (U)Convert.ChangeType(value, typeof(U), CultureInfo.InvariantCulture);
        }
        catch (Exception exception) when (exception is InvalidCastException or FormatException or OverflowException)
        {
            AppRun.Current.Log.Error($"AppSettingsPlayerPref.GetValue() Unable to convert type={typeof(U)} to type={typeof(T)}! "
                + $"Return default value={default(U)} exception={exception.Message}");
            return default;
        }
    }

    public bool SetValue<U>(U value)
    {
        if (value is not T fitting)
        {
            AppRun.Current.Log.Error($" Type Miss Match {typeof(T)} cannot be saved as {typeof(U)}");
            return false;
        }
        Saved.mySaveSavedValue = fitting;
        Save();
        return true;
    }

    public bool GetIsEnabled() => Saved.isEnabled && (string.IsNullOrEmpty(myParentKey) || AppSettings.GetEnabledForSetting(myParentKey));

    public void SetIsEnabled(bool state, bool saveState)
    {
        Saved.isEnabled = state;
        if (saveState) Save();
    }

    public void ResetSetting() => SetValue(myDefaultValue);

    // An earlier version kept the bare value under the bare key. It is taken over once.
    static T? ReadPlain(string key)
    {
        var record = new PlayerPrefRecord<T>(key);
        return record.Exists() ? record.p_Value : null;
    }

    void Write(SavedObject value)
    {
        read = value;
        stored.p_Value = readFrom = JsonSerializer.Serialize(value, format);
    }

    // what the person has set survives even if the app is killed in the next moment
    void Save()
    {
        Write(Saved);
        _ = Preferences.Current.Save();
    }
}
