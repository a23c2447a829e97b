namespace Velkor.UI;

/// <summary>Plays a timeline, to its end or to one of its events.</summary>
public sealed class SequenceActionDirectorSet : SequenceAction
{
    TaskCompletionSource? completionSource;

    public required DirectorSet DirectorSet { get; init; }

    /// <summary>The event at which the step is done, while the timeline plays on. Without one it is done at the timeline's end.</summary>
    public string TimelineEventKey { get; init; } = "";

    /// <summary>Afterwards the timeline shows its beginning again.</summary>
    public bool ResetOnComplete { get; init; }

    protected override async Task<bool> ExecuteInternal()
    {
        // a timeline that was only just switched on can be played from the next frame on
        if (!DirectorSet.IsRunning) await Wait.NextFrame();
        var plays = !IsCancelled;
        if (plays)
        {
            completionSource = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
            var done = completionSource.Task;
            if (TimelineEventKey == "") DirectorSet.Play(0, MarkComplete);
            else DirectorSet.Play(0, null, new DirectorTimelineEventCallback(TimelineEventKey, MarkComplete));
            await done;
            completionSource = null;
        }
        if (ResetOnComplete) DirectorSet.Live()?.Reset();
        return plays;
    }

    void MarkComplete() => completionSource?.TrySetResult();

    public override bool Iterate()
    {
        if (completionSource is null or { Task.IsCompleted: true }) return base.Iterate();
        if (TimelineEventKey == "") DirectorSet.JumpToEnd();
        else if (DirectorSet.GetActiveEvent(TimelineEventKey) is { } next) DirectorSet.Play(next.Time);
        MarkComplete();
        return true;
    }

    protected override void CancelInternal()
    {
        DirectorSet.JumpToEnd();
        MarkComplete();
    }

    public override void Cleanup()
    {
        DirectorSet.Reset();
        base.Cleanup();
        MarkComplete();
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        MarkComplete();
    }
}
