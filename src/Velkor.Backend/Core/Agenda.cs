using Velkor.Backend.Requests;
using Velkor.Backend.Storage;

namespace Velkor.Backend.Core;

/// <param name="At">When it should have happened, however late it runs.</param>
/// <param name="Now">The present, to which the world is being brought up.</param>
internal readonly record struct Due(DateTimeOffset At, DateTimeOffset Now, string Subject);

internal delegate void DueWork(Store store, Due due);

/// <summary>
/// What is to happen at a later time. Each request first brings the world up to the present, in order of due time, inside its own
/// transaction. So a world that stood still for a week and one that ran are the same. Only while somebody listens does <see cref="Alarm"/> do it on time.
/// <para>
/// Clocks can be years off for a day. Each entry keeps when it was added: once the clock is right again, it is as far away as it was then.
/// </para>
/// </summary>
/// <param name="builtAt">A clock that stands before this is wrong. Nothing is done until it is set.</param>
internal sealed class Agenda(Action<string> log, DateTimeOffset builtAt = default)
{
    static readonly TimeSpan Retry = TimeSpan.FromHours(1);

    /// <summary>Requests overtake each other, and clocks are corrected by a little all the time.</summary>
    const long Slack = 3_600_000;

    /// <summary>Stands for the present while the clock is known to be wrong. It is later than any right one.</summary>
    static readonly long Unknown = new DateTimeOffset(9000, 1, 1, 0, 0, 0, TimeSpan.Zero).ToUnixTimeMilliseconds();

    readonly Dictionary<string, (DueWork Work, Func<DateTimeOffset, DateTimeOffset>? Next)> kinds = [];
    readonly List<(string Kind, TimeSpan Delay)> ofEditions = [];
    readonly HashSet<string> foreign = [];
    DateTimeOffset present;
    bool isAwake;
    long next, lastAdded = long.MaxValue;

    /// <param name="next">
    /// For what comes again and again: when it comes next, once it was done at some time. Without it the work ends with a refusal.
    /// </param>
    /// <param name="begins">
    /// For what goes on by itself in each edition, whose name is then the subject: how long after the first person came there it begins.
    /// </param>
    public void Register(string kind, DueWork work, Func<DateTimeOffset, DateTimeOffset>? next = null, TimeSpan? begins = null)
    {
        kinds.Add(kind, (work, next));
        if (begins is { } delay) ofEditions.Add((kind, delay));
    }

    /// <summary>Somebody has come to an edition: what goes on there by itself begins, unless it has.</summary>
    public void Wake(Store store, string app, DateTimeOffset now)
    {
        foreach (var (kind, delay) in ofEditions)
            if (!store.Any("SELECT 1 FROM core_agenda WHERE kind = ?1 AND subject = ?2", kind, app)) Add(store, kind, now + delay, app);
    }

    public void Add(Store store, string kind, DateTimeOffset dueAt, string subject = "")
    {
        if (!kinds.ContainsKey(kind)) throw new ArgumentException($"Nobody does the work {kind}", nameof(kind));
        Keep(store, kind, dueAt, subject);
    }

    /// <summary>When the next entry is due, as far as that is known.</summary>
    public DateTimeOffset Next => DateTimeOffset.FromUnixTimeMilliseconds(Math.Min(Volatile.Read(ref next), Unknown));

    /// <summary>Cheap enough for every request.</summary>
    public bool IsDue(DateTimeOffset now) =>
        now >= builtAt && (now.ToUnixTimeMilliseconds() >= Volatile.Read(ref next) || WasAheadOf(now));

    /// <summary>Forgets what is known about the entries, after changes that may have been undone.</summary>
    public void LookAgain()
    {
        isAwake = false;
        Volatile.Write(ref next, 0);
        Volatile.Write(ref lastAdded, long.MaxValue);
    }

