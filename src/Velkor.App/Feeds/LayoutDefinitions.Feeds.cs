namespace Velkor;

/// <summary>What somebody has said, and the answers.</summary>
public static partial class LayoutDefinitions
{
    static ScreenEntry threadsInboxData => new(Navigator.ThreadsInbox, "Feed/THREADS");
    static ScreenEntry threadsData => new(Navigator.Threads, "Feed/THREADS");

    public static LayoutTemplateData GetThreadsScreen(Feeds.ThreadInitializationData opened) => Titled(threadsData.With(opened));
}
