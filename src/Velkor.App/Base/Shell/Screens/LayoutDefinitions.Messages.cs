using Velkor.UI;

namespace Velkor;

/// <summary>News, mail, and things to do.</summary>
public static partial class LayoutDefinitions
{
    public enum MailTabs { Default = -1, Threads, Inbox, Articles }

    static ScreenEntry notificationsData => new(Navigator.NotificationsMain, "NavMenu/NOTIFICATIONS", FeatureStateSettings.FEATURE_KEY_INBOX);
    static ScreenEntry threadsInboxData => new(Navigator.ThreadsInbox, "Feed/THREADS");
    static ScreenEntry threadsData => new(Navigator.Threads, "Feed/THREADS");
    static ScreenEntry prizeWheelData => new(Navigator.PrizeWheelMain, "NavMenu/PRIZE_WHEEL", FeatureStateSettings.FEATURE_KEY_SPIN);

    /// <param name="startingTab">A place in the list of tabs.</param>
    public static LayoutTemplateData GetMailScreen(int startingTab, IReadOnlyList<MailTabs> tabs) => Tabbed(startingTab, [.. tabs.Select(tab => tab switch
    {
        MailTabs.Articles => articleData with { Activity = ActivityType.Articles },
        MailTabs.Inbox => notificationsData with { Activity = ActivityType.Mail },
        MailTabs.Threads => threadsInboxData with { Activity = ActivityType.Threads },
        _ => throw new ArgumentOutOfRangeException(nameof(tabs), tab, "The mail has no such tab."),
    })]);

    public static LayoutTemplateData GetThreadsScreen(Feeds.ThreadInitializationData opened) => Titled(threadsData.With(opened));
    public static LayoutTemplateData GetArcadeScreen() => Plain(prizeWheelData);
}
