namespace Velkor;

/// <summary>
/// A screen whose data grows old: while it is seen it fetches anew from time to time, sooner after a failure, and when the person comes back to the
/// window.
/// </summary>
public abstract class UpdateableScreenControllerBase : ScreenControllerBase, IFocusWatcher
{
    const float TooOld = 3, TooOldAfterAbsence = 1.5f;

    double lastUpdate;
    bool hasFailed;
    Routine? next;

    /// <summary>Seconds from one fetch to the next; 0 for a screen that fetches only when it comes into sight.</summary>
    public float DataUpdateInterval { get; set; } = 30;

    /// <summary>Seconds to the next try after a failure.</summary>
    public float DataUpdateFailedInterval { get; set; } = 5;

    float Interval => hasFailed ? DataUpdateFailedInterval : DataUpdateInterval;
    double Age => ExtendedTime.realtimeSinceStartup - lastUpdate;

    private protected override bool HasOldData => Interval > 0 && Age > TooOld * DataUpdateInterval;

    private protected override void OnUpdateStarts()
    {
        next?.Stop();
        lastUpdate = ExtendedTime.realtimeSinceStartup;
    }

    private protected override void OnUpdateEnded(bool isDone)
    {
        // a popup about the failure goes on when it is closed
        if (isDone || !HasPopup) ScheduleUpdate(hasFailed: !isDone);
    }

    void ScheduleUpdate(bool hasFailed, float minDelay = 0)
    {
        if (!IsVisible) return;
        this.hasFailed = hasFailed;
        next?.Stop();
        if (Interval <= 0) return;
        var delay = Math.Max(minDelay, Math.Clamp(Interval - Age, 0, Interval));
        next = Run(async token =>
        {
            await Wait.RealSeconds(delay, token);
            StartUpdateData();
        });
    }

    public void OnApplicationFocus(bool focused)
    {
        if (!focused || !IsVisible || IsUpdating || HasPopup) return;
        if (Interval > 0 && Age > TooOldAfterAbsence * DataUpdateInterval) ShowDataLoading();
        ScheduleUpdate(hasFailed, ConfigManager.Get(ConfigSection.Config, "MinDataRefreshDelayOnApplicationFocusMs", 100) / 1000f);
    }

    protected override void OnCanvasInvisible() => next?.Stop();

    protected override void OnPopupClosed() => ScheduleUpdate(hasFailed: true);
}
