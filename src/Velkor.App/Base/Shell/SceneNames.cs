using System.Runtime.CompilerServices;

namespace Velkor;

/// <summary>The names of the app's scenes. Most are the running edition's own and carry its name in front.</summary>
public static class SceneNames
{
    public const string HomeMenuScene = "HomeMenu";
    const string SceneNamesAffix = "-";

    public static string Boot => "Boot";
    public static string HUD => "HUD";
    public static string DebugMenu => "Debug Menu";
    public static string WebView => "WebView";

    public static string Crafting => Own();
    public static string PrizeWheel => Own();
    public static string Home => Own();
    public static string Loading => Own();
    public static string Login => Own();
    public static string FTUE => Own();
    public static string Popup => Own();
    public static string Transition => Own();
    public static string MaintenanceMode => Own();
    public static string ForceUpdate => Own();
    public static string RedemptionCelebration => Own();
    public static string InspectMode => Own();
    public static string Tooltips => Own();
    public static string Toasters => Own();
    public static string CollectibleDetail => Own();
    public static string Splash => Own();
    public static string SkipButton => Own();
    public static string Feed => Own();
    public static string Trade => Own();
    public static string TradesMenu => Own();
    public static string TradeWishlist => BuildSceneName("TradeWishList");
    public static string TradeDetail => Own();
    public static string BlindTrade => Own();
    public static string News => BuildSceneName("Articles");
    public static string NewsDetail => BuildSceneName("ArticleDetail");
    public static string LayoutTemplate => BuildSceneName("Layout");
    public static string MiddleLayoutContainer => Own();
    public static string NavMenu => Own();
    public static string HomeMenu => Own();
    public static string Store => Own();
    public static string CurrencyStore => Own();
    public static string ProductDetail => Own();
    public static string Settings => Own();
    public static string UserCollection => Own();
    public static string SetCollection => Own();
    public static string SetDetail => Own();
    public static string SetAwardProgress => Own();
    public static string Missions => Own();
    public static string Achievements => Own();
    public static string AchievementDetail => Own();
    public static string Trophies => Own();
    public static string TrophyDetail => Own();
    public static string Mail => Own();
    public static string ProfileHeader => Own();
    public static string ProfileDetail => Own();
    public static string ProfileFollow => BuildSceneName("ProfileFollowing");
    public static string ProfileCustomization => Own();
    public static string ContestDetails => Own();
    public static string ContestLineupEditor => Own();
    public static string UpcomingContests => Own();
    public static string JoinedContests => Own();
    public static string ContestHeatIndex => BuildSceneName("ContestsHeatIndex");
    public static string ContestLineup => Own();
    public static string ContestScoring => Own();
    public static string ContestStandings => Own();
    public static string ContestEligibleCards => Own();
    public static string ContestEventsScoring => Own();
    public static string ContestPrizes => Own();
    public static string ContestSchedule => Own();
    public static string ThreadsInbox => Own();
    public static string Threads => Own();
    public static string CampaignHub => Own();
    public static string CampaignJoin => Own();
    public static string CampaignJourney => Own();
    public static string CampaignFeed => Own();
    public static string Render => Own();
    public static string BundleLauncher => Own();
    public static string CollectiblesSelection => Own();
    public static string CuratedCollections => Own();
    public static string CuratedCollection => Own();
    public static string CollectorTimelinePosts => Own();
    public static string CollectorTimelinePostsMenu => Own();
    public static string CollectorTimelinePostCreation => Own();
    public static string Progression => Own();
    public static string ProgressionLevelDetails => Own();

    static string Own([CallerMemberName] string scene = "") => BuildSceneName(scene);

    /// <summary>The running edition's scene with a base name.</summary>
    public static string BuildSceneName(string scene)
    {
        if (GameConfig.Bundle != GameConfig.BundleName.Unknown) return GameConfig.BundleString + SceneNamesAffix + scene;
        AppRun.Current.Log.Error($"The prefix for the scene name of {GameConfig.Bundle} could not be found!");
        return $"[{GameConfig.Bundle}]{SceneNamesAffix}{scene}";
    }
}
