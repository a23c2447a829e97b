namespace Velkor.UI;

/// <summary>
/// One step of a show: an animation, a meter that fills, a pause until somebody taps. Steps are put together with <see
/// cref="SequenceActionChain"/> and <see cref="SequenceActionGroup"/>. Used as it is, a step only waits for a tap.
/// </summary>
public class SequenceAction : Component
{
    TaskCompletionSource? waitSource;

    /// <summary>Once its work is done, the step waits for a tap before it reports; a cancelled one does not.</summary>
    public bool WaitOnComplete { get; set; }

    /// <summary>Whether the last run has reported.</summary>
    public bool FinishedExecuting { get; private set; }

    /// <summary>
    /// Whether the present run was told to stop. Whoever waits inside <see cref="ExecuteInternal"/> asks after each wait.
    /// </summary>
    public bool IsCancelled { get; private set; }

    /// <summary>Runs the step. Being cancelled is no failure: the result is what the step's own work says.</summary>
    public async Task<bool> Execute()
    {
        FinishedExecuting = IsCancelled = false;
        var result = await ExecuteInternal();
        if (WaitOnComplete && !IsCancelled)
        {
            waitSource = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
            await waitSource.Task;
            waitSource = null;
        }
        FinishedExecuting = true;
        return result;
    }

    /// <summary>Stops at once, and shows everything as it is at the step's end. It may be called before, during and after a run.</summary>
    public void Cancel()
    {
        IsCancelled = true;
        CancelInternal();
        waitSource?.TrySetResult();
    }

    /// <summary>A tap on "next" or "skip". Returns whether it was of any use.</summary>
    public virtual bool Iterate() => waitSource?.TrySetResult() ?? false;

    /// <summary>Ends the run, and lets go of what the step was given.</summary>
    public virtual void Cleanup() => Abandon();

    /// <summary>The step's own work.</summary>
    protected virtual Task<bool> ExecuteInternal() => Task.FromResult(true);

    /// <summary>Puts what the step controls into its end state.</summary>
    protected virtual void CancelInternal() { }

    protected override void OnDestroy() => Abandon();

    // whoever awaits the run would wait for ever
    void Abandon()
    {
        IsCancelled = true;
        waitSource?.TrySetResult();
    }
}
