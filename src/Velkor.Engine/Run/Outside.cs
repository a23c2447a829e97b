#pragma warning disable RS0030 // this is the door that all other code has to take

namespace Velkor.Engine;

/// <summary>
/// The one door to work outside the scene thread: requests, files, parsing, decoding, sockets. Whoever asks continues on the scene thread and
/// must not block on the result, since tests begin the work only when the frame is over.
/// </summary>
public sealed class Outside : IDisposable
{
    static readonly AsyncLocal<bool> isInside = new();

    readonly AppRun run;
    readonly IWorkOrder? order;
    readonly CancellationTokenSource ended = new();

    internal Outside(AppRun run, IWorkOrder? order)
    {
        this.run = run;
        this.order = order;
    }

    /// <summary>Ends with the run.</summary>
    public CancellationToken Ended => ended.Token;

    /// <summary>Runs work on another thread and comes back with its result.</summary>
    public Task<T> Run<T>(Func<CancellationToken, Task<T>> work, CancellationToken token = default)
    {
        if (order is null) return Task.Run(() => work(token), token);
        // work that asks for further work has its turn already, and would wait for itself
        if (isInside.Value) return Inside(work, token);
        var result = new TaskCompletionSource<T>();
        order.Add(() => Finish(work, result, token), token);
        return result.Task;
    }

    public Task<T> Run<T>(Func<T> work, CancellationToken token = default) => Run(_ => Task.FromResult(work()), token);

    public Task Run(Action work, CancellationToken token = default) => Run(_ =>
    {
        work();
        return Task.FromResult(true);
    }, token);

    /// <summary>
    /// Waits for one thing after another that comes at a time of its own, such as the messages of a socket, and tells each on the scene thread.
    /// The result ends when <paramref name="next"/> answers null, fails or is cancelled, at the latest with the run.
    /// </summary>
    public Task Listen<T>(Func<CancellationToken, Task<T?>> next, Action<T> tell, CancellationToken token = default) where T : class =>
        Task.Run(async () =>
        {
            using var ending = CancellationTokenSource.CreateLinkedTokenSource(token, ended.Token);
            while (await next(ending.Token) is { } thing)
            {
                run.Thread.Post(() => tell(thing));
                order?.Heard();
            }
        }, token);

    static async Task<T> Inside<T>(Func<CancellationToken, Task<T>> work, CancellationToken token)
    {
        token.ThrowIfCancellationRequested();
        return await work(token);
    }

    static async Task<Action> Finish<T>(Func<CancellationToken, Task<T>> work, TaskCompletionSource<T> result, CancellationToken token)
    {
        isInside.Value = true;
        try
        {
            var value = await Inside(work, token);
            return () => result.SetResult(value);
        }
        catch (OperationCanceledException cancelled)
        {
            return () => result.SetCanceled(cancelled.CancellationToken);
        }
        catch (Exception exception)
        {
            return () => result.SetException(exception);
        }
    }

    public void Dispose() => ended.Cancel();
}
