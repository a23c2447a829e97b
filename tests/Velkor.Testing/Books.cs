using System.Security.Cryptography;
using System.Text;
using Microsoft.Data.Sqlite;

namespace Velkor.Testing;

/// <summary>
/// Looks whether everything that people have came from somewhere. It reads the stored state by itself, with nothing of the server in it.
/// </summary>
public static class Books
{
    const string Differences =
        """
        WITH entries AS (SELECT profile_id, what, SUM(amount) AS amount FROM economy_entries GROUP BY profile_id, what),
        held AS (
            SELECT id AS profile_id, 'coins' AS what, coins AS amount FROM accounts_profiles
            UNION ALL SELECT id, 'gems', gems FROM accounts_profiles
            UNION ALL SELECT id, 'xp', xp FROM accounts_profiles
            UNION ALL SELECT id, 'tickets', tickets FROM accounts_profiles
            UNION ALL SELECT profile_id, card_id, count FROM collection_cards)
        SELECT coalesce(held.profile_id, entries.profile_id), coalesce(held.what, entries.what), coalesce(held.amount, 0), coalesce(entries.amount, 0)
        FROM held FULL JOIN entries ON entries.profile_id = held.profile_id AND entries.what = held.what
        WHERE coalesce(held.amount, 0) <> coalesce(entries.amount, 0) AND coalesce(held.profile_id, entries.profile_id) NOT LIKE 'c0113c70-%'
        UNION ALL
        SELECT id, 'cards in all', card_count, (SELECT coalesce(SUM(count), 0) FROM collection_cards WHERE profile_id = id) AS counted FROM accounts_profiles
        WHERE card_count <> counted AND id NOT LIKE 'c0113c70-%'
        """;

    /// <summary>What each agreed trade must have moved, beside what it has; and what moved without one.</summary>
    const string Trades =
        """
        WITH sides AS (
            SELECT trades.id, from_id AS giver, to_id AS taker, cards.key AS card, cards.value AS count FROM trading_trades AS trades, json_each(gives) AS cards WHERE state = 'accepted'
            UNION ALL SELECT trades.id, to_id, from_id, cards.key, cards.value FROM trading_trades AS trades, json_each(asks) AS cards WHERE state = 'accepted'),
        moved AS (SELECT 'trade ' || id AS reason, giver AS profile_id, card, -count AS amount FROM sides UNION ALL SELECT 'trade ' || id, taker, card, count FROM sides),
        entries AS (SELECT reason, profile_id, what AS card, SUM(amount) AS amount FROM economy_entries WHERE reason LIKE 'trade %' GROUP BY reason, profile_id, what)
        SELECT coalesce(moved.profile_id, entries.profile_id), coalesce(moved.card, entries.card) || ' by ' || coalesce(moved.reason, entries.reason), coalesce(entries.amount, 0), coalesce(moved.amount, 0)
        FROM moved FULL JOIN entries ON entries.reason = moved.reason AND entries.profile_id = moved.profile_id AND entries.card = moved.card
        WHERE coalesce(moved.amount, 0) <> coalesce(entries.amount, 0) AND coalesce(moved.profile_id, entries.profile_id) NOT LIKE 'c0113c70-%'
        """;

    /// <summary>A line for each amount that the entries don't explain.</summary>
    public static IReadOnlyList<string> FindDifferences(string dataFolder) =>
        [.. Read(dataFolder, Differences).Concat(Read(dataFolder, Trades)).Select(static row => $"{row.GetString(0)} has {row.GetInt64(2)} {row.GetString(1)}, the books say {row.GetInt64(3)}")];

    /// <summary>A number that is the same for the same entries.</summary>
    public static string Fingerprint(string dataFolder)
    {
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        foreach (var row in Read(dataFolder, "SELECT profile_id, what, amount, reason, at FROM economy_entries ORDER BY id"))
            hash.AppendData(Encoding.UTF8.GetBytes($"{row[0]} {row[1]} {row[2]} {row[3]} {row[4]}\n"));
        return Convert.ToHexStringLower(hash.GetHashAndReset())[..12];
    }

    static IEnumerable<SqliteDataReader> Read(string dataFolder, string sql)
    {
        using var connection = new SqliteConnection($"Data Source={Path.Combine(dataFolder, "state.db")};Mode=ReadOnly;Pooling=False");
        connection.Open();
        using var command = connection.CreateCommand();
        command.CommandText = sql;
        using var reader = command.ExecuteReader();
        while (reader.Read()) yield return reader;
    }
}
