using System.Threading.Tasks.Sources;

namespace Velkor.Engine;

/// <summary>The waits for this stage's frames. They are kept and used again, so that waiting allocates nothing.</summary>
sealed class FrameWaits(FrameTime time, RunLog log)
{
    public readonly WaitQueue Next = new(time, log);
    public readonly WaitQueue End = new(time, log);

    /// <summary>How many routines wait.</summary>
    public int Count => Next.Count + End.Count;
}

sealed class WaitQueue(FrameTime time, RunLog log)
{
    readonly List<FrameWait> waiting = [];
    readonly List<FrameWait> due = [];
    readonly Stack<FrameWait> free = new();

    public int Count => waiting.Count;

    public ValueTask Add(CancellationToken token) => Add(null, null, false, token);
    public ValueTask AddUntil(double moment, bool scaled, CancellationToken token) => Add(null, moment, scaled, token);
    public ValueTask AddUntil(Func<bool> condition, CancellationToken token) => Add(condition, null, false, token);

    ValueTask Add(Func<bool>? condition, double? moment, bool scaled, CancellationToken token)
    {
        if (token.IsCancellationRequested) return ValueTask.FromCanceled(token);
        if (!free.TryPop(out var wait)) wait = new FrameWait(this);
        wait.Condition = condition;
        wait.Moment = moment;
        wait.IsScaled = scaled;
        wait.Token = token;
        waiting.Add(wait);
        return wait.AsTask();
    }

    /// <summary>Resumes what is due. Waits that are asked for meanwhile belong to the next frame.</summary>
    public void Resume()
    {
        if (waiting.Count == 0) return;
        var kept = 0;
        for (var i = 0; i < waiting.Count; i++)
        {
            if (IsDue(waiting[i])) due.Add(waiting[i]);
            else waiting[kept++] = waiting[i];
        }
        waiting.RemoveRange(kept, waiting.Count - kept);
        foreach (var wait in due) wait.Complete(log);
        due.Clear();
    }

    bool IsDue(FrameWait wait)
    {
        if (wait.Token.IsCancellationRequested) return true;
        if (wait.Moment is { } moment) return moment <= (wait.IsScaled ? time.Now : time.UnscaledNow);
        if (wait.Condition is null) return true;
        try
        {
            return wait.Condition();
        }
        catch (Exception exception)
        {
            wait.Failure = exception;
            return true;
        }
    }

    sealed class FrameWait(WaitQueue owner) : IValueTaskSource
    {
        ManualResetValueTaskSourceCore<bool> core;
        public Func<bool>? Condition;
        public double? Moment;
        public bool IsScaled;
        public CancellationToken Token;
        public Exception? Failure;

        public ValueTask AsTask() => new(this, core.Version);

        public void Complete(RunLog log)
        {
            try
            {
                if (Failure is not null) core.SetException(Failure);
                else if (Token.IsCancellationRequested) core.SetException(new OperationCanceledException(Token));
                else core.SetResult(true);
            }
            catch (Exception exception)
            {
                log.Exception(exception, "A routine failed.");
            }
        }

        public ValueTaskSourceStatus GetStatus(short token) => core.GetStatus(token);

        // The frame itself runs continuations, in its own place and order: they must not take the way over the scene thread's queue.
        public void OnCompleted(Action<object?> continuation, object? state, short token, ValueTaskSourceOnCompletedFlags flags) =>
            core.OnCompleted(continuation, state, token, flags & ~ValueTaskSourceOnCompletedFlags.UseSchedulingContext);

        public void GetResult(short token)
        {
            try
            {
                core.GetResult(token);
            }
            finally
            {
                core.Reset();
                Condition = null;
                Failure = null;
                Token = default;
                owner.free.Push(this);
            }
        }
    }
}
