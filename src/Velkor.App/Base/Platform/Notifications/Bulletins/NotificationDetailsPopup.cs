using Velkor.Notifications;

namespace Velkor;

/// <summary>One of the news in full; it can be taken off the list here.</summary>
public sealed class NotificationDetailsPopup : PopupPanel
{
    public void Init(string title, string details, string date, string identifier)
    {
        SetTitle(title);
        SetMessage(details);
        SetDateText(date);
        SetConfirmText(I2Loc.Get("Common/CLOSE"));
        SetCancelText(I2Loc.Get("Common/DELETE"), reactOnEscape: false);
        SetCancelCallback(() => GlobalEventDispatcher.Instance?.dispatcher.Dispatch(new DeleteNotificationEvent(identifier)));
    }
}

public sealed partial class PopupManager
{
    /// <summary>Shows one of the news of the person's list.</summary>
    public NotificationDetailsPopup? NotificationDetailsPopup(string title, string details, string publishDate, string id) =>
        Open<NotificationDetailsPopup>(PopupKind.NotificationDetails, popup => popup.Init(title, details, publishDate, id));
}
