namespace Velkor.Notifications;

/// <summary>What reaches people while they do something else: notices of the desktop, and banners in the window.</summary>
public sealed class NotificationsFeature : Feature
{
    public override void Announce(FeatureBook book)
    {
        book.System<LocalNotificationManager>(StartupStep.Notifications, 1);
        book.System<PushNotificationsManager>(StartupStep.PushNotifications, 1);
        book.At(StartupMoment.FeaturesStarted, 20, "early choices of news", PushNotificationsManager.HearEarlyChoices);
        book.Popup(PopupKind.NotificationDetails, static root => PopupPanel.Build<NotificationDetailsPopup>(root));
        book.Scene(SceneNames.Toasters, ToasterManager.BuildScene);
    }
}
