using Velkor.Adverts;
using Velkor.Privacy;

namespace Velkor.Home;

/// <summary>What belongs to being at home: from here the back key leaves the app.</summary>
public sealed class HomeScreenController : Component
{
    // also each time that the person comes back
    protected override void OnEnable()
    {
        BackButtonManager.Instance?.AppendHandler(OnQuit);
        if (!AdUnitsProvider.IsInitialized) AdUnitsProvider.Initialize();
        if (PrivacyManager.Instance is { } privacy) Run(_ => privacy.TryShowPrivacyPopup());
        if (QurelPlayerPrefs.FtueCompleted.p_Value) AnalyticsManager.Instance?.TrackEvent("home.view");
    }

    protected override void OnDisable() => BackButtonManager.Instance?.RemoveHandler(OnQuit);

    // a second press on the way home must not end the app
    bool OnQuit()
    {
        if (NavigationManager.Instance?.Navigating != true) Stage.Notices.AskToQuit();
        return true;
    }
}
