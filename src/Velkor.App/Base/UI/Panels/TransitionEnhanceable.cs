namespace Velkor.UI;

/// <summary>Glides to its levels, and leads its followers there. It goes on while its object is inactive.</summary>
public sealed class TransitionEnhanceable : Enhanceable
{
    Routine? transition;

    /// <summary>Seconds from 0 to 1; half the way takes half the time.</summary>
    public double TransitionTime { get; set; } = 0.2;
    public Func<float, float> Ease { get; set; } = Easing.CubicOut;

    public override void Enhance(float level)
    {
        var start = Level;
        var seconds = Math.Abs(level - start) * TransitionTime;
        Restart(ref transition, token => Tween.Run(seconds, Ease, done => SetLevel(float.Lerp(start, level, done)), token));
    }

    public void Enhance(float level, bool immediate)
    {
        if (!immediate)
        {
            Enhance(level);
            return;
        }
        ResetTransition();
        SetLevel(level);
    }

    /// <summary>Stops where it is.</summary>
    public void ResetTransition() => transition?.Stop();
}
