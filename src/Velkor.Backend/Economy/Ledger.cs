using Velkor.Backend.Storage;

namespace Velkor.Backend.Economy;

/// <summary>
/// Where everything came from and went. Each change of what a person has is an entry, and somebody's entries add up to what they have.
/// </summary>
internal static class Ledger
{
    /// <param name="what">A currency's name, or a card's id.</param>
    /// <param name="reason">What it was given or taken for, named so that it can be found.</param>
    /// <returns>The entry's number; later entries have higher ones.</returns>
    public static long Add(Store store, string profile, string what, int amount, string reason, DateTimeOffset now) => store.First(
        "INSERT INTO economy_entries (profile_id, what, amount, reason, at) VALUES (?1, ?2, ?3, ?4, ?5) RETURNING id",
        static row => row.Number(0), profile, what, amount, reason, now);
}
