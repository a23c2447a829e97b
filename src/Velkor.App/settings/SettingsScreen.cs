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

    public static void Build(SceneObject screen) => screen.Add<SettingsScreen>().page = screen.AddScrollingPage();

    protected override void OnEnable()
    {
        GlobalEventDispatcher.Instance?.dispatcher.AddListener<LanguageChangedEvent>(Refill);
        Refill(null);
    }

    protected override void OnDisable() => GlobalEventDispatcher.Instance?.dispatcher.RemoveListener<LanguageChangedEvent>(Refill);

    void Refill(LanguageChangedEvent? _)
    {
        page.Clear();
        page.AddListRow(MaterialIconKind.Translate, I2Loc.Get("Settings/LANGUAGES"), null, () => Run(_ => ChooseLanguage()), NameOf(Localization.Current.Language));
        page.AddSwitch(I2Loc.Get("Settings/SOUND_EFFECTS"), SoundManager.IsSoundOn, SoundManager.SetSoundOn, icon: MaterialIconKind.VolumeHigh);
        AddVisuals("Settings/CELEBRATION_EFFECTS", KeyType.CollectibleRedemptionFX, MaterialIconKind.Creation);
        page.AddSwitch(I2Loc.Get("Settings/NOTIFICATIONS"), AppSettings.GetValueForSetting<bool>(AppSettings.ALLOW_NOTIFICATIONS), SetNotifications,
            icon: MaterialIconKind.BellOutline);
        page.AddSwitch(I2Loc.Get("Settings/TOASTERS"), AppSettings.GetValueForSetting<bool>(AppSettings.TOASTERS_ENABLED),
            static isOn => AppSettings.SetValueForSetting(AppSettings.TOASTERS_ENABLED, isOn), icon: MaterialIconKind.MessageAlertOutline);
        if (PrivacyManager.IsEnabled)
            page.AddListRow(MaterialIconKind.ShieldAccountOutline, I2Loc.Get("Settings/PRIVACY_TITLE"), null, static () => PrivacyManager.Instance?.ForceShowPrivacyPopup(backButtonEnabled: true));
        page.AddLine();
        page.AddListRow(MaterialIconKind.HelpCircleOutline, I2Loc.Get("Common/Support"), null, AppSettings.ShowHelpShiftConversation);
        Document(MaterialIconKind.AccountGroupOutline, "Settings/COMMUNITY_POLICY", "GuidelinesURL");
        Document(MaterialIconKind.FileDocumentOutline, "Settings/TERMS_OF_SERVICE", "TermsOfServiceURL");
        Document(MaterialIconKind.ShieldLockOutline, "Settings/PRIVACY_POLICY", "PrivacyPolicyURL");
        page.AddLine();
        page.AddListRow(MaterialIconKind.Logout, I2Loc.Get("Profiles/SIGN_OUT"), null, Login.SignOut.Ask);
        page.AddQuietText(I2Loc.Get("Settings/VERSION_WITH_PARAMS", GameConfig.ApplicationVersion), align: TextAlign.Centre);
    }

    void AddVisuals(string term, KeyType type, MaterialIconKind icon)
    {
        if (AdjustableVisualManager.Instance is not { } visuals) return;
        page.AddSwitch(I2Loc.Get(term), visuals.GetValue(type), isOn => visuals.SetValue(type, isOn), I2Loc.Get(term + "_TEXT"), icon);
    }

    static void SetNotifications(bool isOn)
    {
        AppSettings.SetValueForSetting(AppSettings.ALLOW_NOTIFICATIONS, isOn);
        AppSettings.SetEnabledForSetting(AppSettings.ALLOW_NOTIFICATIONS, isOn);
        GlobalEventDispatcher.Existing.dispatcher.Dispatch(new NotificationsDisabledEvent(isOn));
    }

    void Document(MaterialIconKind icon, string term, string setting) =>
        page.AddListRow(icon, I2Loc.Get(term), null, () => WebBrowserView.LaunchURL(ConfigManager.Get(ConfigSection.URLs, setting, "")));

    static string NameOf(Language language) => I2Loc.Get("Settings/LANGUAGE_" + language.Name.ToUpperInvariant());

    static async Task ChooseLanguage()
    {
        Language? chosen = null;
        var buttons = Language.All.Select(language => new PopupButtonData(NameOf(language), () => chosen = language,
            language == Localization.Current.Language ? PopupButtonData.Style.Standard : PopupButtonData.Style.Muted));
        var popup = PopupManager.Instance?.ShowConfigurablePopup(new(I2Loc.Get("Settings/LANGUAGES"), "", static () => { }, [.. buttons]));
        if (popup is not null) await popup.Ended;
        if (chosen is not null) LocalizationManager.Instance.ChooseLanguage(chosen);
    }
}
