namespace Velkor.UI;

/// <summary>Counts down to a moment on the label of its object. It goes on while it is hidden, so that the end is told in any case.</summary>
public sealed class TimerView : Component
{
    string prefix = "", completed = "";
    DateTime endDate;
    Action? completedCallback;
    Routine? countdown;

    /// <summary>From so many seconds before the end on the label has <see cref="EndingSoonColor"/>.</summary>
    public int EndingSoonTimeInSeconds { get; set; }
    public Color? EndingSoonColor { get; set; }

    /// <summary>Its colour before. Where nothing is said of colours, the label keeps its own.</summary>
    public Color? DefaultColor { get; set; }

    /// <param name="completedText">Seen at the end, in place of a zero time.</param>
    public void StartTimer(DateTime endDateUtc, string prefixText = "", string completedText = "", Action? completedCb = null)
    {
        (endDate, prefix, completed, completedCallback) = (endDateUtc, prefixText, completedText, completedCb);
        StartTimer();
    }

    public void StartTimer(TimeSpan remainingTime, string prefixText = "", string completedText = "", Action? completedCb = null) =>
        StartTimer(Now + remainingTime, prefixText, completedText, completedCb);

    /// <summary>Goes on after <see cref="StopCountdown"/>.</summary>
    public void StartTimer() => Restart(ref countdown, CountDown);

    public void StopCountdown() => countdown?.Stop();

    /// <summary>Shows a time that does not run.</summary>
    public void SetStaticTime(TimeSpan remainingTime, string prefixText) => Show(remainingTime, prefixText);

    DateTime Now => Stage.Run.Clock.GetUtcNow().UtcDateTime;

    async Task CountDown(CancellationToken token)
    {
        TimeSpan? told = null;
        for (var left = endDate - Now; left > TimeSpan.Zero; left = endDate - Now)
        {
            var next = UIUtility.ToldBy(left);
            if (next != told) Show(left, prefix);
            told = next;
            // up to the next second of the time left: fixed seconds would skip one now and then
            await Wait.RealSeconds(left.TotalSeconds % 1 + 0.001, token);
        }
        if (completed == "") Show(TimeSpan.Zero, prefix);
        else Owner.Get<Label>()!.Text = completed;
        completedCallback?.Invoke();
    }

    void Show(TimeSpan left, string before)
    {
        var label = Owner.Get<Label>()!;
        var time = UIUtility.FormatTimeDisplay(left);
        label.Text = before == "" ? time : $"{before} {time}";
        var theme = Theme.Of(Owner);
        if (EndingSoonTimeInSeconds > 0) label.Color = left.TotalSeconds <= EndingSoonTimeInSeconds ? EndingSoonColor ?? theme.Warning : DefaultColor ?? theme.Text;
        else if (DefaultColor is { } always) label.Color = always;
    }
}
