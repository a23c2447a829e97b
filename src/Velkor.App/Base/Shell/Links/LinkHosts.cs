using Velkor.Login;
using static Velkor.FeatureStateSettings;

namespace Velkor;

/// <summary>The places of the app that links can name. A feature that needs more than its screen takes its line from here and announces it itself.</summary>
static class LinkHosts
{
    public const string Advertisements = "ads";

    public static void Announce(FeatureBook book)
    {
        AnnouncePlaces(book);
        book.LinkToScreen("missions", FEATURE_KEY_MISSIONS, static _ => LayoutDefinitions.GetMissionsScreen());
        book.LinkToScreen("wheel", FEATURE_KEY_SPIN, static _ => LayoutDefinitions.GetArcadeScreen());
        book.LinkToScreen("fusion", FEATURE_KEY_FUSION, static _ => LayoutDefinitions.GetCraftingScreen());
        book.LinkToScreen("progressions", FEATURE_KEY_PROGRESSIONS, static link => LayoutDefinitions.GetProgressionScreen(link.Arguments.Count > 0 ? link[0] : null));
        book.LinkToScreen("awards", FEATURE_KEY_AWARDS, static _ => LayoutDefinitions.GetSetsScreen(LayoutDefinitions.SetsScreenType.AWARDS));
        book.LinkToScreen("trophies", "", static _ => Trophies());
        book.LinkToScreen("collection", FEATURE_KEY_COLLECTION, static _ => LayoutDefinitions.GetLocalUserCollectionScreen());
        book.LinkToScreen("store", FEATURE_KEY_STORE, static _ => LayoutDefinitions.GetStoreScreen());
        book.LinkToScreen("currencystore", FEATURE_KEY_STORE, static _ => CurrencyStoreHelper.Screen());
        book.Link("trade", FEATURE_KEY_TRADE, static link => OpenForMembers(link, "attempt_to_go_to_trade_section", LayoutDefinitions.GetTradeScreen));
        book.Link("tradefeed", FEATURE_KEY_TRADE, static link => OpenForMembers(link, "attempt_to_go_to_tradefeed_section", LayoutDefinitions.GetTradeFeedScreen));
        book.Link("article", FEATURE_KEY_NEWS, ContentLinks.OpenArticle);
        book.Link("product", FEATURE_KEY_STORE, ContentLinks.OpenProduct);
        book.Link("sets", FEATURE_KEY_SETS, ContentLinks.OpenSet);
        book.Link("campaigns", FEATURE_KEY_CAMPAIGNS, ContentLinks.OpenCampaign);
        book.Link("timeline", FEATURE_KEY_COLLECTOR_TIMELINE, TimelineLinks.Follow, isIn: GameConfig.HasCollectorTimelineFor);
        book.Link("curated_collections", FEATURE_KEY_CURATED_COLLECTIONS, CuratedCollectionLinks.Follow, checksSwitch: false, GameConfig.HasCuratedCollectionsFor);
        book.Link("contests", FEATURE_KEY_CONTESTS, ContestLinks.Follow, checksSwitch: false, GameConfig.HasContestsFor);
        book.Link(Advertisements, FEATURE_KEY_ADS, AdvertisementLinks.Follow, checksSwitch: false);
    }

    static void AnnouncePlaces(FeatureBook book)
    {
        book.Link("home", "", static _ => Done(() => NavigationManager.Existing.NavigateHome()));
        book.Link("threads", FEATURE_KEY_INBOX, static link => Done(() => NavigationManager.Existing.NavigateToMail(LayoutDefinitions.MailTabs.Threads, link.ClearsStack)));
        book.Link("inbox", FEATURE_KEY_INBOX, static link => Done(() => NavigationManager.Existing.NavigateToMail(LayoutDefinitions.MailTabs.Inbox, link.ClearsStack)));
        book.Link("news", FEATURE_KEY_NEWS, static link => Done(() => NavigationManager.Existing.NavigateToArticles(link.ClearsStack)));
        book.LinkToScreen("profile", "", static _ => LayoutDefinitions.GetLocalUserProfileScreen(OwnProfile.Current.Model));
        // counts something in the marketing's name, and leads nowhere
        book.Link("iam", "", static link =>
        {
            if (link.Arguments.Count > 0) AnalyticsManager.Instance?.TrackEvent(link[0]);
            return Task.FromResult(false);
        });
    }

    static Task<bool> Done(Action action)
    {
        action();
        return Task.FromResult(true);
    }

    static LayoutTemplateData Trophies() =>
        GameConfig.HasCuratedCollectionsFor(GameConfig.Bundle) && GetFeatureState(FEATURE_KEY_CURATED_COLLECTIONS) != FeatureState.Off
            ? LayoutDefinitions.GetTrophyScreen()
            : LayoutDefinitions.GetSetsScreen(LayoutDefinitions.SetsScreenType.TROPHIES);

    static Task<bool> OpenForMembers(DeepLink link, string wish, Func<LayoutTemplateData> screen)
    {
        if (!LoginNavigationHandler.ShowGuestPopup(wish, () => link.Open(screen()))) return Task.FromResult(link.Open(screen()));
        GELog.LogWarning($"Deeplink disabled: {link}");
        return Task.FromResult(false);
    }
}
