using Velkor.Adverts;

namespace Velkor.Home;

/// <summary>What belongs to being at home: from here the back key leaves the app.</summary>
public sealed class HomeScreenController : Component
{
    Routine? asking, drawing;

    // also each time that the person comes back
    protected override void OnEnable()
    {
        BackButtonManager.Instance?.AppendHandler(OnQuit);
        if (!AdUnitsProvider.IsInitialized) AdUnitsProvider.Initialize();
        RestartWhileActive(ref asking, Ask);
        RestartWhileActive(ref drawing, DrawnAhead.Go);
        if (QurelPlayerPrefs.FtueCompleted.p_Value) AnalyticsManager.Instance?.TrackEvent("home.view");
    }

    static async Task Ask(CancellationToken token)
    {
        foreach (var ask in FeatureBook.Current.HomeQuestions)
        {
            await Wait.Until(static () => HomeTurns.IsQuiet, token);
            token.ThrowIfCancellationRequested();
            if (await ask()) HomeTurns.Note();
        }
    }

    protected override void OnDisable() => BackButtonManager.Instance?.RemoveHandler(OnQuit);

    // whoever closes one thing after the other presses once too often: that must not end the app
    bool OnQuit()
    {
        if (NavigationManager.Instance?.Navigating != true) Run(_ => AskToQuit());
        return true;
    }

    async Task AskToQuit()
    {
        var question = PopupManager.Instance?.Instantiate(I2Loc.Get("Home/QUIT_TEXT"), I2Loc.Get("Home/QUIT_QUESTION"), I2Loc.Get("Start/QUIT"), I2Loc.Get("Common/Cancel"));
        if (question is null || await question.Ended == PopupEnd.Confirmed) Stage.Notices.AskToQuit();
    }
}
