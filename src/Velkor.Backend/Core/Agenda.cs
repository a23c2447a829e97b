using Velkor.Backend.Requests;
using Velkor.Backend.Storage;

namespace Velkor.Backend.Core;

/// <param name="At">When it should have happened, however late it runs.</param>
/// <param name="Now">The present, to which the world is being brought up.</param>
internal readonly record struct Due(DateTimeOffset At, DateTimeOffset Now, string Subject);

internal delegate void DueWork(Store store, Due due);

/// <summary>
/// What is to happen at a later time. There is no timer: each request first brings the world up to the present, in order of
/// due time, inside its own transaction. So a world that stood still for a week and one that ran are the same.
/// </summary>
internal sealed class Agenda(Action<string> log)
{
    static readonly TimeSpan Retry = TimeSpan.FromHours(1);

    readonly Dictionary<string, DueWork> kinds = [];
    long next;

    public void Register(string kind, DueWork work) => kinds.Add(kind, work);

    public void Add(Store store, string kind, DateTimeOffset dueAt, string subject = "")
    {
        if (!kinds.ContainsKey(kind)) throw new ArgumentException($"Nobody does the work {kind}", nameof(kind));
        var due = dueAt.ToUnixTimeMilliseconds();
        store.Run("INSERT INTO core_agenda (due_at, kind, subject) VALUES (?1, ?2, ?3)", due, kind, subject);
        if (due < Volatile.Read(ref next)) Volatile.Write(ref next, due);
    }

    /// <summary>Cheap enough for every request.</summary>
    public bool IsDue(DateTimeOffset now) => now.ToUnixTimeMilliseconds() >= Volatile.Read(ref next);

    /// <summary>Forgets what is known about the next due time, after changes that may have been undone.</summary>
    public void LookAgain() => Volatile.Write(ref next, 0);

    /// <summary>Does all that is due, including what due work itself adds.</summary>
    public void CatchUp(Store store, DateTimeOffset now)
    {
        if (!IsDue(now)) return;
        while (store.First(
            "SELECT id, due_at, kind, subject FROM core_agenda ORDER BY due_at, id LIMIT 1",
            static row => new Entry(row.Number(0), row.Time(1), row.Text(2), row.Text(3))) is { } entry)
        {
            Volatile.Write(ref next, entry.DueAt.ToUnixTimeMilliseconds());
            if (entry.DueAt > now) return;
            store.Run("DELETE FROM core_agenda WHERE id = ?1", entry.Id);
            Do(store, entry, now);
        }
        Volatile.Write(ref next, long.MaxValue);
    }

    // Work that fails must neither hold up the world nor be lost, for somebody may wait for what it brings: it is undone and tried again later.
    void Do(Store store, Entry entry, DateTimeOffset now)
    {
        store.BeginStep();
        try
        {
            kinds[entry.Kind](store, new Due(entry.DueAt, now, entry.Subject));
        }
        catch (Refusal)
        {
            // The rules say no by now: somebody has no room left, or the thing is gone. That ends the work.
            store.UndoStep();
        }
        catch (Exception exception)
        {
            log($"Due work {entry.Kind} of {entry.DueAt:O} failed and is tried again in {Retry.TotalHours} h: {exception}");
            store.UndoStep();
            Add(store, entry.Kind, now + Retry, entry.Subject);
        }
        store.EndStep();
    }

    sealed record Entry(long Id, DateTimeOffset DueAt, string Kind, string Subject);
}
