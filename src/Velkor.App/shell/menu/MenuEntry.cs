using Material.Icons;
using Velkor.Launcher;
using Velkor.Login;

namespace Velkor;

/// <summary>A place that the menu leads to. It is there when the edition has it and its feature is not switched off.</summary>
/// <param name="Counted">The name under which its uses are counted.</param>
sealed record MenuEntry(string Term, string? Counted, MaterialIconKind Icon, string FeatureKey, Func<LayoutTemplateData> Screen)
{
    static readonly Func<bool> everywhere = static () => true;

    public Func<bool> Exists { get; init; } = everywhere;

    /// <summary>Tells the person why they cannot go there now, and answers true; or does nothing and answers false.</summary>
    public Func<bool>? IsClosed { get; init; }
    public string? TransitionIn { get; init; }

    /// <summary>A sign beside the menu's title, rather than a tile: what people know by its symbol.</summary>
    public bool IsSmall { get; init; }
    public FeatureState State => !Exists() ? FeatureState.Off : FeatureKey == "" ? FeatureState.On : FeatureStateSettings.GetFeatureState(FeatureKey);

    /// <summary>Answers false when the person stays where they are.</summary>
    public bool Open()
    {
        // configuration may have changed since the entry was drawn
        if (State != FeatureState.On)
        {
            if (State == FeatureState.TempOff) LinkLookups.Show("Common/Coming Soon");
            return false;
        }
        if (IsClosed?.Invoke() == true) return false;
        Navigator.Open(Screen(), clearStack: true, transitionIn: TransitionIn);
        if (Counted is not null) AnalyticsManager.Instance?.TrackEvent($"nav_menu.{Counted}.Clicked");
        return true;
    }

    public static IReadOnlyList<MenuEntry> All { get; } =
    [
        new("NavMenu/MISSIONS", "missions", MaterialIconKind.TargetVariant, FeatureStateSettings.FEATURE_KEY_MISSIONS, LayoutDefinitions.GetMissionsScreen),
        new("NavMenu/SET_AWARD_PROGRESS", "awards", MaterialIconKind.MedalOutline, FeatureStateSettings.FEATURE_KEY_AWARDS,
            static () => LayoutDefinitions.GetSetsScreen(LayoutDefinitions.SetsScreenType.AWARDS)),
        new("NavMenu/PRIZE_WHEEL", "wheel", MaterialIconKind.FerrisWheel, FeatureStateSettings.FEATURE_KEY_SPIN, LayoutDefinitions.GetArcadeScreen),
        new("NavMenu/CONTESTS", "contests", MaterialIconKind.TrophyOutline, FeatureStateSettings.FEATURE_KEY_CONTESTS,
            static () => LayoutDefinitions.GetContestsScreen(LayoutDefinitions.ContestsScreenTab.UPCOMING_CONTESTS))
        { Exists = static () => GameConfig.HasContestsFor(GameConfig.Bundle), IsClosed = static () => ContestLinks.IsClosed("nav_menu.contests.Clicked") },
        new("CollectorTimeline/TIMELINE", "timeline", MaterialIconKind.TimelineTextOutline, FeatureStateSettings.FEATURE_KEY_COLLECTOR_TIMELINE,
            static () => LayoutDefinitions.GetCollectorTimelinePostsScreen(null))
        {
            Exists = static () => GameConfig.HasCollectorTimelineFor(GameConfig.Bundle),
            IsClosed = static () => LoginNavigationHandler.ShowGuestPopup("nav_menu.timeline.Clicked"),
        },
        new("NavMenu/FUSION", "fusion", MaterialIconKind.AutoFix, FeatureStateSettings.FEATURE_KEY_FUSION, static () => LayoutDefinitions.GetCraftingScreen()),
        new("Campaigns/CAMPAIGN_HUB", "campaigns", MaterialIconKind.FlagOutline, FeatureStateSettings.FEATURE_KEY_CAMPAIGNS, LayoutDefinitions.GetCampaignHubScreen),
        new("NavMenu/SEASON", "progressions", MaterialIconKind.CalendarStar, FeatureStateSettings.FEATURE_KEY_PROGRESSIONS, static () => LayoutDefinitions.GetProgressionScreen())
        { TransitionIn = LayoutContainer.TRANSITION_IN_SCALE },
        new("NavMenu/NEWS", "news", MaterialIconKind.NewspaperVariantOutline, FeatureStateSettings.FEATURE_KEY_NEWS, static () => LayoutDefinitions.GetArticlesScreen()),
        new("NavMenu/NOTIFICATIONS", null, MaterialIconKind.EmailOutline, FeatureStateSettings.FEATURE_KEY_INBOX, static () => LayoutDefinitions.GetMailScreen(0, NavigationManager.MailTabs()))
        { TransitionIn = LayoutContainer.TRANSITION_IN_SCALE },
        new("ProfileMenu/PROFILE", "profile", MaterialIconKind.AccountOutline, "", static () => LayoutDefinitions.GetLocalUserProfileScreen(OwnProfile.Current.Model))
        { TransitionIn = LayoutContainer.TRANSITION_IN_SCALE, IsSmall = true },
        new("NavMenu/SETTINGS", "settings", MaterialIconKind.CogOutline, FeatureStateSettings.FEATURE_KEY_SETTINGS, LayoutDefinitions.GetSettingsScreen)
        { TransitionIn = LayoutContainer.TRANSITION_IN_SCALE, IsSmall = true },
        new("NavMenu/LAUNCHER", null, MaterialIconKind.Apps, "", LayoutDefinitions.GetBundleLauncherScreen)
        { Exists = static () => PlaceholderScreen.ExistsIn("BundleLauncher"), IsClosed = BundleLauncherController.TryComeBack },
    ];
}
