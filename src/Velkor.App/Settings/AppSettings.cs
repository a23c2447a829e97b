using Velkor.Caching;

namespace Velkor.Settings;

/// <summary>
/// The person's own settings, found by key. Each has a value and an enabled flag that can hang on another setting: switching notifications off
/// disables every kind of them and forgets none of the choices below.
/// </summary>
public sealed partial class AppSettings : StartupSingleton<AppSettings>, IStartupSystemAsync
{
    static readonly RunSlot<Dictionary<string, IAppSettingsPlayerPref>> registry = new();

    static Dictionary<string, IAppSettingsPlayerPref> AppSettingsDictionary => registry.Get(CreateSettings);

    /// <summary>The value of a setting; the zero value, with a line in the log, when there is no such setting.</summary>
    public static T? GetValueForSetting<T>(string key)
    {
        if (AppSettingsDictionary.TryGetValue(key, out var setting)) return setting.GetValue<T>();
        AppRun.Current.Log.Error($"There is no setting '{key}'.");
        return default;
    }

    /// <summary>Stores and saves a value. False when there is no such setting, or none of this kind.</summary>
    public static bool SetValueForSetting<T>(string key, T value) => Find(key)?.SetValue(value) ?? false;

    public static bool GetEnabledForSetting(string key) => Find(key)?.GetIsEnabled() ?? false;

    public static void SetEnabledForSetting(string key, bool state) => Find(key)?.SetIsEnabled(state, saveState: true);

    /// <summary>Whether a switch is on, and everything that it hangs on.</summary>
    public static bool IsAllowed(string key) => GetValueForSetting<bool>(key) && GetEnabledForSetting(key);

    /// <summary>Turns a switch. What hangs on it keeps its own choices.</summary>
    public static void Turn(string key, bool isOn)
    {
        SetValueForSetting(key, isOn);
        SetEnabledForSetting(key, isOn);
    }

    public async Task<bool> StartupAsync()
    {
        if (Preferences.Current.Has(LEGACY_SOUND_ON))
        {
            SetValueForSetting(SOUND_EFFECT_ENABLED, Preferences.Current.GetInt(LEGACY_SOUND_ON) == 1);
            Preferences.Current.Delete(LEGACY_SOUND_ON);
        }
        await Wait.NextFrame();
        return true;
    }

    static IAppSettingsPlayerPref? Find(string key)
    {
        if (AppSettingsDictionary.TryGetValue(key, out var setting)) return setting;
        AppRun.Current.Log.Error($"AppSettings.SetValueForSetting() Exception=There is no setting '{key}'.");
        return null;
    }

    static Dictionary<string, IAppSettingsPlayerPref> CreateSettings()
    {
        var settings = new Dictionary<string, IAppSettingsPlayerPref>();
        // how the app moves and sounds belongs to the device, and what people are told to them
        Add(TOUCH_SENSITIVITY, 1.0, isPersonal: false);
        Add(CACHE_MODE_KEY, CacheMode.Medium, isPersonal: false);
        foreach (var key in (string[])[CARD_REVEAL_EFFECT_ENABLED, HOME_SCREEN_TILT_EFFECT_ENABLED, SOUND_EFFECT_ENABLED, VIBRATION_EFFECT_ENABLED]) Add(key, true, isPersonal: false);
        foreach (var key in (string[])[TOOL_TIP_EFFECT_ENABLED, PROGRESS_SUMMARY_ENABLED, TOASTERS_ENABLED, RECEIVE_EMAILS_ENABLED, ALLOW_NOTIFICATIONS]) Add(key, true);
        foreach (var key in (string[])[ALLOW_FUSION_NOTIFICATIONS, ALLOW_MYSTERY_BOX_NOTIFICATIONS, ALLOW_COIN_NOTIFICATIONS, ALLOW_WHEEL_NOTIFICATIONS,
            ALLOW_TRADE_NOTIFICATIONS, ALLOW_NEW_FOLLOWER_NOTIFICATIONS, ALLOW_REPLY_COMMENT_NOTIFICATIONS, ALLOW_AWARD_CLAIMABLE_NOTIFICATIONS,
            ALLOW_MAIL_RECEIVED_NOTIFICATIONS, ALLOW_TIMELINE_POST_LIKED_NOTIFICATIONS]) Add(key, true, ALLOW_NOTIFICATIONS);
        Add(ALLOW_SHORT_FUSION_NOTIFICATIONS, false, ALLOW_FUSION_NOTIFICATIONS);
        foreach (var key in (string[])[ALLOW_TRADE_ACCEPTED_NOTIFICATIONS, ALLOW_TRADE_DECLINED_NOTIFICATIONS, ALLOW_TRADE_INCOMING_NOTIFICATIONS])
            Add(key, true, ALLOW_TRADE_NOTIFICATIONS);
        return settings;

        void Add<T>(string key, T fallback, string? parent = null, bool isPersonal = true) where T : struct =>
            settings.Add(key, new AppSettingsPlayerPref<T>(fallback, key, parent, isPersonal));
    }
}
