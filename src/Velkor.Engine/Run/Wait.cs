namespace Velkor.Engine;

/// <summary>
/// The waits of routines. A routine is an asynchronous method on the scene thread; it runs at once up to its first wait and goes on inside
/// the frame. Waits of one kind resume in the order in which they were asked for, and end with their token.
/// </summary>
public static class Wait
{
    static FrameWaits Waits => AppRun.Current.Stage.Waits;

    /// <summary>Goes on in the next frame, after the per-frame updates.</summary>
    public static ValueTask NextFrame(CancellationToken token = default) => Waits.Next.Add(token);

    /// <summary>Goes on at the end of this frame, after drawing.</summary>
    public static ValueTask EndOfFrame(CancellationToken token = default) => Waits.End.Add(token);

    /// <summary>
    /// Goes on when what has just changed was drawn. Of steps that are caught up only the last one is; a window that nobody sees draws none, and is not
    /// waited for.
    /// </summary>
    public static async ValueTask Drawn(CancellationToken token = default)
    {
        const int MostCaughtUp = 4;
        var stage = AppRun.Current.Stage;
        for (var steps = 0; steps < MostCaughtUp; steps++)
        {
            await EndOfFrame(token);
            if (stage.WasDrawn || !stage.Drawing.HasChanged) return;
        }
    }

    /// <summary>Goes on when all that is <see cref="Stage.Ahead"/> was drawn, which waits for as long as anything moves in the window.</summary>
    public static async ValueTask DrawnAhead(CancellationToken token = default)
    {
        token.ThrowIfCancellationRequested();
        var stage = AppRun.Current.Stage;
        stage.IsAheadDue = ++stage.AheadStep > stage.AheadDone;
        do await EndOfFrame(token);
        while (stage.IsAheadDue);
        stage.AheadDone = Math.Max(stage.AheadDone, stage.AheadStep);
    }

    /// <summary>Waits for seconds of scaled time: it stands while the time scale is zero.</summary>
    public static ValueTask Seconds(double seconds, CancellationToken token = default) =>
        Waits.Next.AddUntil(AppRun.Current.Stage.Time.Now + seconds, scaled: true, token);

    public static ValueTask RealSeconds(double seconds, CancellationToken token = default) =>
        Waits.Next.AddUntil(AppRun.Current.Stage.Time.UnscaledNow + seconds, scaled: false, token);

    /// <summary>Waits for seconds of the clock: a computer may sleep meanwhile, which no timer notices, and wake up on another day.</summary>
    public static async ValueTask ClockSeconds(double seconds, CancellationToken token = default)
    {
        const double Step = 10;
        var clock = AppRun.Current.Clock;
        for (var end = clock.GetUtcNow().AddSeconds(seconds); seconds > 0 && clock.GetUtcNow() < end; seconds -= Step) await RealSeconds(Math.Min(seconds, Step), token);
    }

    /// <summary>Goes on in the first frame in which the condition holds; at once when it holds already.</summary>
    public static ValueTask Until(Func<bool> condition, CancellationToken token = default)
    {
        token.ThrowIfCancellationRequested();
        return condition() ? ValueTask.CompletedTask : Waits.Next.AddUntil(condition, token);
    }
}
