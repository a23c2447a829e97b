namespace Velkor.Notifications;

public sealed partial class PushNotificationsManager
{
    /// <summary>Whether the system lets the app show notices.</summary>
    public static bool AreNotificationsAuthorized => SystemNotices.Permission == NoticePermission.Allowed;

    public static bool IsNotificationsAuthorizationNotDetermined => SystemNotices.Permission == NoticePermission.NotRequested;
    public static bool IsNotificationsAuthorizationDeniedDontAskAgain => SystemNotices.Permission == NoticePermission.DeniedForGood;

    /// <summary>Asks whether notices are allowed. Call it when somebody has said that they want some, never by itself.</summary>
    /// <param name="showSettingsOnFail">Shows whoever has refused before where they can change that.</param>
    public static async Task<bool> RequestNotificationsAuthorizationAsync(bool showSettingsOnFail)
    {
        var mayAsk = (IsNotificationsAuthorizationNotDetermined && ConfigManager.Get(ConfigSection.Notifications, "RequestNotificationsAuthorization", true))
            || (ConfigManager.Get(ConfigSection.Notifications, "RetryNotificationsAuthorization", false) && !IsNotificationsAuthorizationDeniedDontAskAgain);
        if (mayAsk) await SystemNotices.Ask();
        if (!AreNotificationsAuthorized && showSettingsOnFail && (mayAsk || await OffersSettings())) await SystemNotices.OpenSettings();
        GELog.Log($"Notifications Authorization status = {SystemNotices.Permission}");
        return AreNotificationsAuthorized;
    }

    static async Task<bool> OffersSettings()
    {
        var popup = PopupManager.Instance?.Instantiate(I2Loc.Get("Settings/MSG_ENABLE_ANDROID_NOTIFICATIONS"), I2Loc.Get("Settings/TITLE_ENABLE_NOTIFICATIONS"),
            I2Loc.Get("Settings/GRANT_PERMISSION"), I2Loc.Get("Common/Cancel"));
        return popup is not null && await popup.Ended == PopupEnd.Confirmed;
    }
}
