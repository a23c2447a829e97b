namespace Velkor.Engine.Desktop;

/// <summary>
/// Says when the stage steps: sixty times a second, whatever the monitor does. After a short hold-up it catches up; what a long one missed is
/// gone, or the app would race.
/// </summary>
sealed class StepSchedule(TimeProvider clock)
{
    const int MostAtOnce = 4;

    readonly long length = (long)(FrameTime.StepLength.TotalSeconds * clock.TimestampFrequency);
    long next = clock.GetTimestamp();

    /// <summary>How many steps are due now. They count as taken.</summary>
    public int Take()
    {
        var late = clock.GetTimestamp() - next;
        if (late < 0) return 0;
        var due = late / length + 1;
        next += due * length;
        return (int)Math.Min(due, MostAtOnce);
    }

    /// <summary>Whole milliseconds until the next step, rounded up: waking early would only mean to wait again.</summary>
    public int MillisecondsLeft
    {
        get
        {
            var left = next - clock.GetTimestamp();
            return left <= 0 ? 0 : (int)((left * 1000 + clock.TimestampFrequency - 1) / clock.TimestampFrequency);
        }
    }
}
