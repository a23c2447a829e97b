using Velkor.UI;

namespace Velkor;

/// <summary>The inbox, with its tabs.</summary>
public static partial class LayoutDefinitions
{
    public enum MailTabs { Default = -1, Threads, Inbox, Articles }

    static ScreenEntry notificationsData => new(Navigator.NotificationsMain, "NavMenu/NOTIFICATIONS", FeatureStateSettings.FEATURE_KEY_INBOX);

    /// <param name="startingTab">A place in the list of tabs.</param>
    public static LayoutTemplateData GetMailScreen(int startingTab, IReadOnlyList<MailTabs> tabs) => Tabbed(startingTab, [.. tabs.Select(tab => tab switch
    {
        MailTabs.Articles => articleData with { Activity = ActivityType.Articles },
        MailTabs.Inbox => notificationsData with { Activity = ActivityType.Mail },
        MailTabs.Threads => threadsInboxData with { Activity = ActivityType.Threads },
        _ => throw new ArgumentOutOfRangeException(nameof(tabs), tab, "The mail has no such tab."),
    })]);
}
