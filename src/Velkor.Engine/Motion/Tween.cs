namespace Velkor.Engine;

/// <summary>
/// Movements inside routines, one line each: <c>await Tween.Run(0.3, Easing.CubicOut, t => bar.Fill = t, token)</c>. For what moves often there
/// are <c>item.MoveTo</c>, <c>FadeTo</c> and their kin, which allocate nothing.
/// </summary>
public static class Tween
{
    /// <summary>Calls a step with the eased progress: at once, then in every frame, the last time at the very end.</summary>
    /// <param name="skip">
    /// Once it is signalled this movement, and every later one that is given the same signal, jumps to its end: so a whole sequence can be skipped.
    /// </param>
    /// <param name="unscaled">Goes on while the time scale is zero.</param>
    public static async Task Run(double seconds, Func<float, float> easing, Action<float> step, CancellationToken token = default,
        CancellationToken skip = default, bool unscaled = false)
    {
        token.ThrowIfCancellationRequested();
        var time = AppRun.Current.Stage.Time;
        for (double passed = 0; passed < seconds && !skip.IsCancellationRequested; passed += unscaled ? time.UnscaledDelta : time.Delta)
        {
            step(easing((float)(passed / seconds)));
            await Wait.NextFrame(token);
        }
        step(easing(1));
    }
}
