using Velkor.Backend.Storage;

namespace Velkor.Backend.Core;

/// <summary>Keys that belong to the stored state and go with it, so that tokens of deleted state are worth nothing.</summary>
internal static class Secrets
{
    const int Length = 32;

    public static byte[] Read(Store store, string name, RandomSource random)
    {
        store.Run("INSERT OR IGNORE INTO core_secrets VALUES (?1, ?2)", name, random.Bytes(Length));
        return store.First("SELECT value FROM core_secrets WHERE name = ?1", static row => row.Bytes(0), name)!;
    }
}
