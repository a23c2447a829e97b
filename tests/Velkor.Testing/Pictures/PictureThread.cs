using System.Collections.Concurrent;
using System.Runtime.ExceptionServices;
using Velkor.Engine.Desktop;

namespace Velkor.Testing;

/// <summary>
/// The one thread of the process that draws with OpenGL: with two of them some drivers end the process. It begins with the first picture.
/// </summary>
public static class PictureThread
{
    static readonly Lazy<BlockingCollection<Action<OffscreenGl>>> tasks = new(Begin);

    /// <summary>Draws while the caller waits. Nothing that belongs to OpenGL may leave the call.</summary>
    public static T Draw<T>(Func<OffscreenGl, T> draw)
    {
        T result = default!;
        Exception? failure = null;
        using var done = new ManualResetEventSlim();
        tasks.Value.Add(gl =>
        {
            try
            {
                result = draw(gl);
            }
            catch (Exception exception)
            {
                failure = exception;
            }
            done.Set();
        });
        done.Wait();
        if (failure is not null) ExceptionDispatchInfo.Throw(failure);
        return result;
    }

    static BlockingCollection<Action<OffscreenGl>> Begin()
    {
        var queue = new BlockingCollection<Action<OffscreenGl>>();
        var ready = new TaskCompletionSource();
        var thread = new Thread(() => Run(queue, ready)) { Name = "Pictures", IsBackground = true };
        thread.Start();
        ready.Task.GetAwaiter().GetResult();
        return queue;
    }

    static void Run(BlockingCollection<Action<OffscreenGl>> queue, TaskCompletionSource ready)
    {
        OffscreenGl gl;
        try
        {
            gl = new OffscreenGl();
        }
        catch (Exception exception)
        {
            ready.SetException(exception);
            return;
        }
        ready.SetResult();
        // it lives as long as the process
        foreach (var task in queue.GetConsumingEnumerable()) task(gl);
    }
}
