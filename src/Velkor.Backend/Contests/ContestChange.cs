using Velkor.Backend.Economy;
using Velkor.Backend.Storage;

namespace Velkor.Backend.Contests;

/// <summary>What was changed by hand in a contest. Usually nobody does.</summary>
/// <param name="Places">How many can take part; none when there is no limit.</param>
internal sealed record ContestChange(int? Places, bool IsCancelled)
{
    static readonly ContestChange none = new(null, false);

    public static ContestChange Of(Store store, Contest contest) => store.First(
        "SELECT coalesce(places, -1), cancelled_at IS NOT NULL FROM contests_changes WHERE contest = ?1",
        static row => new ContestChange(row.Number(0) is >= 0 and var places ? (int)places : null, row.Flag(1)), contest.Id) ?? none;

    public static int Limit(Store store, string contest, int? places) =>
        store.Run("INSERT INTO contests_changes (contest, places) VALUES (?1, ?2) ON CONFLICT DO UPDATE SET places = ?2", contest, places);

    /// <summary>Ends a contest without places and prizes, and gives everybody their fee back. Done twice, it changes nothing.</summary>
    public static int Cancel(Store store, Contest contest, DateTimeOffset now)
    {
        if (store.Run("INSERT INTO contests_changes (contest, cancelled_at) VALUES (?1, ?2) ON CONFLICT DO UPDATE SET cancelled_at = ?2 WHERE cancelled_at IS NULL", contest.Id, now) == 0) return 0;
        var entries = Entry.In(store, contest).Where(static entry => entry.Place is null).ToList();
        foreach (var entry in entries)
        {
            store.Run("UPDATE contests_entries SET place = 0 WHERE id = ?1", entry.Id);
            Wallet.Change(store, entry.Profile, Wallet.Coins, contest.Kind.Fee, $"contest {contest.Id} cancelled", now);
            ContestNews.Tell(store, entry.Profile, contest, ContestStatus.Cancelled);
            // nothing that they have pressed shows them their money
            store.Tell(entry.Profile, new { ChangedElsewhere = true });
        }
        return entries.Count;
    }
}