    /// <summary>Does all that is due, including what due work itself adds.</summary>
    public void CatchUp(Store store, DateTimeOffset now)
    {
        present = now;
        if (!IsDue(now)) return;
        if (WasAheadOf(now)) MoveBack(store, now.ToUnixTimeMilliseconds());
        if (!isAwake) WakeAll(store, now);
        while (store.First(
            "SELECT id, due_at, kind, subject FROM core_agenda ORDER BY due_at, id LIMIT 1",
            static row => new Entry(row.Number(0), row.Time(1), row.Text(2), row.Text(3))) is { } entry)
        {
            Volatile.Write(ref next, entry.DueAt.ToUnixTimeMilliseconds());
            if (entry.DueAt > now) return;
            store.Run("DELETE FROM core_agenda WHERE id = ?1", entry.Id);
            if (kinds.ContainsKey(entry.Kind)) Do(store, entry, now);
            else Leave(store, entry, now);
        }
        Volatile.Write(ref next, long.MaxValue);
    }

    // Where something goes on by itself, an update may have brought more of it.
    void WakeAll(Store store, DateTimeOffset now)
    {
        isAwake = true;
        var editions = ofEditions.SelectMany(begun => store.All("SELECT subject FROM core_agenda WHERE kind = ?1", static row => row.Text(0), begun.Kind)).ToHashSet();
        foreach (var app in editions) Wake(store, app, now);
    }

    bool WasAheadOf(DateTimeOffset now) => now.ToUnixTimeMilliseconds() + Slack < Volatile.Read(ref lastAdded);

    void MoveBack(Store store, long now)
    {
        store.Run("UPDATE core_agenda SET due_at = due_at - added_at + ?1, added_at = ?1 WHERE added_at > ?1 + ?2", now, Slack);
        Volatile.Write(ref lastAdded, store.First("SELECT coalesce(max(added_at), 0) FROM core_agenda", static row => row.Number(0)));
        Volatile.Write(ref next, 0);
    }

    void Keep(Store store, string kind, DateTimeOffset dueAt, string subject)
    {
        var added = present < builtAt ? Unknown : present.ToUnixTimeMilliseconds();
        var due = dueAt.ToUnixTimeMilliseconds() - present.ToUnixTimeMilliseconds() + added;
        store.Run("INSERT INTO core_agenda (due_at, kind, subject, added_at) VALUES (?1, ?2, ?3, ?4)", due, kind, subject, added);
        if (due < Volatile.Read(ref next)) Volatile.Write(ref next, due);
        if (added > Volatile.Read(ref lastAdded)) Volatile.Write(ref lastAdded, added);
    }

    // A newer version has added it, and will want it back.
    void Leave(Store store, Entry entry, DateTimeOffset now)
    {
        if (foreign.Add(entry.Kind)) log($"Nobody here does the work {entry.Kind}; it is left for a version that knows it");
        Keep(store, entry.Kind, now + Retry, entry.Subject);
    }

    // Work that fails must neither hold up the world nor be lost, for somebody may wait for what it brings: it is undone and tried again later.
    void Do(Store store, Entry entry, DateTimeOffset now)
    {
        var (work, next) = kinds[entry.Kind];
        store.BeginStep();
        try
        {
            work(store, new Due(entry.DueAt, now, entry.Subject));
            if (next is not null) Keep(store, entry.Kind, next(now), entry.Subject);
        }
        catch (Refusal)
        {
            // The rules say no by now: somebody has no room left, or the thing is gone. That is no fault.
            store.UndoStep();
            if (next is not null) Keep(store, entry.Kind, next(now), entry.Subject);
        }
        catch (Exception exception)
        {
            store.UndoStep();
            log($"Due work {entry.Kind} of {entry.DueAt:O} failed and is tried again in {Retry.TotalHours} h: {exception}");
            Add(store, entry.Kind, now + Retry, entry.Subject);
        }
        store.EndStep();
    }

    sealed record Entry(long Id, DateTimeOffset DueAt, string Kind, string Subject);
}
