using System.Reflection;
using Velkor.Articles;
using Velkor.Campaigns;
using Velkor.Collectibles;
using Velkor.Collection;
using Velkor.CollectorTimeline;
using Velkor.Contests;
using Velkor.Crafting;
using Velkor.CuratedCollections;
using Velkor.Feeds;
using Velkor.Missions;
using Velkor.Profile;
using Velkor.Seasons;
using Velkor.Services;
using Velkor.Services.SetCollection;
using Velkor.Stores;
using Velkor.Testing;
using Velkor.Trade;
using Velkor.Trophies;
using static Velkor.LayoutDefinitions;

namespace Velkor.App.Tests.Shell;

/// <summary>All screens, each opened with what somebody has who has been here for a while: see <see cref="AppDriver.StartAsRegular"/>.</summary>
sealed class FilledScreens(AppDriver app)
{
    /// <summary>What can't be opened here: the frame around all screens, the other app, and what is only for those who are not signed in.</summary>
    static readonly string[] leftOut = [Navigator.LayoutMiddleMain, Navigator.BundleLauncher, Navigator.FTUEMain, Navigator.LoginMain];

    static string Me => ProfileManager.Existing.ProfileId;

    /// <summary>Those that the edition has.</summary>
    public List<LayoutTemplateData> Find()
    {
        List<LayoutTemplateData> all = [.. FindMain(), .. FindCards(), .. FindTrades(), .. FindContests(), .. FindShop(), .. FindJourneys(), .. FindPeople()];
        return all.FindAll(static screen => screen.Tabs.All(static tab => EditionScreens.Has(tab.SceneName)));
    }

    /// <summary>Addresses of screens that the edition has and that are missing here.</summary>
    public static IEnumerable<string> FindMissing(IEnumerable<LayoutTemplateData> screens)
    {
        var opened = screens.SelectMany(static screen => screen.Tabs).Select(static tab => tab.Url).ToHashSet();
        return typeof(Navigator).GetFields(BindingFlags.Public | BindingFlags.Static).Where(static field => field.IsLiteral && field.FieldType == typeof(string))
            .Select(static field => (string)field.GetRawConstantValue()!)
            .Except(leftOut).Where(url => url.Contains('/') && EditionScreens.Has(url.Split('/')[0]) && !opened.Contains(url));
    }

    static IEnumerable<LayoutTemplateData> FindMain() =>
    [
        GetHomeScreen(), GetSettingsScreen(), GetArcadeScreen(), GetCraftingScreen(), GetMissionsScreen(), GetAchievementsScreen(), GetProgressionScreen(), GetArticlesScreen(),
        GetMailScreen(0, [MailTabs.Threads, MailTabs.Inbox, MailTabs.Articles]), GetMailScreen(1, [MailTabs.Threads, MailTabs.Inbox, MailTabs.Articles]),
    ];

    IEnumerable<LayoutTemplateData> FindCards()
    {
        var (own, album, theirs) = (OwnCards, FindAlbum(Me), FindAlbum(null));
        var rare = app.Await(static () => CollectibleManager.Existing.GetCollectiblesAsync(null, null, "all", "", Me, 1, 0))!.First(static card => card is { MyOwnedCount: 0, IsLimitedEdition: true });
        var trophies = Ask(token => TrophyManager.Existing.GetEarnedTrophyInstancesAsync(Me, null, 1, token)).Things;
        var set = Ask(static token => SetCollectionService.Instance.GetSets(new SetCollectionService.SetCollectionRequest(), token)).MaxBy(static set => set.Description?.Length)!;
        return
        [
            GetLocalUserCollectionScreen(), GetUserCollectionScreen(new(Collector.Id), 0, Collector), GetLocalUserCollectibleDetailScreen(new() { CollectibleList = own }),
            GetLocalUserCollectibleDetailScreen(new() { CollectibleList = [rare] }),
            GetSetsScreen(SetsScreenType.AWARDS), GetSetsScreen(SetsScreenType.SETS), GetSetDetailScreen(new(set.Id)), GetTrophyScreen(), GetTrophyDetailScreen(new(trophies, 0)),
            GetCuratedCollectionsScreen(CuratedCollectionsType.PERSONAL), GetCuratedCollectionsScreen(CuratedCollectionsType.PUBLIC), AddCollectibleToExistingCuratedCollectionScreen(own[0]),
            GetUserCuratedCollectionScreen(theirs.OwnerProfileId, theirs.Id), GetUserCuratedCollectionScreen(Me, album.Id), GetUserCuratedCollectionScreen(Me, album.Id, CuratedCollectionScreenInitMode.EDIT_CURATED_COLLECTIBLE),
            GetCollectiblesSelectionScreen("CuratedCollections/ADD_CARDS", new() { InitializationData = new CollectionInitializationData(ScreenTypes.MY_COLLECTION, Me), SelectCount = 12 }),
        ];
    }

    IEnumerable<LayoutTemplateData> FindTrades()
    {
        var trades = Ask(token => TradeService.Instance.Find(new TradeFilter(true, true, true, true, true), app.Clock.GetUtcNow(), 1, token)).Things;
        return
        [
            GetTradeFeedScreen(), GetTradeScreen(), GetTradesMenuScreen(), GetOtherUserCardListScreen(Collector, null), GetTradeScreen(new NewTradeData(TradeMode.Blind)),
            GetTradeScreen(new NewTradeData(TradeMode.Open, Given: OwnCards[0])), GetTradeDetailScreen(new(new TradeModel(Collector))),
            .. trades.Select(static trade => GetTradeDetailScreen(new(trade))),
        ];
    }

