namespace Velkor;

/// <summary>
/// The back key (Escape) in one place. Whatever stands in front puts a handler on the stack while it is seen; a press asks the handlers from the
/// top downwards until one takes it.
/// </summary>
public sealed class BackButtonManager : ComponentSingleton<BackButtonManager>, IStartupSystemAsync, IUpdated
{
    readonly List<Func<bool>> callbackStack = [];
    readonly Dictionary<Func<bool>, int> layers = [];

    /// <summary>Switched off by what must not be left half way.</summary>
    public bool IsEnabled { get; private set; } = true;

    public int HandlerCount => callbackStack.Count;

    public Task<bool> StartupAsync() => Task.FromResult(true);

    public void SetEnabled(bool enabled) => IsEnabled = enabled;

    /// <summary>Puts a handler on top, also when it was further down before.</summary>
    /// <param name="from">What it belongs to. On a popup, or above, it stays before those of screens that come into sight below it later.</param>
    public void AddHandler(Func<bool> handler, SceneObject? from = null)
    {
        callbackStack.Remove(handler);
        var layer = layers[handler] = from?.GetAbove<Canvas>() is { Order: >= Layer.Popups and var order } ? order : 0;
        callbackStack.Insert(callbackStack.FindLastIndex(other => layers.GetValueOrDefault(other) <= layer) + 1, handler);
    }

    /// <summary>Puts a handler below all others.</summary>
    public void AppendHandler(Func<bool> handler)
    {
        callbackStack.Remove(handler);
        callbackStack.Insert(0, handler);
    }

    public void RemoveHandler(Func<bool> handler)
    {
        layers.Remove(handler);
        if (!callbackStack.Remove(handler)) GELog.LogWarning("Failed to remove back button handler because it was never added as a listener!");
    }

    /// <summary>Nobody may change what they cannot see.</summary>
    static bool IsCovered => LoadingManager.Instance?.IsFullScreenLoadingScreenDisplayed() == true
        || MaintenanceModeManager.Instance?.ShowingMaintenanceMode == true || ForceUpdateManager.Instance?.ShowingForceUpdate == true;

    public void OnUpdate()
    {
        if (!Stage.Input.Keyboard.WentDown(Key.Escape) || !IsEnabled || IsCovered) return;
        // a copy, since a handler closes things that have handlers of their own
        var handlers = callbackStack.ToArray();
        for (var i = handlers.Length - 1; i >= 0; i--)
            if (callbackStack.Contains(handlers[i]) && handlers[i]()) return;
    }
}
