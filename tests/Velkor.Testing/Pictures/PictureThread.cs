using System.Collections.Concurrent;
using System.Runtime.ExceptionServices;
using Velkor.Engine.Desktop;

namespace Velkor.Testing;

/// <summary>
/// The one thread of the process that draws with OpenGL: with two of them some drivers end the process. It begins with the first picture. Where
/// there is no OpenGL the processor draws.
/// </summary>
public static class PictureThread
{
    static readonly Lazy<BlockingCollection<Action<OffscreenGl?>>> tasks = new(Begin);

    /// <summary>Why there is no OpenGL here; null when there is.</summary>
    public static string? Lack => Draw(static _ => lack.Task).GetAwaiter().GetResult();

    static readonly TaskCompletionSource<string?> lack = new();

    /// <summary>Draws while the caller waits. Nothing that belongs to OpenGL may leave the call.</summary>
    public static T Draw<T>(Func<OffscreenGl?, T> draw)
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

    static BlockingCollection<Action<OffscreenGl?>> Begin()
    {
        var queue = new BlockingCollection<Action<OffscreenGl?>>();
        new Thread(() => Run(queue)) { Name = "Pictures", IsBackground = true }.Start();
        return queue;
    }

    static void Run(BlockingCollection<Action<OffscreenGl?>> queue)
    {
        var gl = OffscreenGl.TryCreate(out var reason);
        lack.SetResult(reason);
        // it lives as long as the process
        foreach (var task in queue.GetConsumingEnumerable()) task(gl);
    }
}
