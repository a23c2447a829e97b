using Material.Icons;
using Velkor.Core.AdjustableVisuals;
using Velkor.Engine.Text;
using Velkor.UI;

namespace Velkor.Settings;

/// <summary>Everything that people can set, and the texts about the app.</summary>
public sealed class SettingsScreen : Component, IFocusWatcher
{
    const float SlowestHand = 0.4f, FastestHand = 1.6f;
    const double HandRests = 0.25;

    readonly List<SwitchRow?> switches = [];
    SceneObject page = null!;
    Button language = null!;

    bool hasEmail;

    /// <summary>How fast cards shall turn, as long as the handle has not come to rest.</summary>
    double? sensitivity;
    Routine? waiting;

    public static void Build(SceneObject screen) => screen.Add<SettingsScreen>().page = screen.AddScrollingPage(Space.OneAndHalf);

    protected override void OnEnable()
    {
        this.HearWhileActive<LanguageChangedEvent>(_ =>
        {
            Refill();
            if (Stage.Input.Selection.IsByKeyboard) language.Select();
        });
        OwnProfile.Current.Changed.Add(FollowAccount);
        Refill();
    }

    protected override void OnDisable()
    {
        OwnProfile.Current.Changed.Remove(FollowAccount);
        KeepSensitivity();
    }

    // whoever has just confirmed their address has more to choose, and something may have been switched on another device
    void FollowAccount()
    {
        if (ProfileManager.Instance?.Current is { } own && own.HasConfirmedEmail != hasEmail) Refill();
        else Show();
    }

    // the system's own settings may have been changed meanwhile
    public void OnApplicationFocus(bool focused)
    {
        if (focused) Show();
    }

    void Show()
    {
        foreach (var row in switches) row.Live()?.Show();
    }

    void Refill()
    {
        page.Clear();
        switches.Clear();
        hasEmail = ProfileManager.Instance?.Current?.HasConfirmedEmail == true;
        AccountSettings.AddTo(page.AddRows(I2Loc.Get("Settings/GROUP_YOU")), switches);
        FillPlay(page.AddRows(I2Loc.Get("Settings/GROUP_PLAY")));
        var notices = page.AddRows(I2Loc.Get("Settings/GROUP_NOTICES"));
        Add(notices, SettingSwitch.Of("SetToastersVisibility", "Settings/TOASTERS", MaterialIconKind.MessageAlertOutline, AppSettings.TOASTERS_ENABLED, "toasters_enabled"));
        Add(notices, NoticeSettings.All);
        PictureSettings.AddTo(page.AddRows(I2Loc.Get("Settings/GROUP_PICTURES")), switches);
        HelpSettings.AddTo(page.AddRows(I2Loc.Get("Settings/GROUP_HELP")));
        if (DebugManager.IsDebugMode) DeveloperSettings.AddTo(page.AddRows("For developers"), Show);
        page.AddQuietText(I2Loc.Get("Settings/VERSION_WITH_PARAMS", GameConfig.ApplicationVersion), align: TextAlign.Centre);
        page.AddQuietText(I2Loc.Get("Common/COPYRIGHT", $"{Stage.Run.Clock.GetUtcNow().Year}"), align: TextAlign.Centre);
    }

    void Add(SceneObject rows, SettingSwitch setting) => switches.Add(SwitchRow.Add(rows, setting));

    void FillPlay(SceneObject rows)
    {
        language = rows.AddListRow(MaterialIconKind.Translate, I2Loc.Get("Settings/LANGUAGES"), null, ChooseLanguage, NameOf(Localization.Current.Language));
        Add(rows, SettingSwitch.Of("SoundEffects", "Settings/SOUND_EFFECTS", MaterialIconKind.VolumeHigh, AppSettings.SOUND_EFFECT_ENABLED, "sound_effects"));
        Add(rows, SettingSwitch.Of("Vibrations", "Settings/VIBRATION", MaterialIconKind.Vibrate, AppSettings.VIBRATION_EFFECT_ENABLED, "vibration"));
        AddVisuals(rows, "RedemptionFX", "Settings/CELEBRATION_EFFECTS", KeyType.CollectibleRedemptionFX, MaterialIconKind.Creation);
        AddVisuals(rows, "AmbientVisuals", "Settings/AMBIENT_VISUALS", KeyType.Ambient, MaterialIconKind.Snowflake);
        Add(rows, SettingSwitch.Of("SetProgressSummary", "Settings/PROGRESS_SUMMARY", MaterialIconKind.ChartBoxOutline, AppSettings.PROGRESS_SUMMARY_ENABLED, "set_progress_summary"));
        if (SettingRows.IsShown("TouchSensitivity"))
            rows.AddSliderRow(MaterialIconKind.GestureSwipeHorizontal, I2Loc.Get("Settings/TOUCH_SENSITIVITY"),
                AppSettings.GetValueForSetting<float>(AppSettings.TOUCH_SENSITIVITY), SetSensitivity, SlowestHand, FastestHand);
    }

    void AddVisuals(SceneObject rows, string parameter, string term, KeyType type, MaterialIconKind icon)
    {
        if (AdjustableVisualManager.Instance is not { } visuals) return;
        Add(rows, new SettingSwitch(parameter, term, icon, () => visuals.GetValue(type), isOn =>
        {
            visuals.SetValue(type, isOn);
            return Task.CompletedTask;
        }));
    }

    void SetSensitivity(float value)
    {
        sensitivity = Math.Round(value, 2);
        Restart(ref waiting, async token =>
        {
            await Wait.RealSeconds(HandRests, token);
            KeepSensitivity();
        });
    }

    void KeepSensitivity()
    {
        if (sensitivity is not { } value) return;
        sensitivity = null;
        AppSettings.SetValueForSetting(AppSettings.TOUCH_SENSITIVITY, value);
        AnalyticsManager.Instance?.TrackSettingsChangedEvent("touch_sensitivity", FormattableString.Invariant($"{value}"));
    }

    static string NameOf(Language language) => I2Loc.Get("Settings/LANGUAGE_" + language.Name.ToUpperInvariant());

    static void ChooseLanguage()
    {
        var current = Language.All.ToList().IndexOf(Localization.Current.Language);
        PopupManager.Instance?.InstantiateMenuPopup(Language.All.Select(static language => new Choice(NameOf(language))), static index =>
        {
            LocalizationManager.Instance.ChooseLanguage(Language.All[index]);
            AnalyticsManager.Instance?.TrackSettingsChangedEvent("language", Language.All[index].Name.ToLowerInvariant());
        }, index: current, title: I2Loc.Get("Settings/LANGUAGES"));
    }
}
