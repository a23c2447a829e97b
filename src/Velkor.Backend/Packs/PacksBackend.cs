using Velkor.Backend.Requests;

namespace Velkor.Backend.Packs;

/// <summary>Packs that people own, sealed and opened.</summary>
internal sealed class PacksBackend : IFeature
{
    public string Name => "packs";

    public IReadOnlyList<string> Migrations { get; } =
    [
        """
        CREATE TABLE packs_instances (
            id INTEGER PRIMARY KEY AUTOINCREMENT, pack_id TEXT NOT NULL, owner_id TEXT NOT NULL REFERENCES accounts_profiles,
            granted_at INTEGER NOT NULL, reason TEXT NOT NULL, opened_at INTEGER,
            cards TEXT); -- what was in it, with blanks between
        CREATE INDEX packs_instances_sealed ON packs_instances (owner_id) WHERE opened_at IS NULL;
        """,
        "CREATE TABLE packs_days (profile_id TEXT NOT NULL REFERENCES accounts_profiles, day INTEGER NOT NULL, PRIMARY KEY (profile_id, day)) WITHOUT ROWID",
    ];

    public void AddRoutes(RouteTable routes) => PackRoutes.AddTo(routes);
}
