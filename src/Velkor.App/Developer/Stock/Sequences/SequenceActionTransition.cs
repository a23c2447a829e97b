namespace Velkor.UI;

/// <summary>A step that moves something from its beginning to its end in a given time. A tap brings it to the end at once.</summary>
public abstract class SequenceActionTransition : SequenceAction
{
    double timeRemaining;

    /// <summary>In seconds.</summary>
    public double Duration { get; set; } = 1;
    public Func<float, float> Ease { get; set; } = Easing.Linear;

    /// <summary>Goes on while the app's time stands still.</summary>
    protected virtual bool IsUnscaled => false;

    /// <summary>Shows how far the movement is, from 0 to 1.</summary>
    protected abstract void UpdateProgress(float progress);

    protected override async Task<bool> ExecuteInternal()
    {
        timeRemaining = Duration;
        while (timeRemaining > 0 && !IsCancelled)
        {
            UpdateProgress(Ease((float)(1 - timeRemaining / Duration)));
            await Wait.NextFrame();
            timeRemaining -= IsUnscaled ? Stage.Time.UnscaledDelta : Stage.Time.Delta;
        }
        // a step that has gone has nothing left to show
        if (!IsDestroyed) CompleteTransition();
        return true;
    }

    void CompleteTransition()
    {
        timeRemaining = 0;
        UpdateProgress(1);
    }

    public override bool Iterate()
    {
        if (timeRemaining <= 0) return base.Iterate();
        CompleteTransition();
        return true;
    }

    protected override void CancelInternal() => CompleteTransition();
}
