using System.Globalization;
using System.Text;
using Material.Icons;
using Velkor.UI;

namespace Velkor.Settings;

/// <summary>Where people find help, and the rules.</summary>
static class HelpSettings
{
    public static void AddTo(SceneObject rows)
    {
        if (SettingRows.IsShown("GuidesAndFaqs"))
            rows.AddListRow(MaterialIconKind.HelpCircleOutline, I2Loc.Get("Settings/FAQ"), null, static () =>
            {
                AnalyticsManager.Instance?.TrackEvent("help.howto");
                SettingRows.Read(I2Loc.Get("Game/FAQ_URL"));
            });
        rows.AddWay("Support", "Support", MaterialIconKind.Lifebuoy, "Common/Support", AppSettings.ShowHelpShiftConversation);
        rows.AddWay("PromoCode", "PromoCodeRedemptions", MaterialIconKind.TicketPercentOutline, "Settings/CODES", static () => SettingRows.Read(I2Loc.Get("Common/PROMO_CODE_REDEMPTION_LINK")));
        rows.AddDocument("CommunityPolicy", MaterialIconKind.AccountGroupOutline, "Settings/COMMUNITY_POLICY", "GuidelinesURL");
        rows.AddDocument("TermsOfService", MaterialIconKind.FileDocumentOutline, "Settings/TERMS_OF_SERVICE", "TermsOfServiceURL");
        rows.AddDocument("PrivacyPolicy", MaterialIconKind.ShieldLockOutline, "Settings/PRIVACY_POLICY", "PrivacyPolicyURL");
        if (SettingRows.IsShown("DoNotSellMyInfo")) rows.AddListRow(MaterialIconKind.HandBackLeftOutline, I2Loc.Get("Settings/DO_NOT_SELL_MY_INFO"), null, AskNotToSell);
        // as long as there are any
        if (ConfigManager.Get(ConfigSection.URLs, "QurelAppsURL", "") is { Length: > 0 } apps)
            rows.AddWay("QurelApps", "qurel_apps", MaterialIconKind.Apps, "Settings/OTHER_APPS", () => Addresses.Open(apps));
    }

    static void AskNotToSell() => PopupManager.Instance?.ShowConfigurablePopup(new(I2Loc.Get("Common/NOTICE"), I2Loc.Get("Settings/DO_NOT_SELL_MY_INFO_DESC"), static () => { },
    [
        new(I2Loc.Get("Common/Cancel"), null, PopupButtonData.Style.Muted, TriggerOnBack: true),
        new(I2Loc.Get("Common/Support"), static () =>
        {
            SettingRows.Count("Support");
            AppSettings.ShowHelpShiftConversation();
        }, PopupButtonData.Style.Muted),
        new(I2Loc.Get("Common/Continue"), WriteNotToSell),
    ]));

    static void WriteNotToSell()
    {
        SettingRows.Count("DontSellMyInfo");
        var own = ProfileManager.Instance?.Current;
        var text = new StringBuilder("Reason for contacting us: \n\n\n");
        text.Append(CultureInfo.InvariantCulture, $"Username: {own?.Username}\nApp: {GameConfig.BundleString}\n");
        if (own?.Email is { Length: > 0 } email) text.Append(CultureInfo.InvariantCulture, $"Account email: {email}\n");
        text.Append(CultureInfo.InvariantCulture, $"Auth type: {own?.AuthType}");
        EmailUtility.SendEmail(I2Loc.Get("Profiles/PRIVACY_POLICY_EMAIL"), "Do not Sell My Info", text.ToString());
    }
}
