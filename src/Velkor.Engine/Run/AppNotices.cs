namespace Velkor.Engine;

/// <summary>What the system tells the app: focus, pause, the wish to quit, little memory. Told on the scene thread, at the frame's beginning.</summary>
public sealed class AppNotices
{
    readonly AppRun run;
    readonly CallList<IFocusWatcher> focusWatchers;
    readonly CallList<IPauseWatcher> pauseWatchers;
    bool? focus, pause;
    bool quitAsked, isQuitSure, isMemoryLow;

    internal AppNotices(AppRun run, Life life)
    {
        this.run = run;
        focusWatchers = new CallList<IFocusWatcher>(life);
        pauseWatchers = new CallList<IPauseWatcher>(life);
    }

    public bool IsFocused { get; private set; } = true;
    public bool IsPaused { get; private set; }

    /// <summary>Asked before the app quits; one "no" keeps it running.</summary>
    public event Func<bool>? WantsToQuit;
    public event Action? Quitting;
    public event Action? LowMemory;

    /// <summary>Quits the app, unless somebody objects.</summary>
    public void AskToQuit() => quitAsked = true;

    /// <summary>Quits the app, whoever objects: they have agreed, or the system ends it.</summary>
    public void Quit() => quitAsked = isQuitSure = true;
    public void SetFocus(bool focused) => focus = focused;
    public void SetPaused(bool paused) => pause = paused;
    public void ReportLowMemory() => isMemoryLow = true;

    internal void Dispatch()
    {
        if (focus is { } focused && focused != IsFocused)
        {
            IsFocused = focused;
            // the computer may have travelled, and .NET asks only once where it is
            if (focused) TimeZoneInfo.ClearCachedData();
            focusWatchers.Call(focused ? static w => w.OnApplicationFocus(true) : static w => w.OnApplicationFocus(false));
        }
        if (pause is { } paused && paused != IsPaused)
        {
            IsPaused = paused;
            pauseWatchers.Call(paused ? static w => w.OnApplicationPause(true) : static w => w.OnApplicationPause(false));
        }
        (focus, pause) = (null, null);
        if (isMemoryLow)
        {
            isMemoryLow = false;
            foreach (var told in LowMemory?.GetInvocationList().Cast<Action>() ?? []) Guard(told);
        }
        if (!quitAsked) return;
        quitAsked = false;
        foreach (var ask in isQuitSure ? [] : WantsToQuit?.GetInvocationList().Cast<Func<bool>>() ?? [])
            if (!Allows(ask)) return;
        run.IsQuitting = true;
    }

    internal void TellQuitting()
    {
        foreach (var told in Quitting?.GetInvocationList().Cast<Action>() ?? []) Guard(told);
    }

    // Who fails to answer does not keep the app from closing.
    bool Allows(Func<bool> ask)
    {
        var answer = true;
        Guard(() => answer = ask());
        return answer;
    }

    void Guard(Action tell)
    {
        try
        {
            tell();
        }
        catch (Exception exception)
        {
            run.Log.Exception(exception, "A listener to the app's notices failed.");
        }
    }

    internal void Enlist(Component component)
    {
        if (component is IFocusWatcher f) focusWatchers.Add(f);
        if (component is IPauseWatcher p) pauseWatchers.Add(p);
    }

    internal void Delist(Component component)
    {
        if (component is IFocusWatcher f) focusWatchers.Remove(f);
        if (component is IPauseWatcher p) pauseWatchers.Remove(p);
    }
}
