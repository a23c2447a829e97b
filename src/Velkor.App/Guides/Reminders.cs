using Velkor.Settings;
using static Velkor.Settings.AppSettings;

namespace Velkor.Guides;

/// <summary>Whether the app may say when the next box is ready: the same switch as in the settings.</summary>
static class Reminders
{
    public static void Allow(bool areWanted)
    {
        Turn(ALLOW_MYSTERY_BOX_NOTIFICATIONS, areWanted);
        if (areWanted && !NoticeSettings.All.IsOn()) RoutineManager.Start(static _ => NoticeSettings.All.Turn(true));
    }
}
