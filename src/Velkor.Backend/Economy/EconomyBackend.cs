using Velkor.Backend.Requests;

namespace Velkor.Backend.Economy;

/// <summary>What people have beside their cards, where it came from, and what they did for it.</summary>
internal sealed class EconomyBackend : IFeature
{
    public string Name => "economy";

    public IReadOnlyList<string> Migrations { get; } =
    [
        """
        CREATE TABLE economy_worlds (app TEXT PRIMARY KEY, first_day INTEGER NOT NULL) WITHOUT ROWID;
        CREATE TABLE economy_entries (
            id INTEGER PRIMARY KEY, profile_id TEXT NOT NULL REFERENCES accounts_profiles, what TEXT NOT NULL, amount INTEGER NOT NULL,
            reason TEXT NOT NULL, at INTEGER NOT NULL);
        CREATE TABLE economy_deeds (
            profile_id TEXT NOT NULL REFERENCES accounts_profiles, kind TEXT NOT NULL, count INTEGER NOT NULL, PRIMARY KEY (profile_id, kind)) WITHOUT ROWID;
        CREATE TABLE economy_unlocks (
            profile_id TEXT NOT NULL REFERENCES accounts_profiles, kind TEXT NOT NULL, id TEXT NOT NULL, PRIMARY KEY (profile_id, kind, id)) WITHOUT ROWID;
        INSERT INTO economy_entries (profile_id, what, amount, reason, at)
            SELECT id, 'coins', coins, 'before the books', created_at FROM accounts_profiles WHERE id NOT LIKE 'c0113c70-%'
            UNION ALL SELECT id, 'gems', gems, 'before the books', created_at FROM accounts_profiles WHERE id NOT LIKE 'c0113c70-%';
        """,
        """
        UPDATE economy_deeds SET kind = CASE kind
            WHEN 'collectible' THEN 'GotCard' WHEN 'pack_open' THEN 'OpenedPack' WHEN 'pack_purchase' THEN 'BoughtPack' WHEN 'product' THEN 'BoughtOffer' ELSE kind END;
        """,
        "CREATE INDEX economy_entries_experience ON economy_entries (profile_id, at) WHERE what = 'xp'",
    ];

    public void AddRoutes(RouteTable routes)
    {
    }
}
