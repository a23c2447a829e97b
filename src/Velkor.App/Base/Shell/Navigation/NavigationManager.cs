namespace Velkor;

/// <summary>
/// Moves the person from screen to screen, one step after another. Whatever happens meanwhile waits for its turn: a step always ends, on the new
/// screen or on the one before.
/// </summary>
public sealed partial class NavigationManager : ComponentSingleton<NavigationManager>, IStartupSystemAsync
{
    readonly Queue<Func<CancellationToken, Task>> steps = [];
    bool isWorking;

    /// <summary>Whether a step is being taken.</summary>
    public bool Navigating => isWorking;

    public Task<bool> StartupAsync() => Task.FromResult(true);

    /// <summary>Opens a screen once the gate lets it through and the steps before it are taken.</summary>
    internal void Open(UrlBuilder url)
    {
        if (url.Layout is { IsOn: false })
        {
            LinkLookups.Show("Common/FEATURE_DISABLED_POPUP");
            return;
        }
        Run(async _ =>
        {
            if (!await InitNavigation() || RefusesNow(url.SceneName + " navigation failed because already navigating")) return;
            // whoever is still on their way to a screen is asked about what is unsaved when they are there
            if ((url.ClearsStack || url.RemovesCurrent) && navigationStack.Exists(static open => open.Screen?.IsForm == true)) await Wait.Until(() => !isWorking, Alive);
            // home and the menu take the present screen away for good, and what is unsaved on it
            if (!isWorking && url is { IsMiddleLayoutScene: true, IsAgreed: false } && (url.ClearsStack ? !await MayBeginAnew() : url.RemovesCurrent && Current is { } leaving && !await MayLeave(leaving))) return;
            // a screen that begins anew makes those needless that were still to come
            if (url.ClearsStack) steps.Clear();
            var wasBusy = isWorking;
            // whoever begins anew wants to; others would go back from a screen to the same one
            Take(token => (wasBusy || !url.ClearsStack && !url.RemovesCurrent) && IsOpenAlready(url) ? CallBackAgain(url) : GoForwards(url, token));
        });
    }

    // another tap on the same thing
    bool IsOpenAlready(UrlBuilder url) =>
        Current is { } current && current.SceneName == url.SceneName && !(url.ClearsStack && CanNavigateBack)
        && (url.Layout is { } layout ? current.Screen is LayoutContainer.Open open && open.Has(layout) : Equals(current.InitializerData, url.InitializerData));

    Task CallBackAgain(UrlBuilder url)
    {
        url.Screen = Current!.Screen;
        if (url is { Layout: { } layout, Screen: LayoutContainer.Open open }) open.Container.GoToTab(layout.FirstTab);
        url.CallBack();
        return Task.CompletedTask;
    }

    bool RefusesNow(string message)
    {
        if (!isWorking || ConfigManager.Get(ConfigSection.Config, "SimultaneousSceneTransitions", true)) return false;
        Stage.Run.Log.Error(message);
        return true;
    }

    void Take(Func<CancellationToken, Task> step)
    {
        steps.Enqueue(step);
        if (!isWorking) Run(TakeSteps);
    }

    async Task TakeSteps(CancellationToken token)
    {
        isWorking = true;
        try
        {
            while (steps.TryDequeue(out var step))
            {
                try
                {
                    await step(token);
                }
                catch (Exception exception) when (!token.IsCancellationRequested)
                {
                    Stage.Run.Log.Exception(exception, "A step of the navigation failed.");
                }
                finally
                {
                    // also after a step that led nowhere
                    DestroyLeft();
                    Current?.Screen!.SetReacts(true);
                    Uncover();
                }
            }
        }
        finally
        {
            isWorking = false;
        }
    }

    async Task GoForwards(UrlBuilder to, CancellationToken token)
    {
        var from = Current;
        await Begin(from, to, token);
        to.Screen = to.IsMiddleLayoutScene ? await LayoutContainer.OpenAsync(to, middleScreens++) : await PlainScreen.LoadAsync(Stage, to);
        if (to.Screen is null) return;
        Replace(to);
        var usualOut = CanNavigateBack || !(to.ClearsStack || to.RemovesCurrent) ? LayoutContainer.TRANSITION_OUT_FORWARD : LayoutContainer.TRANSITION_OUT_CLEAR;
        var usualIn = usualOut == LayoutContainer.TRANSITION_OUT_CLEAR ? LayoutContainer.TRANSITION_IN_CLEAR : LayoutContainer.TRANSITION_IN_FORWARD;
        await Swap(from, to, to.TransitionOut ?? usualOut, to.TransitionIn ?? usualIn);
        EnforceMaxSceneLimit();
    }

    async Task Begin(UrlBuilder? from, UrlBuilder to, CancellationToken token)
    {
        from?.Screen!.SetReacts(false);
        await Cover(from, to, token);
        Events.Begin.Invoke(to);
    }

    async Task Swap(UrlBuilder? from, UrlBuilder to, string transitionOut, string transitionIn)
    {
        try
        {
            from?.Screen!.Leave();
        }
        catch (Exception exception)
        {
            Stage.Run.Log.Exception(exception, $"{from!.Url} failed when it was left.");
        }
        MostRecentlyViewed = to;
        // whoever has come by a bar of the frame wants to go on in the screen
        if (LayoutTemplate.Instance is { } frame) Stage.Input.Selection.Leave(frame.Owner);
        to.Screen!.Show();
        ShowFrame(to);
        Events.Finished.Invoke(to);
        to.CallBack();
        if (to.Screen is LayoutContainer.Open after)
        {
            if (from?.Screen is LayoutContainer.Open before)
                await LayoutContainer.Exchange(before.Container, after.Container, transitionOut, transitionIn, () => Events.InTheMiddle.Invoke(to));
            else await after.Container.PlayTransition(LayoutContainer.TRANSITION_IN_NO_ANIMATION);
        }
        from?.Screen!.Hide();
    }

    /// <summary>Covers the window while one kind of screen takes the place of another. Screens inside the frame need no cover.</summary>
    async Task Cover(UrlBuilder? from, UrlBuilder to, CancellationToken token)
    {
        const float longest = 2;
        if (from is null || (from.IsMiddleLayoutScene && to.IsMiddleLayoutScene) || TransitionManager.Instance is not { } transition) return;
        transition.Begin();
        var end = Stage.Time.UnscaledNow + longest;
        await Wait.Until(() => transition.IsReadyForUIChange || Stage.Time.UnscaledNow > end, token);
    }

    static void Uncover()
    {
        if (TransitionManager.Instance is { IsPlaying: true } transition) transition.EndLoop();
    }
}
