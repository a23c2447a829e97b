namespace Velkor;

/// <summary>The way back.</summary>
public sealed partial class NavigationManager
{
    /// <summary>Whoever closes the window once more after so many seconds, and not by a double click, need not answer.</summary>
    const double Insists = 1;

    (UrlBuilder Screen, Task<bool> Answer)? asking;
    (double Since, Task<bool> Answer)? quitting;

    public bool CanNavigateBack => navigationStack.Count > 1;

    /// <summary>Whether a screen waits for the person to say if it may be left.</summary>
    internal bool IsAsking => asking is { Answer.IsCompleted: false };

    /// <summary>Whether something may lie behind the present screen that the person has begun to write or put together.</summary>
    internal bool LeadsBackToForm => navigationStack.SkipLast(1).Any(static url => url.Screen?.IsForm == true);

    /// <summary>Closes the present screen, unless it wants to be kept. On the first screen there is nothing to do, which is no failure.</summary>
    public async Task<bool> TryNavigateBackAsync(string? transitionIn = null, string? transitionOut = null)
    {
        if (!await InitNavigation() || RefusesNow("Navigation back failed because already navigating")) return false;
        if (!CanNavigateBack || Current is not { } closing) return true;
        if (!await MayLeave(closing)) return false;
        // whoever asks twice, or has gone elsewhere meanwhile, does not lose a second screen
        Take(token => closing == Current && CanNavigateBack ? GoBack(closing, transitionIn, transitionOut, token) : Task.CompletedTask);
        return true;
    }

    /// <summary>The same, and home where there is no screen before.</summary>
    public void NavigateBackOrHome(string? transitionIn = null, string? transitionOut = null)
    {
        if (CanNavigateBack) Run(_ => TryNavigateBackAsync(transitionIn, transitionOut));
        else NavigateHome();
    }

    /// <summary>Whether all screens may go: the present one, and those below on which people have begun something.</summary>
    internal async Task<bool> MayBeginAnew()
    {
        // what lies below the sign-in can be that of somebody else
        var isTheirs = Current is { IsMiddleLayoutScene: true };
        foreach (var screen in navigationStack.Where(url => url == Current || isTheirs).Reverse().ToList())
            if (!await MayLeave(screen)) return false;
        return true;
    }

    /// <summary>The end of the app takes away what is unsaved, too.</summary>
    bool MayQuit()
    {
        var now = Stage.Time.UnscaledNow;
        if (quitting is { Answer.IsCompleted: false } asked) return now - asked.Since > Insists;
        var answer = MayEnd();
        if (answer.IsCompleted) return answer.Result;
        quitting = (now, answer);
        Stage.Host.ComeForward();
        Run(async _ =>
        {
            if (await answer) Stage.Notices.Quit();
        });
        return false;
    }

    async Task<bool> MayEnd()
    {
        if (PopupManager.Instance is not { } popups) return await MayBeginAnew();
        var answer = popups.MayEnd();
        var isAsked = !answer.IsCompleted;
        // one yes is enough for all that is open
        return await answer && (isAsked || await MayBeginAnew());
    }

    /// <summary>Whether a screen may be left. Whoever wants to go while it is still asking waits for the same answer.</summary>
    Task<bool> MayLeave(UrlBuilder leaving)
    {
        if (!IsAsking || asking!.Value.Screen != leaving) asking = (leaving, Ask(leaving.Screen!));
        return asking.Value.Answer;
    }

    // a screen that fails to answer must not keep the person for ever
    async Task<bool> Ask(OpenScreen screen)
    {
        try
        {
            return await screen.TryHaltAsync();
        }
        catch (Exception exception)
        {
            Stage.Run.Log.Exception(exception, "A screen could not say whether it may be left.");
            return true;
        }
    }

    async Task GoBack(UrlBuilder closing, string? transitionIn, string? transitionOut, CancellationToken token)
    {
        var to = navigationStack[^2];
        await Begin(closing, to, token);
        navigationStack.Remove(closing);
        left.Add(closing);
        var (usualOut, usualIn) = closing.TransitionIn switch
        {
            LayoutContainer.TRANSITION_IN_NO_ANIMATION => (LayoutContainer.TRANSITION_OUT_NO_ANIMATION, LayoutContainer.TRANSITION_IN_NO_ANIMATION),
            LayoutContainer.TRANSITION_IN_LIFT => (LayoutContainer.TRANSITION_OUT_LAY, LayoutContainer.TRANSITION_IN_LAY),
            _ => (LayoutContainer.TRANSITION_OUT_BACK, LayoutContainer.TRANSITION_IN_BACK),
        };
        await Swap(closing, to, transitionOut ?? usualOut, transitionIn ?? usualIn);
    }
}
