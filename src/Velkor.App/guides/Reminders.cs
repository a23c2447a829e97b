using Velkor.Notifications;
using static Velkor.Settings.AppSettings;

namespace Velkor.Guides;

/// <summary>Whether the app may say when the next box is ready: the same switch as in the settings.</summary>
static class Reminders
{
    public static void Allow(bool areWanted)
    {
        var events = GlobalEventDispatcher.Existing.dispatcher;
        SetValueForSetting(ALLOW_MYSTERY_BOX_NOTIFICATIONS, areWanted);
        if (!areWanted) events.Dispatch(new MysteryBoxNotificationsDisabledEvent());
        else if (!GetValueForSetting<bool>(ALLOW_NOTIFICATIONS))
        {
            SetValueForSetting(ALLOW_NOTIFICATIONS, true);
            SetEnabledForSetting(ALLOW_NOTIFICATIONS, true);
            events.Dispatch(new NotificationsDisabledEvent(true));
        }
    }
}
