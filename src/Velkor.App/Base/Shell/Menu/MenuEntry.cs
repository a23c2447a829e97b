using Material.Icons;
using Velkor.Launcher;
using Velkor.Login;
using Velkor.UI;

namespace Velkor;

/// <summary>A place that the menu leads to. It is there when the edition has it and its feature is not switched off.</summary>
/// <param name="Counted">The name under which its uses are counted.</param>
sealed record MenuEntry(string Term, string? Counted, MaterialIconKind Icon, string FeatureKey, Func<LayoutTemplateData> Screen)
{
    static readonly Func<bool> everywhere = static () => true;

    public Func<bool> Exists { get; init; } = everywhere;

    /// <summary>Tells the person why they cannot go there now, and answers true; or does nothing and answers false. It is given the way there, for later.</summary>
    public Func<Action, bool>? IsClosed { get; init; }
    public string? TransitionIn { get; init; }

    /// <summary>A sign beside the menu's title, rather than a tile: what people know by its symbol.</summary>
    public bool IsSmall { get; init; }

    /// <summary>What stands for the place, as <see cref="URLs.GetPropImageUrl"/> names it. The icon stands in for it.</summary>
    public string Thing { get; init; } = "place-menu";
    public string Color { get; init; } = "#4B3BB0";

    /// <summary>No edition shows a wheel that it doesn't have.</summary>
    public string ShownThing => Thing == "wheel" && !GameConfig.HasPrizeWheelFor(GameConfig.Bundle) ? "ticket" : Thing;

    /// <summary>What the place counts for its badge.</summary>
    public ActivityType? Activity { get; init; }

    /// <summary>Puts something more on its tile.</summary>
    public Action<SceneObject>? Decorate { get; init; }
    public FeatureState State => !Exists() ? FeatureState.Off : FeatureKey == "" ? FeatureState.On : FeatureStateSettings.GetFeatureState(FeatureKey);

    /// <summary>Answers false when the person stays where they are.</summary>
    /// <param name="countedAs">Where they have pressed it, if not in the menu.</param>
    public bool Open(string? countedAs = null)
    {
        // configuration may have changed since the entry was drawn
        if (State != FeatureState.On)
        {
            LinkLookups.Show(State == FeatureState.TempOff ? "Common/Coming Soon" : "Common/FEATURE_DISABLED_POPUP");
            return false;
        }
        if (IsClosed?.Invoke(() => Open(countedAs)) == true) return false;
        Navigator.Open(Screen(), clearStack: true, transitionIn: TransitionIn);
        if ((countedAs ?? (Counted is null ? null : $"nav_menu.{Counted}.Clicked")) is { } name) AnalyticsManager.Instance?.TrackEvent(name);
        return true;
    }

