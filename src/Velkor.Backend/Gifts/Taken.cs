using Velkor.Backend.Storage;

namespace Velkor.Backend.Gifts;

/// <summary>What time gives to each person once. Only a number tells whether they have it, so no clock that was wrong for a day costs anybody anything.</summary>
internal static class Taken
{
    /// <summary>Notes that somebody takes it. False when they have it already, also when they ask from two windows at once.</summary>
    public static bool Add(Store store, string profile, string what, long number, DateTimeOffset now) =>
        store.Run("INSERT OR IGNORE INTO gifts_taken VALUES (?1, ?2, ?3, ?4)", profile, what, number, now) > 0;

    public static bool Has(Store store, string profile, string what, long number) =>
        store.Any("SELECT 1 FROM gifts_taken WHERE profile_id = ?1 AND what = ?2 AND number = ?3", profile, what, number);
}
