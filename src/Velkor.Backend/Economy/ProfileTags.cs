using Velkor.Backend.Storage;

namespace Velkor.Backend.Economy;

/// <summary>Words that stand in a profile and decide what its owner is offered.</summary>
internal static class ProfileTags
{
    public static string[] Read(string stored) => stored.Split(' ', StringSplitOptions.RemoveEmptyEntries);

    public static void Change(Store store, string profile, IReadOnlyList<string> added, IReadOnlyList<string> removed)
    {
        if (added.Count + removed.Count == 0) return;
        var tags = Read(store.First("SELECT tags FROM accounts_profiles WHERE id = ?1", static row => row.Text(0), profile)!);
        store.Run("UPDATE accounts_profiles SET tags = ?2 WHERE id = ?1", profile, string.Join(' ', tags.Union(added).Except(removed)));
    }
}
