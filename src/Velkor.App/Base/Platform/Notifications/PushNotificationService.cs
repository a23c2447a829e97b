using System.Text.Json.Serialization;
using Velkor.Services;

namespace Velkor.Notifications;

/// <summary>Which news the backend sends to the person's devices.</summary>
public sealed record NotificationSettings
{
    public bool TradeReceived { get; init; }
    public bool TradeAccepted { get; init; }
    public bool TradeDeclined { get; init; }
    public bool FollowReceived { get; init; }
    public bool FeedCommentReplied { get; init; }
    public bool SetAwardGranted { get; init; }
    public bool MailReceived { get; init; }

    [JsonPropertyName("social_post_liked")]
    public bool TimelinePostLiked { get; init; }

    /// <summary>Has no switch of its own, and goes with all others.</summary>
    public bool ContestFinished { get; init; }
}

sealed class PushNotificationService : Service<PushNotificationService>
{
    public async Task<bool> RegisterEndpointAsync(string messagingToken, CancellationToken token) =>
        (await Post("users://notification_preferences/register", new { DeviceId = SystemUtils.s_DeviceId, Token = messagingToken }, token)).IsSuccess;

    /// <summary>None when they could not be had.</summary>
    public async Task<NotificationSettings?> GetSettings(CancellationToken token) =>
        (await Get<SettingsAnswer>("users://notification_preferences/get_notification_settings", token)).Data?.NotificationPreference?.NotificationSettings;

    public async Task<bool> UpdateSettings(NotificationSettings settings) =>
        (await Post("users://notification_preferences/update_settings", new { Settings = settings })).IsSuccess;

    sealed record SettingsAnswer(Preference? NotificationPreference);
    sealed record Preference(NotificationSettings? NotificationSettings);
}
