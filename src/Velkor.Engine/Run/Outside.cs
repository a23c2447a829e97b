namespace Velkor.Engine;

/// <summary>
/// The one door to work outside the scene thread: requests, files, parsing, decoding, sockets. It counts what is under way, so that a test
/// knows when time may move, and there it also hands results over in the order in which they were asked for.
/// </summary>
public sealed class Outside : IDisposable
{
    readonly AppRun run;
    readonly bool inOrder;
    readonly Lock gate = new();
    readonly Queue<Ticket> asked = new();
    readonly CancellationTokenSource ended = new();
    Task previous = Task.CompletedTask;
    int busy;

    internal Outside(AppRun run, bool inOrder)
    {
        this.run = run;
        this.inOrder = inOrder;
    }

    /// <summary>Pieces of work that are running now and do not wait for the clock.</summary>
    public int Busy => Volatile.Read(ref busy);

    /// <summary>Ends with the run.</summary>
    public CancellationToken Ended => ended.Token;

    /// <summary>Runs work on another thread and comes back with its result. The caller continues on its own thread.</summary>
    public Task<T> Run<T>(Func<CancellationToken, Task<T>> work, CancellationToken token = default)
    {
        var ticket = new Ticket();
        var result = new TaskCompletionSource<T>(TaskCreationOptions.RunContinuationsAsynchronously);
        Interlocked.Increment(ref busy);
        lock (gate)
        {
            if (inOrder) asked.Enqueue(ticket);
            var before = inOrder ? previous : Task.CompletedTask;
            var mine = Task.Run(() => Work(before, ticket, work, result, token), CancellationToken.None);
            if (inOrder) previous = Task.WhenAny(mine, ticket.Parked.Task);
        }
        return result.Task;
    }

    public Task<T> Run<T>(Func<T> work, CancellationToken token = default) => Run(_ => Task.FromResult(work()), token);

    public Task Run(Action work, CancellationToken token = default) => Run(_ =>
    {
        work();
        return Task.FromResult(true);
    }, token);

    /// <summary>
    /// Says that the work that calls waits for the run's clock until the result is disposed: it does not hold time up, and in a test the next
    /// piece of work may begin.
    /// </summary>
    public IDisposable WaitForClock() => new ClockWait(this, current.Value);

    /// <summary>Hands over finished results whose turn has come. The scene thread calls this before it runs its queue.</summary>
    internal void HandOver()
    {
        if (!inOrder) return;
        while (true)
        {
            Action? deliver;
            lock (gate)
            {
                if (!asked.TryPeek(out var first)) return;
                if (first.Deliver is null)
                {
                    if (!first.IsParked) return;
                    // what waits for the clock must not hold back what was asked for after it
                    asked.Dequeue();
                    asked.Enqueue(first);
                    if (asked.All(ticket => ticket.Deliver is null)) return;
                    continue;
                }
                deliver = first.Deliver;
                asked.Dequeue();
            }
            deliver();
        }
    }

    static readonly AsyncLocal<Ticket?> current = new();

    async Task Work<T>(Task before, Ticket ticket, Func<CancellationToken, Task<T>> work, TaskCompletionSource<T> result, CancellationToken token)
    {
        await before.ConfigureAwait(false);
        current.Value = ticket;
        Action deliver;
        try
        {
            token.ThrowIfCancellationRequested();
            var value = await work(token).ConfigureAwait(false);
            deliver = () => result.TrySetResult(value);
        }
        catch (OperationCanceledException cancelled)
        {
            deliver = () => result.TrySetCanceled(cancelled.CancellationToken);
        }
        catch (Exception exception)
        {
            deliver = () => result.TrySetException(exception);
        }
        if (inOrder) lock (gate) ticket.Deliver = deliver;
        else deliver();
        Interlocked.Decrement(ref busy);
    }

    public void Dispose()
    {
        ended.Cancel();
        if (Busy > 0) run.Log.Info($"{Busy} pieces of outside work were still running at the end.");
    }

    sealed class Ticket
    {
        public readonly TaskCompletionSource Parked = new(TaskCreationOptions.RunContinuationsAsynchronously);
        public volatile Action? Deliver;
        public volatile bool IsParked;
    }

    sealed class ClockWait : IDisposable
    {
        readonly Outside owner;
        readonly Ticket? ticket;

        public ClockWait(Outside owner, Ticket? ticket)
        {
            this.owner = owner;
            this.ticket = ticket;
            if (ticket is null) return;
            ticket.IsParked = true;
            ticket.Parked.TrySetResult();
            Interlocked.Decrement(ref owner.busy);
        }

        public void Dispose()
        {
            if (ticket is null) return;
            ticket.IsParked = false;
            Interlocked.Increment(ref owner.busy);
        }
    }
}
