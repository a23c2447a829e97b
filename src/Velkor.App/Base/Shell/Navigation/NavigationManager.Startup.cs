using Velkor.Launcher;

namespace Velkor;

/// <summary>Who asks for a link to be followed.</summary>
public enum DeepLinkSource
{
    NOTIFICATION, SWRVE, LINK_WIDGET, MISSION, PRODUCT, CAMPAIGNS, SINGULAR_LINK, UNIVERSAL_LINK, APP_LINK, FB_APP_LINK, TOASTER,
}

/// <summary>The first screens, the gate that holds navigation while the start-up is not quite over, and links that come too early.</summary>
public sealed partial class NavigationManager
{
    IReadOnlyList<Task> pendingTasks = [];
    Task? pendingWait;
    (string Link, DeepLinkSource Source, GameConfig.AppName? App)? pendingLink;
    bool canUseDeeplink;

    /// <summary>Leads to where a link points; answers false when it led nowhere.</summary>
    public Func<string, DeepLinkSource, Task<bool>>? FollowLink { get; set; }

    /// <summary>Somebody who is not signed in sees the first-run screen; the start-up goes on behind it.</summary>
    public void Initialize(bool isLoggedIn)
    {
        QurelPlayerPrefs.FtueCompleted.p_Value = isLoggedIn;
        if (!isLoggedIn) Navigator.Url.NavigateToUrl(Navigator.FTUEMain);
    }

    /// <summary>Opens the first screen of a started app: what a link asked for meanwhile, else home.</summary>
    /// <param name="tasks">What is still starting; all later steps wait for it.</param>
    public async Task PostStartupNavigateAsync(IEnumerable<Task> tasks)
    {
        canUseDeeplink = true;
        pendingTasks = [.. tasks];
        if (!await NavigateToDeepLink())
        {
            // home needs none of them
            var held = pendingTasks;
            pendingTasks = [];
            NavigateHome();
            pendingTasks = held;
        }
        await Wait.Until(() => !Navigating, Alive);
    }

    /// <summary>Ends when navigation may go on. Everybody who waits does so behind one loading sign.</summary>
    public async Task<bool> InitNavigation()
    {
        if (pendingTasks.All(task => task.IsCompleted)) return true;
        await (pendingWait ??= WaitForPendingTasks());
        return !IsDestroyed;
    }

    async Task WaitForPendingTasks()
    {
        LoadingManager.Instance?.ShowFullScreenLoadingScreen();
        Stage.Run.Log.Warning("Waiting for pending tasks to be completed to init navigation...");
        // a task that failed has had its line in the log
        await Wait.Until(() => pendingTasks.All(task => task.IsCompleted), Alive);
        LoadingManager.Instance?.HideFullScreenLoadingScreen();
        Stage.Run.Log.Warning("Finished waiting for pending tasks to be completed to init navigation");
        (pendingTasks, pendingWait) = ([], null);
    }

    /// <summary>Follows a link, or keeps it until the app has started. Only the last one counts.</summary>
    /// <param name="app">The edition in which it leads there, if not in any.</param>
    public void SetDeepLink(string link, DeepLinkSource source, GameConfig.AppName? app = null)
    {
        pendingLink = (link, source, app);
        if (canUseDeeplink) Run(FollowWhenUnlocked);
        else Stage.Run.Log.Info($"Pending {source} deeplink navigation: '{link}'");
    }

    // Whoever pressed the link somewhere else expects to get there, also when something is being loaded or celebrated here.
    async Task FollowWhenUnlocked(CancellationToken token)
    {
        // nobody gets past the sign-in by a link, or loses what they have typed there; and maintenance ends at home
        await Wait.Until(() => !NavigationLocks.Current.IsLocked && !IsSigningIn && MaintenanceModeManager.Instance is not { ShowingMaintenanceMode: true }, token);
        await NavigateToDeepLink();
    }

    bool IsSigningIn => CurrentSceneName == SceneNames.Login || CurrentSceneName == SceneNames.FTUE;

    async Task<bool> NavigateToDeepLink()
    {
        if (pendingLink is not var (link, source, app)) return false;
        pendingLink = null;
        if (QurelPlayerPrefs.FtueCompleted.p_Value) return (app is null || await BundleLauncherController.Enter(app.Value)) && FollowLink is { } follow && await follow(link, source);
        Stage.Run.Log.Warning($"Ignored {source} deeplink navigation because of FTUE: '{link}'");
        return false;
    }

    /// <summary>Home, as the first screen.</summary>
    /// <param name="isAgreed">Whether the person has said already that what is unsaved may go.</param>
    public void NavigateHome(bool isAgreed = false) => new UrlBuilder { IsAgreed = isAgreed }
        .NavigateToUrl(Navigator.LayoutMiddleMain, LayoutDefinitions.GetHomeScreen(), clearStack: true, transitionInName: LayoutContainer.TRANSITION_IN_SCALE);

    /// <summary>Goes on from home after an interruption. Whoever was signing in, or writing, goes on with that.</summary>
    internal void ReturnHome()
    {
        if (!IsSigningIn && PopupManager.Instance is not { HasWords: true }) NavigateHome();
    }

    /// <summary>The news, which some editions keep in the mail.</summary>
    public void NavigateToArticles(bool clearStack = false)
    {
        if (GameConfig.HasArticlesInMailFor(GameConfig.Bundle)) NavigateToMail(LayoutDefinitions.MailTabs.Articles, clearStack);
        else Navigator.Open(LayoutDefinitions.GetArticlesScreen(), clearStack: clearStack);
    }

    /// <param name="isOpenedOnce">See <see cref="LayoutTemplateData.IsOpenedOnce"/>.</param>
    public void NavigateToMail(LayoutDefinitions.MailTabs startingTab = LayoutDefinitions.MailTabs.Default, bool clearStack = false, bool isOpenedOnce = false)
    {
        var tabs = MailTabs();
        Navigator.Open(LayoutDefinitions.GetMailScreen(Math.Max(0, tabs.IndexOf(startingTab)), tabs) with { IsOpenedOnce = isOpenedOnce }, clearStack: clearStack);
    }

    internal static List<LayoutDefinitions.MailTabs> MailTabs()
    {
        var tabs = new List<LayoutDefinitions.MailTabs>();
        if (GameConfig.HasArticlesInMailFor(GameConfig.Bundle) && IsOn(FeatureStateSettings.FEATURE_KEY_NEWS)) tabs.Add(LayoutDefinitions.MailTabs.Articles);
        if (IsOn(FeatureStateSettings.FEATURE_KEY_THREADS)) tabs.Add(LayoutDefinitions.MailTabs.Threads);
        tabs.Add(LayoutDefinitions.MailTabs.Inbox);
        return tabs;

        static bool IsOn(string feature) => FeatureStateSettings.GetFeatureState(feature) == FeatureState.On;
    }
}
