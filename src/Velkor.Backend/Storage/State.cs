using System.Collections.Concurrent;

namespace Velkor.Backend.Storage;

/// <summary>
/// The backend's state: one writer, many readers. Changes that wait together share one commit, so a flush to disk is paid
/// once for all of them; none is answered before it. A change that throws is undone alone.
/// </summary>
internal sealed class State : IThreadPoolWorkItem, IDisposable
{
    private const int LargestBatch = 512;

    private readonly string _path;
    private readonly Store _writer;
    private readonly ConcurrentQueue<IChange> _waiting = new();
    private readonly ConcurrentBag<Store> _readers = [];
    private readonly List<IChange> _batch = [];
    private readonly Lock _writing = new();
    private int _scheduled;
    private bool _closed;

    public State(string path)
    {
        _path = path;
        // SQLite gives its files the rights of the first one, so that one is made for its owner only.
        if (!OperatingSystem.IsWindows() && !File.Exists(path))
        {
            var rights = UnixFileMode.UserRead | UnixFileMode.UserWrite;
            new FileStream(path, new FileStreamOptions { Mode = FileMode.OpenOrCreate, Access = FileAccess.Write, UnixCreateMode = rights }).Dispose();
        }
        _writer = new Store(path, readOnly: false);
    }

    /// <summary>
    /// Runs one piece of work inside a transaction; the task ends when the change is safe on disk. What
    /// <paramref name="before"/> does stays done when the work throws.
    /// </summary>
    public Task<T> Change<T>(Action<Store> before, Func<Store, T> work)
    {
        var change = new Change<T>(before, work);
        _waiting.Enqueue(change);
        Schedule();
        return change.Task;
    }

    /// <summary>Runs work that changes nothing, on a view of the state that stands still meanwhile.</summary>
    public T Read<T>(Func<Store, T> work)
    {
        if (!_readers.TryTake(out var store)) store = new Store(_path, readOnly: true);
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
            if (Volatile.Read(ref _closed)) store.Dispose();
            else _readers.Add(store);
        }
    }

    /// <summary>Only for start-up, before the first request: runs work on the writer itself.</summary>
    public T SetUp<T>(Func<Store, T> work) => work(_writer);

    public void Execute()
    {
        lock (_writing)
        {
            while (!_closed && TakeBatch()) CommitBatch();
            if (_closed) FailWaiting();
        }
        Volatile.Write(ref _scheduled, 0);
        if (!_waiting.IsEmpty) Schedule();
    }

    public void Dispose()
    {
        lock (_writing)
        {
            _closed = true;
            FailWaiting();
            _writer.Dispose();
        }
        while (_readers.TryTake(out var store)) store.Dispose();
    }

    // There is no writing thread: whoever brings the first change starts a round, which ends when nothing waits any more.
    private void Schedule()
    {
        if (Interlocked.Exchange(ref _scheduled, 1) == 0) ThreadPool.UnsafeQueueUserWorkItem(this, preferLocal: false);
    }

    private bool TakeBatch()
    {
        _batch.Clear();
        while (_batch.Count < LargestBatch && _waiting.TryDequeue(out var change)) _batch.Add(change);
        return _batch.Count > 0;
    }

    private void CommitBatch()
    {
        try
        {
            _writer.Run("BEGIN IMMEDIATE");
            foreach (var change in _batch) Apply(change);
            _writer.Run("COMMIT");
        }
        catch (Exception exception)
        {
            RollBack();
            foreach (var change in _batch) change.Fail(exception);
            return;
        }
        foreach (var change in _batch) change.Finish();
    }

    private void FailWaiting()
    {
        while (_waiting.TryDequeue(out var change)) change.Fail(new ObjectDisposedException(nameof(State)));
    }

    private void Apply(IChange change)
    {
        if (!change.Begin(_writer)) return;
        _writer.Run("SAVEPOINT change");
        if (!change.Apply(_writer)) _writer.Run("ROLLBACK TO change");
        _writer.Run("RELEASE change");
    }

    private void RollBack()
    {
        try
        {
            _writer.Run("ROLLBACK");
        }
        catch (Microsoft.Data.Sqlite.SqliteException)
        {
            // A full disk or a read error may already have ended the transaction. Its changes report the first error.
        }
    }
}
