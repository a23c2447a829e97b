using Velkor.Backend.Storage;

namespace Velkor.Backend.Accounts;

/// <summary>Who follows and who ignores whom. Ignoring somebody ends following them.</summary>
internal static class Relations
{
    public const string Following = "following";
    public const string Followers = "followers";
    public const string Ignored = "ignored";
    public const string Muted = "muted";

    /// <summary>Setting what is already so changes nothing.</summary>
    public static void Set(Store store, string profile, string kind, string target, bool on, DateTimeOffset now)
    {
        if (!on)
        {
            store.Run("DELETE FROM accounts_relations WHERE profile_id = ?1 AND kind = ?2 AND target_id = ?3", profile, kind, target);
            return;
        }
        store.Run("INSERT OR IGNORE INTO accounts_relations VALUES (?1, ?2, ?3, ?4)", profile, kind, target, now);
        Set(store, profile, kind == Following ? Ignored : Following, target, on: false, now);
    }

    public static bool Exists(Store store, string profile, string kind, string target) =>
        store.Any("SELECT 1 FROM accounts_relations WHERE profile_id = ?1 AND kind = ?2 AND target_id = ?3", profile, kind, target);

    /// <summary>Those whom somebody ignores, or who ignore them.</summary>
    public static HashSet<string> Apart(Store store, string profile) =>
    [
        .. store.All(
            """
            SELECT target_id FROM accounts_relations WHERE profile_id = ?1 AND kind = 'ignored'
            UNION SELECT profile_id FROM accounts_relations WHERE target_id = ?1 AND kind = 'ignored'
            """, static row => row.Text(0), profile),
    ];

    public static long CountFollowing(Store store, string profile) =>
        store.First("SELECT COUNT(*) FROM accounts_relations WHERE profile_id = ?1 AND kind = 'following'", static row => row.Number(0), profile);

    public static long CountFollowers(Store store, string profile) =>
        store.First("SELECT COUNT(*) FROM accounts_relations WHERE target_id = ?1 AND kind = 'following'", static row => row.Number(0), profile);
}
