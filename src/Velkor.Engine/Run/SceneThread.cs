using System.Collections.Concurrent;

namespace Velkor.Engine;

/// <summary>
/// Brings asynchronous work back to the scene thread. Each frame runs what was queued when it began, never more: work that queues itself
/// again waits for the next frame, and no loop can hold a frame up.
/// </summary>
public sealed class SceneThread(RunLog log) : SynchronizationContext
{
    readonly ConcurrentQueue<(SendOrPostCallback Call, object? State)> queue = new();


    public override void Post(SendOrPostCallback call, object? state) => queue.Enqueue((call, state));

    public void Post(Action action) => Post(static state => ((Action)state!)(), action);

    public override void Send(SendOrPostCallback call, object? state)
    {
        if (Current == this) call(state);
        else throw new NotSupportedException("Nobody waits for the scene thread: post instead.");
    }

    public override SynchronizationContext CreateCopy() => this;

    internal void RunQueued()
    {
        for (var left = queue.Count; left > 0 && queue.TryDequeue(out var item); left--)
        {
            try
            {
                item.Call(item.State);
            }
            catch (Exception exception)
            {
                log.Exception(exception, "Work on the scene thread failed.");
            }
        }
    }
}
