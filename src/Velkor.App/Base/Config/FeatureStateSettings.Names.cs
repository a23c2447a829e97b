namespace Velkor;

/// <summary>The names under which configuration knows the features.</summary>
public static partial class FeatureStateSettings
{
    public const string FEATURE_KEY_FUSION = "Fusion";
    public const string FEATURE_KEY_NEWS = "News";
    public const string FEATURE_KEY_MISSIONS = "Missions";
    public const string FEATURE_KEY_COLLECTION = "Collection";
    public const string FEATURE_KEY_COLLECTIBLE_DETAIL = "CollectibleDetail";
    public const string FEATURE_KEY_AWARDS = "Awards";
    public const string FEATURE_KEY_TRADE = "Trade";
    public const string FEATURE_KEY_STORE = "Store";
    public const string FEATURE_KEY_SETS = "Sets";
    public const string FEATURE_KEY_FEED = "Feed";
    public const string FEATURE_KEY_TRADE_LIST = "TradeList";
    public const string FEATURE_KEY_SPIN = "Spin";
    public const string FEATURE_KEY_SETTINGS = "Settings";
    public const string FEATURE_KEY_ACHIEVEMENTS = "Achievements";
    public const string FEATURE_KEY_INBOX = "Inbox";
    public const string FEATURE_KEY_COINS_REWARD = "Coins";
    public const string FEATURE_KEY_MYSTERY_BOX_REWARD = "MysteryBox";
    public const string FEATURE_KEY_RECENTLY_COLLECTED_PROFILE = "RecentlyCollectedProfile";
    public const string FEATURE_KEY_ADS = "Ads";
    public const string FEATURE_KEY_NEW_ADS = "NewAds";
    public const string FEATURE_KEY_ARCADE_ENERGY_ADS = "ArcadeEnergyAds";
    public const string FEATURE_KEY_CONTESTS = "Contests";
    public const string FEATURE_KEY_COLLECTOR_TIMELINE = "CollectorTimeline";
    public const string FEATURE_KEY_CONTEST_SCORING = "ContestScoring";
    public const string FEATURE_KEY_CAMPAIGNS = "Campaigns";
    public const string FEATURE_KEY_SHARE = "Share";
    public const string FEATURE_KEY_CURATED_COLLECTIONS = "CuratedCollections";
    public const string FEATURE_ONLINE_STATUS_INDICATIOR = "OnlineStatusIndicator";
    public const string FEATURE_KEY_HEAT_INDEX = "HeatIndex";
    public const string FEATURE_KEY_CURRENCY_STORE = "CurrencyStore";
    public const string FEATURE_KEY_BULK_TRADING = "BulkTrading";
    public const string FEATURE_KEY_PROGRESSIONS = "Progressions";
    public const string FEATURE_KEY_CUSTOMIZE_AVATAR = "CustomizeAvatar";
    public const string FEATURE_KEY_CUSTOMIZE_USER_TITLE = "CustomizeUserTitle";
    public const string FEATURE_KEY_THREADS = "Threads";
    public const string FEATURE_KEY_GUIDE = "Guide";
    public const string FEATURE_KEY_QUREL_AUTH_SIGNUP = "QurelAuthSignup";
    public const string FEATURE_KEY_HM_WELCOME = "HomeModule_Welcome";
    public const string FEATURE_KEY_HM_REWARDS = "HomeModule_Rewards";
    public const string FEATURE_KEY_HM_ANNOUNCEMENTS = "HomeModule_Announcements";
    public const string FEATURE_KEY_HM_ACTIVITIES = "HomeModule_Activities";
    public const string FEATURE_KEY_HM_PROGRESSION = "HomeModule_Progression";
    public const string FEATURE_KEY_HM_DIRECT_PURCHASES = "HomeModule_DirectPurchases";
    public const string FEATURE_KEY_HM_RECENTLY_COLLECTED = "HomeModule_RecentlyCollected";
    public const string FEATURE_KEY_HM_STORE = "HomeModule_Store";
    public const string FEATURE_KEY_HM_AWARDS = "HomeModule_Awards";
    public const string FEATURE_KEY_HM_CAMPAIGNS = "HomeModule_Campaigns";
    public const string FEATURE_KEY_HM_COLLECTOR_TIMELINE = "HomeModule_CollectorTimeline";
    public const string FEATURE_KEY_HM_ARTICLES = "HomeModule_Articles";
}
