using Material.Icons;
using Velkor.Notifications;
using static Velkor.FeatureStateSettings;
using static Velkor.Settings.AppSettings;

namespace Velkor.Settings;

/// <summary>What people want to hear of while they do something else: one switch for everything, and below it the kinds.</summary>
static class NoticeSettings
{
    public static SettingSwitch All => new("OnDeviceNotifications", "Settings/NOTIFICATIONS", MaterialIconKind.BellOutline,
        static () => GetValueForSetting<bool>(ALLOW_NOTIFICATIONS) && PushNotificationsManager.AreNotificationsAuthorized, TurnAll)
    {
        Below =
        [
            Of("MysteryBoxNotifications", "MYSTERY_BOX", MaterialIconKind.PackageVariantClosed, ALLOW_MYSTERY_BOX_NOTIFICATIONS, "mystery_box_notifications") with { Exists = Has(FEATURE_KEY_MYSTERY_BOX_REWARD) },
            Of("CoinNotifications", "COINS", MaterialIconKind.GiftOutline, ALLOW_COIN_NOTIFICATIONS, "daily_free_coin_notifications") with { Exists = Has(FEATURE_KEY_COINS_REWARD) },
            Of("WheelNotifications", "WHEEL", MaterialIconKind.TicketOutline, ALLOW_WHEEL_NOTIFICATIONS, "wheel_notifications") with { Exists = Has(FEATURE_KEY_SPIN) },
            Of("CraftingNotifications", "CRAFTS", MaterialIconKind.Anvil, ALLOW_FUSION_NOTIFICATIONS, "fusion_notifications") with
            {
                Exists = Has(FEATURE_KEY_FUSION),
                Below = [Of("IncludeShortCraftingNotifications", "SHORT_CRAFTS", MaterialIconKind.TimerSandEmpty, ALLOW_SHORT_FUSION_NOTIFICATIONS, "short_fusion_notifications")],
            },
            News("TradeNotifications", "TRADES", MaterialIconKind.SwapHorizontal, ALLOW_TRADE_NOTIFICATIONS, "trade_notifications") with
            {
                Exists = Has(FEATURE_KEY_TRADE),
                Below =
                [
                    News("TradeIncomingNotifications", "TRADE_OFFERS", MaterialIconKind.CallReceived, ALLOW_TRADE_INCOMING_NOTIFICATIONS, "trade_incoming_notifications"),
                    News("TradeAcceptedNotifications", "TRADES_ACCEPTED", MaterialIconKind.Check, ALLOW_TRADE_ACCEPTED_NOTIFICATIONS, "trade_accept_notifications"),
                    News("TradeRejectedNotifications", "TRADES_DECLINED", MaterialIconKind.Close, ALLOW_TRADE_DECLINED_NOTIFICATIONS, "trade_declined_notifications"),
                ],
            },
            News("NewFollowerNotifications", "FOLLOWERS", MaterialIconKind.AccountPlusOutline, ALLOW_NEW_FOLLOWER_NOTIFICATIONS, "new_follower_notifications"),
            News("ReplyCommentNotifications", "REPLIES", MaterialIconKind.CommentOutline, ALLOW_REPLY_COMMENT_NOTIFICATIONS, "reply_comment_notifications") with { Exists = Has(FEATURE_KEY_FEED) },
            News("TimelinePostNotifications", "LIKES", MaterialIconKind.HeartOutline, ALLOW_TIMELINE_POST_LIKED_NOTIFICATIONS, "timeline_post_like_notifications") with
            {
                Exists = GameConfig.HasCollectorTimelineFor(GameConfig.Bundle) && Has(FEATURE_KEY_COLLECTOR_TIMELINE),
            },
            News("AwardClaimableNotifications", "AWARDS", MaterialIconKind.TrophyOutline, ALLOW_AWARD_CLAIMABLE_NOTIFICATIONS, "claimable_award_notifications") with { Exists = Has(FEATURE_KEY_AWARDS) },
            News("MailReceivedNotifications", "MAIL", MaterialIconKind.EmailOutline, ALLOW_MAIL_RECEIVED_NOTIFICATIONS, "new_mail_notifications") with { Exists = Has(FEATURE_KEY_INBOX) },
        ],
    };

    static bool Has(string feature) => GetFeatureState(feature) != FeatureState.Off;

    static SettingSwitch Of(string parameter, string term, MaterialIconKind icon, string key, string name, Action? changed = null) =>
        SettingSwitch.Of(parameter, $"Settings/NOTICE_{term}", icon, key, name, changed);

    /// <summary>News that the server sends: it has to know who wants them.</summary>
    static SettingSwitch News(string parameter, string term, MaterialIconKind icon, string key, string name) =>
        Of(parameter, term, icon, key, name, static () => GlobalEventDispatcher.Existing.dispatcher.Dispatch(new PushNotificationToggledEvent()));

    static async Task TurnAll(bool isOn)
    {
        if (isOn && !PushNotificationsManager.AreNotificationsAuthorized && !await PushNotificationsManager.RequestNotificationsAuthorizationAsync(showSettingsOnFail: true)) return;
        Turn(ALLOW_NOTIFICATIONS, isOn);
        GlobalEventDispatcher.Existing.dispatcher.Dispatch(new NotificationsDisabledEvent(isOn));
        AnalyticsManager.Instance?.TrackSettingsChangedEvent("notifications", $"{isOn}");
    }
}