    public static IReadOnlyList<MenuEntry> All { get; } =
    [
        new("NavMenu/MISSIONS", "missions", MaterialIconKind.TargetVariant, FeatureStateSettings.FEATURE_KEY_MISSIONS, LayoutDefinitions.GetMissionsScreen)
        { Thing = "stamps", Color = "#17725E", Activity = ActivityType.Missions },
        new("NavMenu/SET_AWARD_PROGRESS", "awards", MaterialIconKind.MedalOutline, FeatureStateSettings.FEATURE_KEY_AWARDS,
            static () => LayoutDefinitions.GetSetsScreen(LayoutDefinitions.SetsScreenType.AWARDS))
        { Thing = "cup", Color = "#8A5A14", Activity = ActivityType.Awards },
        new("NavMenu/PRIZE_WHEEL", "wheel", MaterialIconKind.FerrisWheel, FeatureStateSettings.FEATURE_KEY_SPIN, LayoutDefinitions.GetArcadeScreen)
        { Thing = "wheel", Color = "#A23B8C", Activity = ActivityType.Spin },
        new("NavMenu/CONTESTS", "contests", MaterialIconKind.TrophyOutline, FeatureStateSettings.FEATURE_KEY_CONTESTS,
            static () => LayoutDefinitions.GetContestsScreen(LayoutDefinitions.ContestsScreenTab.UPCOMING_CONTESTS))
        {
            Thing = "pennant", Color = "#2C6B94", Activity = ActivityType.Contests,
            Exists = static () => GameConfig.HasContestsFor(GameConfig.Bundle), IsClosed = static goOn => ContestLinks.IsClosed("nav_menu.contests.Clicked", goOn),
        },
        new("CollectorTimeline/TIMELINE", "timeline", MaterialIconKind.TimelineTextOutline, FeatureStateSettings.FEATURE_KEY_COLLECTOR_TIMELINE,
            static () => LayoutDefinitions.GetCollectorTimelinePostsScreen(null))
        {
            Thing = "photo", Color = "#3F7D3A",
            Exists = static () => GameConfig.HasCollectorTimelineFor(GameConfig.Bundle),
            IsClosed = static goOn => LoginNavigationHandler.ShowGuestPopup("nav_menu.timeline.Clicked", goOn),
        },
        new("NavMenu/FUSION", "fusion", MaterialIconKind.AutoFix, FeatureStateSettings.FEATURE_KEY_FUSION, static () => LayoutDefinitions.GetCraftingScreen())
        { Thing = "forge", Color = "#B5482A", Activity = ActivityType.Crafting },
        new("Campaigns/CAMPAIGN_HUB", "campaigns", MaterialIconKind.FlagOutline, FeatureStateSettings.FEATURE_KEY_CAMPAIGNS, LayoutDefinitions.GetCampaignHubScreen)
        { Thing = "map", Color = "#1D6F80", Activity = ActivityType.Campaigns },
        new("NavMenu/SEASON", "progressions", MaterialIconKind.CalendarStar, FeatureStateSettings.FEATURE_KEY_PROGRESSIONS, static () => LayoutDefinitions.GetProgressionScreen())
        { Thing = "pass", Color = "#5A35C9", Activity = ActivityType.Season, Decorate = Seasons.SeasonMark.Add, TransitionIn = LayoutContainer.TRANSITION_IN_SCALE },
        new("NavMenu/NEWS", "news", MaterialIconKind.NewspaperVariantOutline, FeatureStateSettings.FEATURE_KEY_NEWS, static () => LayoutDefinitions.GetArticlesScreen())
        { Thing = "news", Color = "#4A5570", Activity = ActivityType.Articles },
        new("NavMenu/NOTIFICATIONS", null, MaterialIconKind.EmailOutline, FeatureStateSettings.FEATURE_KEY_INBOX, GetInbox)
        { Thing = "mail", Color = "#8C3350", Activity = ActivityType.Mail, TransitionIn = LayoutContainer.TRANSITION_IN_SCALE },
        new("ProfileMenu/PROFILE", "profile", MaterialIconKind.AccountOutline, "", static () => LayoutDefinitions.GetLocalUserProfileScreen(OwnProfile.Current.Model))
        { TransitionIn = LayoutContainer.TRANSITION_IN_SCALE, IsSmall = true },
        new("NavMenu/SETTINGS", "settings", MaterialIconKind.CogOutline, FeatureStateSettings.FEATURE_KEY_SETTINGS, LayoutDefinitions.GetSettingsScreen)
        { TransitionIn = LayoutContainer.TRANSITION_IN_SCALE, IsSmall = true },
        new("NavMenu/LAUNCHER", null, MaterialIconKind.Apps, "", LayoutDefinitions.GetBundleLauncherScreen)
        { Exists = static () => EditionScreens.Has("BundleLauncher"), IsClosed = static _ => BundleLauncherController.TryComeBack() },
    ];

    /// <summary>In the navigation bar, so that the menu need not name it.</summary>
    public static MenuEntry Trades { get; } = new("NavMenu/TRADES", "trade", MaterialIconKind.SwapHorizontal, FeatureStateSettings.FEATURE_KEY_TRADE, LayoutDefinitions.GetTradeScreen)
    {
        Thing = "place-trades", Color = "#2F5FC4", Activity = ActivityType.Trade,
        IsClosed = static _ => PopupManager.Instance?.TradesLockedPopup() is not null,
    };

    public static MenuEntry Contests { get; } = Of("NavMenu/CONTESTS");

    /// <summary>What people do every day lies on the table at home.</summary>
    public static IReadOnlyList<MenuEntry> OnHome { get; } = [Of("NavMenu/MISSIONS"), Trades, Of("NavMenu/FUSION"), Of("NavMenu/PRIZE_WHEEL")];

    /// <summary>The letters, which are what its number counts: what all can read has a tile of its own.</summary>
    static LayoutTemplateData GetInbox()
    {
        var tabs = NavigationManager.MailTabs();
        return LayoutDefinitions.GetMailScreen(tabs.IndexOf(LayoutDefinitions.MailTabs.Inbox), tabs);
    }

    static MenuEntry Of(string term) => All.First(entry => entry.Term == term);
}