    IEnumerable<LayoutTemplateData> FindContests()
    {
        if (!GameConfig.HasContestsFor(GameConfig.Bundle)) return [];
        var joined = Ask(static token => ContestsService.Instance.GetJoinedContestsInfo(1, 50, JoinedContestsInfoFilterType.ALL, JoinedContestsInfoSortType.NEWEST, [], token)).Things;
        var open = Ask(static token => ContestsService.Instance.GetUpcomingContestsInfo(token));
        var (running, over) = (joined.First(static entry => entry.ContestDefinition.IsStarted && !entry.Claimable).ContestDefinition, joined.First(static entry => entry.Claimable).ContestDefinition);
        var (details, lineup) = (new ContestDetailsData(running.Id, ContestDetailsScreenType.JOINED_CONTEST), JoinedContestScreenTab.LINEUP);
        return
        [
            GetContestsScreen(ContestsScreenTab.HEAT_INDEX), GetContestsScreen(ContestsScreenTab.UPCOMING_CONTESTS), GetContestsScreen(ContestsScreenTab.JOINED_CONTESTS),
            GetContestDetailsScreen(open[^1].Id, ContestDetailsScreenType.UPCOMING_CONTEST), GetContestDetailsScreen(details), GetContestDetailsScreen(over.Id, ContestDetailsScreenType.JOINED_CONTEST), GetJoinedContestScreen(lineup, running.Id), GetJoinedContestScreen(lineup, over.Id),
            GetJoinedContestScreen(JoinedContestScreenTab.SCORING, running.Id), GetJoinedContestScreen(JoinedContestScreenTab.STANDINGS, running.Id),
            GetContestLineupEditorScreen(running.Id, 0, navigateToLineupOnConfirm: true), GetContestEligibleCardsScreen(details), GetContestPrizesScreen(details), GetContestScheduleScreen(details),
            GetContestEventsScoringScreen(running.EventsScoringId),
        ];
    }

    IEnumerable<LayoutTemplateData> FindShop()
    {
        var shelf = Ask(static token => StoreService.Instance.FetchStore(StoreService.TypeFront, token)).Categories[0];
        var cards = app.Await(static () => CollectibleManager.Existing.GetCollectiblesAsync(null, null, "mine", "", Me, 1, 200))!.ConvertAll(static card => card.Id);
        var offered = Ask(token => StoreService.Instance.FetchDynamicStore(cards, token));
        return
        [
            GetStoreScreen(), GetStoreShelfScreen(new(Title: shelf.Name, Shelf: shelf.Id)), GetDynamicStoreScreen(new(offered, I2Loc.Get("Store/LOOK_IN_THESE"), cards)),
            GetProductDetailScreen(new(shelf.Products[0])), CurrencyStoreHelper.Screen(CurrencyStoreHelper.COINS_SUBTYPE), CurrencyStoreHelper.Screen(CurrencyStoreHelper.GEMS_SUBTYPE),
        ];
    }

    IEnumerable<LayoutTemplateData> FindJourneys()
    {
        var campaigns = Ask(static token => CampaignService.Instance.FindCampaignHub(token));
        var craft = Ask(static token => CraftingService.Instance.Find(token)).Sets.SelectMany(static set => set.Crafts).First(static craft => craft.CanStart && !craft.IsAutoCraft);
        var season = Ask(static token => ProgressionService.Instance.GetAll(token))[0];
        var missions = Ask(static token => MissionService.Instance.Find(token)).All.Where(static mission => mission.Periodicity == MissionPeriodicity.Foreverly).ToList();
        return
        [
            GetCampaignHubScreen(), GetCampaignJourneyScreen(campaigns.First(static one => one.JoinedJourney is not null).JoinedJourney!.Id, hasFeed: true),
            GetCampaignJoinScreen(campaigns.First(static one => one.JoinedJourney is null).Id), GetCraftingCardsScreen(new(craft)),
            GetProgressionLevelDetailsScreen(season.ProgressionInstanceId, 3), GetAchievementDetailScreen(new(missions, 0)),
        ];
    }

    IEnumerable<LayoutTemplateData> FindPeople()
    {
        var thread = Ask(static token => FeedService.Instance.GetThreadsForProfile(1, token)).Things[0];
        var article = Ask(static token => ArticleService.Instance.Find([], "", token))[0];
        return
        [
            GetLocalUserProfileScreen(OwnProfile.Current.Model), GetOtherUserProfileScreen(Collector), GetProfileCustomizationScreen(),
            GetFollowUsersScreen(new(OwnProfile.Current.Model, ListType.Followers), OwnProfile.Current.Model), GetFollowUsersScreen(new(Collector, ListType.Following), Collector),
            GetCollectorTimelinePostsScreen(null), GetCollectorTimelinePostsScreen(Me), GetCollectorTimelinePostsMenuScreen(),
            GetCollectorTimelinePostCreationScreen(new(TimelinePostInfoType.Regular) { Collectibles = OwnCards[..3] }),
            GetThreadsScreen(new(thread.Id, ShowThreadTitle: true)), GetArticleDetailScreen(new(article.Id)),
        ];
    }

    static ProfileViewModel Collector => new(ScreenWalk.Collector, "AmberBinder");

    List<CollectibleModel> OwnCards => field ??= app.Await(static () => CollectibleManager.Existing.GetCollectiblesAsync(null, null, "mine", "", Me, 1, 12))!;

    CollectionInfo FindAlbum(string? owner) => Ask(token => CuratedCollectionsService.Instance.GetCollectionsInfo(new CollectionsQuery(owner, OnlyOthers: owner is null), 1, token)).Things[0];

    T Ask<T>(Func<CancellationToken, Task<ServiceResult<T>>> ask) where T : class => app.Await(() => ask(default)).Data ?? throw new AppTestException($"There is no {typeof(T).Name}");
}
