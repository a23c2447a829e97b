using Material.Icons;
using Velkor.Browser;
using Velkor.Core.AdjustableVisuals;
using Velkor.Engine.Text;
using Velkor.Notifications;
using Velkor.Privacy;
using Velkor.UI;

namespace Velkor.Settings;

/// <summary>What the person can set so far, and the texts about the app.</summary>
public sealed class SettingsScreen : Component
{
    SceneObject page = null!;

    public static void Build(SceneObject screen) => screen.Add<SettingsScreen>().page = screen.AddScrollingPage(Space.OneAndHalf);

    protected override void OnEnable()
    {
        this.HearWhileActive<LanguageChangedEvent>(_ => Refill());
        Refill();
    }

    void Refill()
    {
        page.Clear();
        var play = page.AddRows(I2Loc.Get("Settings/GROUP_PLAY"));
        play.AddListRow(MaterialIconKind.Translate, I2Loc.Get("Settings/LANGUAGES"), null, ChooseLanguage, NameOf(Localization.Current.Language));
        play.AddSwitch(I2Loc.Get("Settings/SOUND_EFFECTS"), SoundManager.IsSoundOn, SoundManager.SetSoundOn, icon: MaterialIconKind.VolumeHigh);
        AddVisuals(play, "Settings/CELEBRATION_EFFECTS", KeyType.CollectibleRedemptionFX, MaterialIconKind.Creation);
        var own = page.AddRows(I2Loc.Get("Settings/GROUP_YOU"));
        own.AddSwitch(I2Loc.Get("Settings/NOTIFICATIONS"), AppSettings.GetValueForSetting<bool>(AppSettings.ALLOW_NOTIFICATIONS), SetNotifications,
            icon: MaterialIconKind.BellOutline);
        own.AddSwitch(I2Loc.Get("Settings/TOASTERS"), AppSettings.GetValueForSetting<bool>(AppSettings.TOASTERS_ENABLED),
            static isOn => AppSettings.SetValueForSetting(AppSettings.TOASTERS_ENABLED, isOn), icon: MaterialIconKind.MessageAlertOutline);
        if (PrivacyManager.IsEnabled)
            own.AddListRow(MaterialIconKind.ShieldAccountOutline, I2Loc.Get("Settings/PRIVACY_TITLE"), null, static () => PrivacyManager.Instance?.ForceShowPrivacyPopup(backButtonEnabled: true));
        own.AddListRow(MaterialIconKind.Logout, I2Loc.Get("Profiles/SIGN_OUT"), null, Login.SignOut.Ask);
        var help = page.AddRows(I2Loc.Get("Settings/GROUP_HELP"));
        help.AddListRow(MaterialIconKind.HelpCircleOutline, I2Loc.Get("Common/Support"), null, AppSettings.ShowHelpShiftConversation);
        AddDocument(help, MaterialIconKind.AccountGroupOutline, "Settings/COMMUNITY_POLICY", "GuidelinesURL");
        AddDocument(help, MaterialIconKind.FileDocumentOutline, "Settings/TERMS_OF_SERVICE", "TermsOfServiceURL");
        AddDocument(help, MaterialIconKind.ShieldLockOutline, "Settings/PRIVACY_POLICY", "PrivacyPolicyURL");
        page.AddQuietText(I2Loc.Get("Settings/VERSION_WITH_PARAMS", GameConfig.ApplicationVersion), align: TextAlign.Centre);
    }

    static void AddVisuals(SceneObject rows, string term, KeyType type, MaterialIconKind icon)
    {
        if (AdjustableVisualManager.Instance is not { } visuals) return;
        rows.AddSwitch(I2Loc.Get(term), visuals.GetValue(type), isOn => visuals.SetValue(type, isOn), I2Loc.Get(term + "_TEXT"), icon);
    }

    static void SetNotifications(bool isOn)
    {
        AppSettings.SetValueForSetting(AppSettings.ALLOW_NOTIFICATIONS, isOn);
        AppSettings.SetEnabledForSetting(AppSettings.ALLOW_NOTIFICATIONS, isOn);
        GlobalEventDispatcher.Existing.dispatcher.Dispatch(new NotificationsDisabledEvent(isOn));
    }

    static void AddDocument(SceneObject rows, MaterialIconKind icon, string term, string setting) =>
        rows.AddListRow(icon, I2Loc.Get(term), null, () => WebBrowserView.LaunchURL(ConfigManager.Get(ConfigSection.URLs, setting, "")));

    static string NameOf(Language language) => I2Loc.Get("Settings/LANGUAGE_" + language.Name.ToUpperInvariant());

    static void ChooseLanguage()
    {
        var current = Language.All.ToList().IndexOf(Localization.Current.Language);
        PopupManager.Instance?.InstantiateMenuPopup(Language.All.Select(static language => new Choice(NameOf(language))),
            static index => LocalizationManager.Instance.ChooseLanguage(Language.All[index]), index: current, title: I2Loc.Get("Settings/LANGUAGES"));
    }
}
