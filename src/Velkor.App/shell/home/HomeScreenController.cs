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
        Run(AskWhatIsAllowed);
        if (QurelPlayerPrefs.FtueCompleted.p_Value) AnalyticsManager.Instance?.TrackEvent("home.view");
    }

    static async Task AskWhatIsAllowed(CancellationToken token)
    {
        // nobody is asked in front of a dark window
        await Wait.Until(static () => NavigationManager.Instance is { Navigating: false }, token);
        if (PrivacyManager.Instance is { } privacy) await privacy.TryShowPrivacyPopup();
    }

    protected override void OnDisable() => BackButtonManager.Instance?.RemoveHandler(OnQuit);

    // a second press on the way home must not end the app
    bool OnQuit()
    {
        if (NavigationManager.Instance?.Navigating != true) Stage.Notices.AskToQuit();
        return true;
    }
}
