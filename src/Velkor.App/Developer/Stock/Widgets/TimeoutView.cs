namespace Velkor.UI;

/// <summary>
/// Shows on the label of its object how long it is until a moment of the app's own clock, or how long ago that was, and from then on a text of
/// its own.
/// </summary>
public sealed class TimeoutView : Component, IUpdated
{
    double time;
    double shownSeconds;
    bool visible, started;

    /// <summary>Off, the time since the moment is shown.</summary>
    public bool RemainingMode { get; set; } = true;

    /// <summary>Digits in place of words.</summary>
    public bool SimpleViewMode { get; set; }
    public bool ShowHoursInSimpleViewMode { get; set; }
    public bool ShowMinutesInSimpleViewMode { get; set; }

    /// <summary>Words around the time, which stands for {0}; empty shows the time alone.</summary>
    public string Template { get; set; } = "";
    public string HiddenText { get; set; } = "---";

    /// <summary>The term for the text after the moment; {0} in it is the time since then.</summary>
    public string TimedOutTemplate { get; set; } = "Contests/IN_PROGRESS";

    /// <summary>Called with each second from the end on, until somebody stops or hides the view.</summary>
    public Action? OnTimerEnd { get; set; }

    public void SetTimeout(TimeSpan timeout) => SetTime(Stage.Time.Now + timeout.TotalSeconds);

    /// <param name="moment">On the clock of the stage.</param>
    public void SetTime(double moment)
    {
        time = moment;
        visible = true;
        Refresh(SecondsNow);
    }

    public void StartTimeout() => started = true;
    public void StopTimeout() => started = false;

    public void Hide()
    {
        visible = started = false;
        Owner.Get<Label>()!.Text = HiddenText;
    }

    public void OnUpdate()
    {
        if (!visible || !started) return;
        var seconds = SecondsNow;
        if (Math.Ceiling(seconds) != Math.Ceiling(shownSeconds)) Refresh(seconds);
    }

    double SecondsNow => RemainingMode ? time - Stage.Time.Now : Stage.Time.Now - time;

    void Refresh(double seconds)
    {
        shownSeconds = seconds;
        var span = TimeSpan.FromSeconds(Math.Abs(seconds));
        var text = SimpleViewMode ? TimeTexts.Compact(span, ShowHoursInSimpleViewMode, ShowMinutesInSimpleViewMode) : TimeTexts.Worded(span);
        var around = seconds > 0 ? Template : I2Loc.Get(TimedOutTemplate);
        // without a place for the time a template says nothing of it, while the text for the end stands alone
        var isShownAlone = seconds > 0 && !around.Contains("{0}", StringComparison.Ordinal);
        Owner.Get<Label>()!.Text = isShownAlone ? text : around.Replace("{0}", text, StringComparison.Ordinal);
        if (seconds <= 0) OnTimerEnd?.Invoke();
    }
}
