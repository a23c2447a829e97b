using Material.Icons;
using Velkor.Privacy;
using Velkor.Profile;
using Velkor.UI;

namespace Velkor.Settings;

/// <summary>What concerns the person themselves.</summary>
static class AccountSettings
{
    static ProfileModel? Own => ProfileManager.Instance?.Current;

    public static SettingSwitch Emails => new("ReceiveEmails", "Settings/RECEIVE_EMAILS", MaterialIconKind.EmailNewsletter, static () => Own?.EmailOptIn == true, TurnEmails);

    public static void AddTo(SceneObject rows, List<SwitchRow?> switches)
    {
        if (Own is { HasConfirmedEmail: true })
        {
            AppSettings.SetValueForSetting(AppSettings.RECEIVE_EMAILS_ENABLED, Own.EmailOptIn == true);
            switches.Add(SwitchRow.Add(rows, Emails));
        }
        // whoever has mistyped their address must be able to change it before it is confirmed
        if (Own is { IsGuest: false }) rows.AddWay("ChangeEmail", "Change_Email", MaterialIconKind.At, "Settings/CHANGE_EMAIL", EmailChange.Ask);
        rows.AddWay("BlockedUsers", "BlockedUsers", MaterialIconKind.AccountCancelOutline, "Common/BLOCKED_USERS", static () => PeopleScreen.Open(ListType.Ignored, OwnProfile.Current.Model));
        if (PrivacyManager.IsEnabled)
            rows.AddWay("PrivacyPreferences", "PrivacyPreferences", MaterialIconKind.ShieldAccountOutline, "Settings/PRIVACY_TITLE", static () => PrivacyManager.Instance?.ForceShowPrivacyPopup(backButtonEnabled: true));
        rows.AddListRow(MaterialIconKind.Logout, I2Loc.Get("Profiles/SIGN_OUT"), null, Login.SignOut.Ask);
        if (SettingRows.IsShown("RequestAccountDeletion")) rows.AddListRow(MaterialIconKind.DeleteOutline, I2Loc.Get("Settings/REQUEST_ACCOUNT_DELETION_HEADER"), null, AskForDeletion);
    }

    static async Task TurnEmails(bool isOn)
    {
        await Busy.While(async () => await ProfileService.Instance.PostEmailOptInChoiceAsync(isOn) && await ProfileManager.Existing.RefreshCurrentProfile(pullAgainToUpdateCollectionScore: false));
        var isNow = Emails.IsOn();
        AnalyticsManager.Instance?.TrackSettingsChangedEvent("receive_emails", $"{isNow}");
        AppSettings.SetValueForSetting(AppSettings.RECEIVE_EMAILS_ENABLED, isNow);
    }

    static void AskForDeletion() => PopupManager.Instance?.ShowConfigurablePopup(new(
        I2Loc.Get("Settings/REQUEST_ACCOUNT_DELETION_HEADER"), I2Loc.Get("Settings/REQUEST_ACCOUNT_DELETION_DESC"), static () => { },
        [
            new(I2Loc.Get("Common/Cancel"), null, PopupButtonData.Style.Muted, TriggerOnBack: true),
            new(I2Loc.Get("Common/Continue"), static () =>
            {
                SettingRows.Count("RequestAccountDeletion");
                SettingRows.Read(ConfigManager.Get(ConfigSection.URLs, "RequestAccountDeletionURL", ""));
            }),
        ]));
}
