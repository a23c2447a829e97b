using System.Collections.Concurrent;

namespace Velkor.Backend.Accounts;

/// <summary>Slows down whoever guesses passwords: after ten wrong ones an account takes none for a while.</summary>
internal sealed class FailedSignIns
{
    private const int Allowed = 10;
    private const int LargestCount = 10_000;
    private static readonly TimeSpan Pause = TimeSpan.FromMinutes(5);

    private readonly ConcurrentDictionary<string, (int Count, DateTimeOffset Last)> _accounts = new();

    public bool AreTooMany(string account, DateTimeOffset now) =>
        _accounts.TryGetValue(account, out var failures) && failures.Count >= Allowed && IsRecent(failures.Last, now);

    public void Add(string account, DateTimeOffset now)
    {
        // Names that don't exist count too, so the list is kept from growing without end.
        if (_accounts.Count >= LargestCount) _accounts.Clear();
        _accounts.AddOrUpdate(account, (1, now), (_, old) => (IsRecent(old.Last, now) ? old.Count + 1 : 1, now));
    }

    private static bool IsRecent(DateTimeOffset last, DateTimeOffset now) => (now - last).Duration() < Pause;
}
