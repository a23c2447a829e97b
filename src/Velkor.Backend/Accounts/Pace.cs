using Velkor.Backend.Economy;
using Velkor.Backend.Requests;
using Velkor.Backend.Storage;

namespace Velkor.Backend.Accounts;

/// <summary>How fast people write to others, and how much. Collectors have a measure of their own.</summary>
internal static class Pace
{
    public const string Script =
        """
        CREATE TABLE accounts_written (
            profile_id TEXT NOT NULL REFERENCES accounts_profiles, place TEXT NOT NULL,
            day INTEGER NOT NULL, count INTEGER NOT NULL,                     -- how much it was on the last day
            at INTEGER NOT NULL,
            PRIMARY KEY (profile_id, place)) WITHOUT ROWID;
        """;

    /// <summary>More than anybody means to say in a day.</summary>
    public const int MostADay = 200;

    /// <summary>Clocks differ a little.</summary>
    static readonly TimeSpan tolerance = TimeSpan.FromSeconds(2);

    /// <summary>Counts what somebody writes, and refuses it when it comes too soon or is too much. One statement decides between two texts that come at once.</summary>
    /// <param name="place">Where they write, such as "trades". Each has its own pause and its own number.</param>
    /// <param name="pause">Between two texts; none where people answer each other.</param>
    public static void Keep(Store store, string author, string place, TimeSpan pause, DateTimeOffset now)
    {
        var day = GameTime.DayOf(now);
        // a clock that was ahead silences nobody
        if (store.Run(
            """
            INSERT INTO accounts_written VALUES (?1, ?2, ?3, 1, ?4)
            ON CONFLICT DO UPDATE SET count = iif(day = ?3, count + 1, 1), day = ?3, at = ?4 WHERE (at <= ?5 OR at > ?6) AND (day <> ?3 OR count < ?7)
            """, author, place, day, now, now - pause + tolerance, now + tolerance, MostADay) > 0) return;
        throw store.Any("SELECT 1 FROM accounts_written WHERE profile_id = ?1 AND place = ?2 AND day = ?3 AND count >= ?4", author, place, day, MostADay)
            ? new Refusal(ErrorCode.WrittenEnough, "This is enough for a day")
            : new Refusal(ErrorCode.CommentTooSoon, "People wait a little between two comments");
    }
}
