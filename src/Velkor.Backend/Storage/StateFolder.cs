using Microsoft.Data.Sqlite;

namespace Velkor.Backend.Storage;

/// <summary>The folder that a backend keeps its state in. It has one owner, and its database was found whole.</summary>
internal sealed class StateFolder : IAsyncDisposable
{
    /// <summary>With less than this the next changes could no longer be written down.</summary>
    const long LeastRoom = 8 << 20;

    readonly FolderLock owned;
    readonly Copies copies;

    StateFolder(FolderLock owned, State state, Copies copies, bool isNew)
    {
        this.owned = owned;
        this.copies = copies;
        State = state;
        CopiesBeforeUpdate = isNew ? null : copies;
        state.Committed = copies.Follow;
    }

    public State State { get; }

    /// <summary>Nothing when the state has just been made, and there is nothing to copy yet.</summary>
    public Copies? CopiesBeforeUpdate { get; }

    public static StateFolder Open(BackendOptions options)
    {
        var owned = FolderLock.TryTake(options.DataFolder) ?? throw new StateException(StateFault.InUse, $"Another server runs with {options.DataFolder}.");
        State? state = null;
        try
        {
            if (new DriveInfo(Path.GetFullPath(options.DataFolder)).AvailableFreeSpace < LeastRoom)
                throw new StateException(StateFault.DiskIsFull, $"There is no room left for {options.DataFolder}.");
            var path = PathIn(options);
            var copies = new Copies(path, options.Clock, options.Log);
            var hasChanges = File.Exists(path + "-wal");
            var isNew = !hasChanges && new FileInfo(path) is not { Exists: true, Length: > 0 };
            if (isNew && copies.Newest is not null) throw new StateException(StateFault.Damaged, "The database is gone.");
            state = new State(path);
            // Changes of their own are left by a process that was killed, or a power cut: the time when databases break.
            if (hasChanges || copies.IsSuspect) state.Check();
            return new StateFolder(owned, state, copies, isNew);
        }
        catch
        {
            state?.Dispose();
            owned.Dispose();
            throw;
        }
    }

    const int Full = 13;

    public static bool IsFull(Exception exception) => exception is SqliteException { SqliteErrorCode: Full };

    /// <summary>What an error at the start means for the person, or nothing when it is a fault of the program.</summary>
    public static StateException? Explain(Exception exception, BackendOptions options)
    {
        const int Permission = 3, ReadOnly = 8, InputOutput = 10, Corrupt = 11, CannotOpen = 14, NoDatabase = 26;
        StateFault? fault = exception switch
        {
            StateException state => state.Fault,
            SqliteException { SqliteErrorCode: Corrupt or NoDatabase } => StateFault.Damaged,
            _ when IsFull(exception) => StateFault.DiskIsFull,
            SqliteException { SqliteErrorCode: Permission or ReadOnly or InputOutput or CannotOpen } => StateFault.NotWritable,
            _ => null,
        };
        if (fault is not { } known) return null;
        var copy = known == StateFault.Damaged ? new Copies(PathIn(options), options.Clock, options.Log).Offer() : null;
        return new StateException(known, exception.Message, exception) { Copy = copy };
    }

    public async ValueTask DisposeAsync()
    {
        State.Dispose();
        await copies.Finish();
        owned.Dispose();
    }

    static string PathIn(BackendOptions options) => Path.Combine(options.DataFolder, "state.db");
}
