namespace Velkor;

/// <summary>Something a person has done that is worth being counted.</summary>
public sealed record CountedEvent(string Name, IReadOnlyDictionary<string, string> Details) : IEvent;

/// <summary>The first-run experience is over.</summary>
public sealed record FTUECompletedEvent : IEvent;

/// <summary>Names what people do for those who count it. Nothing leaves the app from here: whoever wants to count listens on the bus.</summary>
public static class AnalyticsManager
{
    public static void TrackEvent(string name, params ReadOnlySpan<(string Key, string Value)> details)
    {
        var told = new Dictionary<string, string>();
        foreach (var (key, value) in details) told.TryAdd(key, value);
        GELog.Log($"{name} {string.Join(' ', told.Select(pair => $"{pair.Key}={pair.Value}"))}", "analytics");
        GlobalEventDispatcher.Instance?.dispatcher?.Dispatch(new CountedEvent(name, told));
    }

    /// <summary>A step on the way to an account.</summary>
    public static void TrackRegistrationEvent(string name) => TrackEvent(name, ("FTUE.Came_From_FTUE", (!QurelPlayerPrefs.FtueCompleted.Value).ToString()));

    public static void TrackSignIn(bool successful, string source, string? error) =>
        TrackEvent("user.sign_in", ("error", error ?? ""), ("successful", successful.ToString()), ("source", source));

    public static void TrackSignUp(string method) => TrackEvent("user.sign_up", ("error", ""), ("source", method), ("successful", "Yes"));

    /// <summary>Marks the first-run experience as over, once for each installation.</summary>
    public static void TrackFTUECompleted()
    {
        if (QurelPlayerPrefs.FtueCompleted.Value) return;
        QurelPlayerPrefs.FtueCompleted.Value = true;
        GlobalEventDispatcher.Instance?.dispatcher?.Dispatch(new FTUECompletedEvent());
        TrackEvent("FTUE.Completed");
    }
}
