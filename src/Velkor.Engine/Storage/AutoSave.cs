namespace Velkor.Engine;

/// <summary>Writes a store to its file, off the scene thread: soon after a change, when somebody asks for it, and when the run ends.</summary>
sealed class AutoSave : IDisposable
{
    /// <summary>Changes come in groups; one write serves them all.</summary>
    static readonly TimeSpan Delay = TimeSpan.FromSeconds(0.5);

    readonly AppRun run;
    readonly KeptFile file;
    readonly Func<byte[]> pack;
    readonly Lock writing = new();
    readonly ITimer timer;
    int changes, written, isScheduled;

    /// <param name="pack">Gives the store's content; called on any thread.</param>
    public AutoSave(AppRun run, KeptFile file, Func<byte[]> pack)
    {
        this.run = run;
        this.file = file;
        this.pack = pack;
        timer = run.Clock.CreateTimer(static self => _ = ((AutoSave)self!).Save(), this, Timeout.InfiniteTimeSpan, Timeout.InfiniteTimeSpan);
    }

    /// <summary>Says that the store has changed.</summary>
    public void Mark()
    {
        Interlocked.Increment(ref changes);
        if (Interlocked.Exchange(ref isScheduled, 1) == 0) timer.Change(Delay, Timeout.InfiniteTimeSpan);
    }

    /// <summary>Ends when all changes made until now lie on the disk; with false when they could not be written.</summary>
    public Task<bool> Save() => run.Outside.Run(Write);

    bool Write()
    {
        lock (writing)
        {
            Volatile.Write(ref isScheduled, 0);
            var now = Volatile.Read(ref changes);
            if (now == written) return true;
            try
            {
                file.Write(pack());
                written = now;
                return true;
            }
            catch (Exception exception)
            {
                run.Log.Exception(exception, "Saving failed; the next change tries again.");
                return false;
            }
        }
    }

    public void Dispose()
    {
        timer.Dispose();
        Write();
    }
}
