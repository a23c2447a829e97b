using Velkor.Backend.Storage;

namespace Velkor.Backend.Economy;

/// <summary>Notes what people do. Every feature hears of it in the same transaction, in <see cref="IFeature.Hear"/>.</summary>
internal static class Track
{
    public static void Note(Store store, Deed deed)
    {
        if (deed.Count == 0) return;
        store.Run(
            "INSERT INTO economy_deeds VALUES (?1, ?2, ?3) ON CONFLICT DO UPDATE SET count = count + ?3",
            deed.Profile, deed.Kind.ToString(), deed.Count);
        store.Heard?.Invoke(store, deed);
    }

    /// <summary>How often somebody has done something, ever. Whatever counts from a certain time on remembers what it was then.</summary>
    public static int CountOf(Store store, string profile, DeedKind kind) =>
        (int)store.First("SELECT count FROM economy_deeds WHERE profile_id = ?1 AND kind = ?2", static row => row.Number(0), profile, kind.ToString());
}
