namespace Velkor;

/// <summary>The history. Its newest screens stay alive, out of sight, so that the way back is short.</summary>
public sealed partial class NavigationManager
{
    readonly List<UrlBuilder> navigationStack = [], left = [];
    int middleScreens;

    internal UrlBuilder? Current => navigationStack.Count > 0 ? navigationStack[^1] : null;

    /// <summary>Whether something belongs to the present screen, and not to one that is being left.</summary>
    public bool IsInFront(SceneObject item) => Current?.Screen is not { } screen || item.IsBelow(screen.Root);

    /// <summary>Whose screen the present one is, when it is somebody else's.</summary>
    public ProfileViewModel? ShownPerson => Current?.Layout?.Profile;

    /// <summary>Where the way back leads.</summary>
    internal UrlBuilder? Previous => CanNavigateBack ? navigationStack[^2] : null;

    public int ScreenCount => navigationStack.Count;
    public bool AnyValidSceneLoaded => navigationStack.Count > 0;

    UrlBuilder? MostRecentlyViewed { get; set; }

    /// <summary>The scene of the present screen; home's before there is one.</summary>
    public string CurrentSceneName => Current?.Scene ?? SceneNames.HomeMenu;

    /// <summary>The place that everything since has been opened from, as its address names it.</summary>
    public string FirstScreenName => navigationStack.Count == 0 ? "" : navigationStack[0].Layout?.Tabs[0].SceneName ?? navigationStack[0].SceneName;

    /// <summary>The scene of the screen, or of the tab, that was last seen.</summary>
    public string GetMostRecentlyViewedSceneName() => MostRecentlyViewed?.Scene ?? "";

    /// <summary>What the way back to the present screen is called.</summary>
    public string GetMiddleSceneTitle() => Current?.Screen?.Title is { Length: > 0 } title ? title : I2Loc.Get("Common/Back");

    /// <summary>Puts a new screen into the history, in the place of what it replaces.</summary>
    void Replace(UrlBuilder to)
    {
        var kept = to.ClearsStack ? 0 : navigationStack.Count - (to.RemovesCurrent && Current is not null ? 1 : 0);
        left.AddRange(navigationStack.Skip(kept));
        navigationStack.RemoveRange(kept, navigationStack.Count - kept);
        navigationStack.Add(to);
    }

    void DestroyLeft()
    {
        foreach (var url in left) url.Screen?.Destroy();
        left.Clear();
    }

    /// <summary>Closes the oldest screens. One on which people put something together stays as long as there is another: nobody would ask them about it.</summary>
    void EnforceMaxSceneLimit()
    {
        var limit = Math.Max(1, ConfigManager.Get(ConfigSection.UI, "NavSceneLimit", 6));
        while (navigationStack.Count > limit)
        {
            var oldest = navigationStack.FindIndex(0, navigationStack.Count - 1, static url => url.Screen?.IsForm != true);
            var closing = navigationStack[Math.Max(0, oldest)];
            navigationStack.Remove(closing);
            closing.Screen?.Destroy();
        }
    }
}
