namespace Velkor;

/// <summary>The app's own life: its start, its pauses, its end.</summary>
public sealed partial class AnalyticsManager
{
    bool isApplicationOpenTriggered;
    double? pausedTime;

    public Task<bool> StartupAsync()
    {
        // what has happened since the app was started is told now
        StartupManager.Instance?.ReportTo(TrackStartup);
        return Task.FromResult(true);
    }

    void TrackStartup(StartupEvent happened) =>
        Track(happened.Name, null,
        [
            "utc_time", Format(happened.UtcTime), "time", Format(happened.LocalTime),
            .. happened.Details.SelectMany(static pair => new[] { pair.Key, pair.Value }),
        ]);

    /// <summary>
    /// The first screen is there. Counted once in each run; the first time on this machine is counted as its installation.
    /// </summary>
    public void TrackAppOpen()
    {
        if (isApplicationOpenTriggered) return;
        isApplicationOpenTriggered = true;
        TrackEvent("app_open");
        if (QurelPlayerPrefs.FtueShown.p_Value) return;
        TrackEvent("install");
        QurelPlayerPrefs.FtueShown.p_Value = true;
    }

    /// <summary>The introduction for new people is over. Whatever waited for that is told, the first time only.</summary>
    public void TrackFTUECompleted()
    {
        if (QurelPlayerPrefs.FtueCompleted.p_Value) return;
        QurelPlayerPrefs.FtueCompleted.p_Value = true;
        GlobalEventDispatcher.Existing.dispatcher.Dispatch(new FTUECompletedEvent());
        TrackEvent("FTUE.Completed");
    }

    public void OnApplicationPause(bool paused)
    {
        if (paused)
        {
            pausedTime = ExtendedTime.realtimeSinceStartup;
            TrackEvent("app_backgrounded");
        }
        else Track("app_foregrounded", "duration", Format(pausedTime is { } since ? ExtendedTime.realtimeSinceStartup - since : 0));
    }

    void TrackAppClosed() => Track("app_closed", "duration", Format(ExtendedTime.realtimeSinceStartup));

    protected override void OnCreate()
    {
        base.OnCreate();
        Stage.Notices.Quitting += TrackAppClosed;
    }

    protected override void OnDestroy() => Stage.Notices.Quitting -= TrackAppClosed;
}
