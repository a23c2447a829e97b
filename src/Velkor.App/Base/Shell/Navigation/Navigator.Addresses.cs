namespace Velkor;

public static partial class Navigator
{
    /// <summary>The frame's middle, in which most screens stand.</summary>
    public const string LayoutMiddleMain = "MiddleLayoutContainer/Canvas/MiddleContainer";

    public const string AchievementDetailMain = "AchievementDetail/Canvas/Scripts";
    public const string AchievementsMain = "Achievements/Canvas/Scripts";
    public const string ArticleDetail = "ArticleDetail/Canvas/Scripts";
    public const string Articles = "Articles/Canvas/Scripts";
    public const string BlindTrade = "BlindTrade/Canvas/Scripts";
    public const string BundleLauncher = "BundleLauncher/Canvas/Scripts";
    public const string CampaignFeed = "CampaignFeed/CampaignFeedCanvas/Scripts";
    public const string CampaignHub = "CampaignHub/CampaignHubCanvas";
    public const string CampaignJoin = "CampaignJoin/CampaignJoinCanvas/Scripts";
    public const string CampaignJourney = "CampaignJourney/CampaignJourneyCanvas/Scripts";
    public const string CollectibleDetailMain = "CollectibleDetail/Canvas/Scripts";
    public const string CollectiblesSelection = "CollectiblesSelection/SelectionCanvas";
    public const string CollectorTimelinePostCreation = "CollectorTimelinePostCreation/TimelinePostCreationCanvas";
    public const string CollectorTimelinePosts = "CollectorTimelinePosts/TimelinePostsCanvas";
    public const string CollectorTimelinePostsMenu = "CollectorTimelinePostsMenu/TimelinePostsMenuCanvas";
    public const string ContestDetails = "ContestDetails/DetailsCanvas";
    public const string ContestEligibleCards = "ContestEligibleCards/EligibleCardsCanvas";
    public const string ContestEventsScoring = "ContestEventsScoring/EventsScoringCanvas";
    public const string ContestLineup = "ContestLineup/LineupCanvas";
    public const string ContestLineupEditor = "ContestLineupEditor/LineupEditorCanvas";
    public const string ContestPrizes = "ContestPrizes/PrizesCanvas";
    public const string ContestSchedule = "ContestSchedule/ScheduleCanvas";
    public const string ContestScoring = "ContestScoring/ScoringCanvas";
    public const string ContestStandings = "ContestStandings/StandingsCanvas";
    public const string ContestsHeatIndex = "ContestsHeatIndex/HeatCanvas";
    public const string CraftingMain = "Crafting/Canvas/Scripts";
    public const string CuratedCollection = "CuratedCollection/CollectionCanvas";
    public const string CuratedCollections = "CuratedCollections/CollectionsCanvas";
    public const string CurrencyStoreMain = "CurrencyStore/CurrencyStoreCanvas/Controller";
    public const string FTUEMain = "FTUE/FTUECanvas/Scripts";
    public const string FeedMain = "Feed/FeedCanvas";
    public const string HomeMain = "HomeMenu/HomeCanvas";
    public const string JoinedContests = "JoinedContests/JoinedCanvas";
    public const string LoginMain = "Login/Canvas";
    public const string MissionsMain = "Missions/Canvas/Scripts";
    public const string NotificationsMain = "Mail/MailCanvas";
    public const string PrizeWheelMain = "PrizeWheel/PrizeWheelCanvas";
    public const string ProductDetailMain = "ProductDetail/Canvas/Controller";
    public const string ProfileCustomization = "ProfileCustomization/Canvas/Scripts";
    public const string ProfileDetail = "ProfileDetail/ProfileDetailCanvas/Scripts";
    public const string ProfileFollow = "ProfileFollowing/ProfileFollowCanvas/Scripts";
    public const string ProgressionLevelDetails = "ProgressionLevelDetails/Canvas/Scripts";
    public const string ProgressionMain = "Progression/Canvas/Scripts";
    public const string SetAwardProgress = "SetAwardProgress/Canvas/Scripts";
    public const string SetCollection = "SetCollection/Canvas/Scripts";
    public const string SetDetail = "SetDetail/Canvas/Scripts";
    public const string Settings = "Settings/SettingsCanvas";
    public const string StoreMain = "Store/Canvas/Controller";
    public const string Threads = "Threads/Canvas/Scripts";
    public const string ThreadsInbox = "ThreadsInbox/Canvas";
    public const string TradeDetail = "TradeDetail/Canvas/Scripts";
    public const string TradeMain = "Trade/Canvas";
    public const string TradeWishlistMain = "TradeWishList/Canvas/Scripts";
    public const string TradesMenu = "TradesMenu/TradesMenuCanvas";
    public const string TrophiesMain = "Trophies/TrophiesCanvas/Art/TrophyCollection";
    public const string TrophyDetail = "TrophyDetail/Canvas/Scripts";
    public const string UpcomingContests = "UpcomingContests/JoinCanvas";
    public const string UserCollection = "UserCollection/Canvas/Scripts";
}
