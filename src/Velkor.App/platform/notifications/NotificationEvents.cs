namespace Velkor.Notifications;

/// <summary>All notices were switched on or off.</summary>
public sealed record NotificationsDisabledEvent(bool Enabled) : IEvent;

/// <summary>One of the kinds of news that the backend sends was switched on or off.</summary>
public sealed record PushNotificationToggledEvent : IEvent;

/// <summary>Notices of a kind were switched off: those that wait are taken back.</summary>
public sealed record FusionNotificationsDisabledEvent : IEvent;
public sealed record ShortFusionNotificationsDisabledEvent : IEvent;
public sealed record WheelNotificationsDisabledEvent : IEvent;
public sealed record CoinNotificationsDisabledEvent : IEvent;
public sealed record MysteryBoxNotificationsDisabledEvent : IEvent;

/// <summary>Asks for a notice at once.</summary>
public sealed record ShowTextNotificationEvent(string Title, string Body, string? DeepLink) : IEvent;
