using Velkor.UI;

namespace Velkor.Feeds;

/// <summary>People talk: in a tab of the trades, below contests, articles and campaigns, and in threads that answer.</summary>
public sealed class FeedsFeature : Feature
{
    public override void Announce(FeatureBook book)
    {
        book.Screen(Navigator.FeedMain, static screen => FeedTalk.AddFeed(screen, new(FeedType.Trade)));
        book.Screen<string>(Navigator.CampaignFeed, static (screen, campaign) => FeedTalk.AddFeed(screen, new(FeedType.Campaigns, campaign)), static () => "");
        book.Screen(Navigator.ThreadsInbox, static screen => FeedTalk.AddThreads(screen));
        book.Screen<ThreadInitializationData>(Navigator.Threads, ThreadScreen.Build, static () => new("", true));
        book.Count(ActivityType.Threads, static token => FeedService.Instance.GetUnreadThreadCount(token));
    }
}
