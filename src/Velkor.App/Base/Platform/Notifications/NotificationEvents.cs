namespace Velkor.Notifications;

/// <summary>All notices were switched on or off.</summary>
public sealed record NotificationsDisabledEvent(bool Enabled) : IEvent;

/// <summary>One of the kinds of news that the backend sends was switched on or off.</summary>
public sealed record PushNotificationToggledEvent : IEvent;

/// <summary>Asks for a notice at once.</summary>
public sealed record ShowTextNotificationEvent(string Title, string Body, string? DeepLink) : IEvent;
