using Velkor.UI;

namespace Velkor;

/// <summary>
/// Shows that something is being waited for: over the whole window, for any number of callers at once, or over one area. The window is given
/// back after a time in any case.
/// </summary>
public sealed class LoadingManager : ComponentSingleton<LoadingManager>, IDeepLinkLockable, ILateUpdated
{
    const float DefaultTimeout = 70, TimeoutBuffer = 2;

    LoadingScreen loadingScreen = null!;
    int loadRequest;
    bool turningOff;
    double endsAt;
    Routine? timeout;

    internal static void BuildScene(SceneObject scene)
    {
        scene.Add<Canvas>().Order = Layer.Loading;
        var manager = scene.New("Loading manager").Fill().Add<LoadingManager>();
        manager.loadingScreen = LoadingScreen.Make(manager.Owner);
    }

    public bool IsFullScreenLoadingScreenDisplayed() => loadRequest > 0;

    /// <summary>Whether the sign over the whole window dims what lies behind it.</summary>
    internal bool IsDark => loadRequest > 0 && loadingScreen.IsDark;

    /// <summary>Opens one request. The first one decides the text; links are not followed until the last is released.</summary>
    public void ShowFullScreenLoadingScreen(float requestedTimeout = 0, string? optionalText = null, bool showOverlay = true, bool showAnimation = true)
    {
        if (loadRequest == 0 && (!turningOff || loadingScreen.IsDark != showOverlay)) loadingScreen.Show(optionalText, showOverlay, showAnimation);
        turningOff = false;
        loadRequest++;
        NavigationLocks.Current.Take(this);
        StartTimeout((requestedTimeout > 0 ? requestedTimeout : DefaultTimeout) + TimeoutBuffer);
    }

    /// <summary>Releases one request. The screen goes at the end of the frame, unless somebody asks for it again before.</summary>
    public void HideFullScreenLoadingScreen()
    {
        NavigationLocks.Current.Release(this);
        if (loadRequest == 0)
        {
            AppRun.Current.Log.Warning("You are attempting to hide the loading screen, but it is not currently showing!");
            return;
        }
        turningOff = --loadRequest == 0;
    }

    // A shorter time never cuts a longer one that runs already.
    void StartTimeout(float seconds)
    {
        var end = ExtendedTime.realtimeSinceStartup + seconds;
        if (timeout?.IsRunning == true && end < endsAt) return;
        timeout?.Stop();
        endsAt = end;
        timeout = Run(async token =>
        {
            await Wait.RealSeconds(seconds, token);
            TurnOff();
            // whoever forgot to release the screen must not keep links from being followed for good
            NavigationLocks.Current.ReleaseAll(this);
            GELog.LogError($"The loading screen was taken down after {seconds} seconds.");
            PopupManager.Instance?.DisplayServerErrorPopup();
        });
    }

    // After every update, so that what was asked for in this frame keeps the screen up.
    public void OnLateUpdate()
    {
        if (turningOff) TurnOff();
    }

    void TurnOff()
    {
        loadRequest = 0;
        turningOff = false;
        loadingScreen.Hide();
        timeout?.Stop();
    }

    /// <summary>Lays a sign over an area; whoever asked gives it back with <see cref="HideTargetedLoadingScreen"/>.</summary>
    public SceneObject ShowTargetedLoadingScreen(SceneObject target)
    {
        var cover = target.New("Loading").Fill();
        cover.Add<LayoutElement>().IgnoreLayout = true;
        cover.AddSpinner();
        return cover;
    }

    public SceneObject? HideTargetedLoadingScreen(SceneObject? loadingScreenToHide)
    {
        loadingScreenToHide.Live()?.Destroy();
        return null;
    }
}
