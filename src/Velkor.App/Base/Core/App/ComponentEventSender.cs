namespace Velkor;

/// <summary>Runs queued actions at the end of the frame, and passes on that the app got or lost focus or was put aside.</summary>
public sealed class ComponentEventSender : ComponentSingleton<ComponentEventSender>, IStartupSystemAsync, ILateUpdated, IFocusWatcher, IPauseWatcher
{
    readonly List<Action> actions = [];
    readonly List<Action> batch = [];

    public event Action<bool>? ApplicationFocus;
    public event Action<bool>? ApplicationPause;

    public Task<bool> StartupAsync() => Task.FromResult(true);

    /// <summary>Runs an action at the end of this frame; one queued by a running action waits for the next.</summary>
    public void SendEvent(Action? action)
    {
        if (action is not null) actions.Add(action);
    }

    /// <summary>Runs an action at the end of the frame in which a time of scaled seconds is over.</summary>
    public void SendEvent(float delay, Action? action) => Run(async token =>
    {
        await Wait.Seconds(delay, token);
        SendEvent(action);
    });

    public void OnLateUpdate()
    {
        if (actions.Count == 0) return;
        batch.AddRange(actions);
        actions.Clear();
        foreach (var action in batch)
        {
            try
            {
                action();
            }
            catch (Exception exception)
            {
                GELog.LogException(exception);
            }
        }
        batch.Clear();
    }

    public void OnApplicationFocus(bool focused) => ApplicationFocus?.Invoke(focused);
    public void OnApplicationPause(bool paused) => ApplicationPause?.Invoke(paused);
}
