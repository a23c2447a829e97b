using System.Collections.Concurrent;

namespace Velkor.Backend.Storage;

/// <summary>
/// The backend's state: one writer, many readers. Changes that wait together share one commit, so a flush to disk is paid
/// once for all of them; none is answered before it. A change that throws is undone alone.
/// </summary>
internal sealed class State : IThreadPoolWorkItem, IDisposable
{
    const int LargestBatch = 512;

    readonly string path;
    readonly Store writer;
    readonly ConcurrentQueue<IChange> waiting = new();
    readonly ConcurrentBag<Store> readers = [];
    readonly List<IChange> batch = [];
    readonly Lock writing = new();
    int scheduled;
    bool closed;

    public State(string path)
    {
        this.path = path;
        // SQLite gives its files the rights of the first one, so that one is made for its owner only.
        if (!OperatingSystem.IsWindows() && !File.Exists(path))
        {
            var rights = UnixFileMode.UserRead | UnixFileMode.UserWrite;
            new FileStream(path, new FileStreamOptions { Mode = FileMode.OpenOrCreate, Access = FileAccess.Write, UnixCreateMode = rights }).Dispose();
        }
        writer = new Store(path, readOnly: false);
    }

    /// <summary>Told after each commit, one after another.</summary>
    public Action? Committed { get; set; }

    /// <summary>Reads everything once, and throws when something in it does not fit.</summary>
    public void Check()
    {
        var found = writer.First("PRAGMA quick_check(1)", static row => row.Text(0));
        if (found != "ok") throw new StateException(StateFault.Damaged, $"The database is damaged: {found}");
    }

    /// <summary>
    /// Runs one piece of work inside a transaction; the task ends when the change is safe on disk. What
    /// <paramref name="before"/> does stays done when the work throws.
    /// </summary>
    public Task<T> Change<T>(Action<Store> before, Func<Store, T> work)
    {
        var change = new Change<T>(before, work);
        waiting.Enqueue(change);
        Schedule();
        return change.Task;
    }

    /// <summary>Runs work that changes nothing, on a view of the state that stands still meanwhile.</summary>
    public T Read<T>(Func<Store, T> work)
    {
        if (!readers.TryTake(out var store)) store = new Store(path, readOnly: true);
        try
        {
            store.Run("BEGIN");
            try
            {
                return work(store);
            }
            finally
            {
                store.Run("COMMIT");
            }
        }
        finally
        {
            if (Volatile.Read(ref closed)) store.Dispose();
            else readers.Add(store);
        }
    }

    /// <summary>Only for start-up, before the first request: runs work on the writer itself.</summary>
    public T SetUp<T>(Func<Store, T> work) => work(writer);

    /// <inheritdoc cref="SetUp{T}"/>
    public void SetUp(Action<Store> work) => work(writer);

    public void Execute()
    {
        lock (writing)
        {
            while (!closed && TakeBatch()) CommitBatch();
            if (closed) FailWaiting();
        }
        Volatile.Write(ref scheduled, 0);
        if (!waiting.IsEmpty) Schedule();
    }

    public void Dispose()
    {
        lock (writing)
        {
            closed = true;
            FailWaiting();
            writer.Dispose();
        }
        while (readers.TryTake(out var store)) store.Dispose();
    }

    // There is no writing thread: whoever brings the first change starts a round, which ends when nothing waits any more.
    void Schedule()
    {
        if (Interlocked.Exchange(ref scheduled, 1) == 0) ThreadPool.UnsafeQueueUserWorkItem(this, preferLocal: false);
    }

    bool TakeBatch()
    {
        batch.Clear();
        while (batch.Count < LargestBatch && waiting.TryDequeue(out var change)) batch.Add(change);
        return batch.Count > 0;
    }

    void CommitBatch()
    {
        try
        {
            writer.Begin();
            foreach (var change in batch) Apply(change);
            writer.Commit();
        }
        catch (Exception exception)
        {
            writer.RollBack();
            foreach (var change in batch) change.Fail(exception);
            return;
        }
        foreach (var change in batch) change.Finish();
        Committed?.Invoke();
    }

    void FailWaiting()
    {
        while (waiting.TryDequeue(out var change)) change.Fail(new ObjectDisposedException(nameof(State)));
    }

    void Apply(IChange change)
    {
        if (!change.Begin(writer))
        {
            writer.CheckIsOpen();
            return;
        }
        writer.BeginStep();
        if (!change.Apply(writer)) writer.UndoStep();
        writer.EndStep();
    }
}
