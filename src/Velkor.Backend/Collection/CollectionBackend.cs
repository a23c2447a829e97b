using Velkor.Backend.Requests;

namespace Velkor.Backend.Collection;

/// <summary>The cards that people own, how they mark them, and the binder that shows them.</summary>
internal sealed class CollectionBackend : IFeature
{
    public string Name => "collection";

    public IReadOnlyList<string> Migrations { get; } =
    [
        """
        CREATE TABLE collection_cards (
            profile_id TEXT NOT NULL REFERENCES accounts_profiles, card_id TEXT NOT NULL, count INTEGER NOT NULL CHECK (count >= 0),
            latest_entry INTEGER NOT NULL, PRIMARY KEY (profile_id, card_id)) WITHOUT ROWID;
        CREATE INDEX collection_cards_latest ON collection_cards (profile_id, latest_entry);
        CREATE TABLE collection_prints (card_id TEXT PRIMARY KEY, printed INTEGER NOT NULL, burned INTEGER NOT NULL) WITHOUT ROWID;
        CREATE TABLE collection_marks (
            profile_id TEXT NOT NULL REFERENCES accounts_profiles, mark TEXT NOT NULL, card_id TEXT NOT NULL,
            PRIMARY KEY (profile_id, mark, card_id)) WITHOUT ROWID;
        """,
    ];

    public void AddRoutes(RouteTable routes)
    {
        BinderRoutes.AddTo(routes);
        SetRoutes.AddTo(routes);
        ScoreRoutes.AddTo(routes);
    }
}
