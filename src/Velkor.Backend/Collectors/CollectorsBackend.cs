using Velkor.Backend.Core;
using Velkor.Backend.Economy;
using Velkor.Backend.Requests;

namespace Velkor.Backend.Collectors;

/// <summary>Simulated people, who collect as everybody does.</summary>
internal sealed class CollectorsBackend : IFeature
{
    const string Day = "collectors.day";

    public string Name => "collectors";

    public IReadOnlyList<string> Migrations { get; } =
    [
        """
        CREATE TABLE collectors_shelves (
            profile_id TEXT PRIMARY KEY REFERENCES accounts_profiles,
            day INTEGER NOT NULL,               -- the last one that it has been lived through
            cards BLOB NOT NULL) WITHOUT ROWID; -- a byte for each card of the world
        INSERT INTO core_agenda (due_at, kind, subject) SELECT DISTINCT 0, 'collectors.day', app FROM accounts_profiles WHERE id NOT LIKE 'c0113c70-%';
        """,
        """
        CREATE TABLE collectors_moves (
            profile_id TEXT NOT NULL REFERENCES accounts_profiles, card_id TEXT NOT NULL, change INTEGER NOT NULL, -- what others gave them and got from them
            PRIMARY KEY (profile_id, card_id)) WITHOUT ROWID
        """,
        // whoever has updated need not wait until midnight for whom the collectors know
        "UPDATE core_agenda SET due_at = 0 WHERE kind = 'collectors.day'",
    ];

    public void AddRoutes(RouteTable routes)
    {
    }

    // What the collectors did before is worked out a little later, so that the first start doesn't wait for it.
    public void AddDueWork(Agenda agenda) => agenda.Register(
        Day,
        static (store, due) =>
        {
            GameTime.Open(store, due.Subject, due.Now);
            Habits.CatchUp(store, due.Subject, due.Now);
            Friendships.Begin(store, due.Subject, due.Now);
        },
        static now => new DateTimeOffset(now.UtcDateTime.Date, TimeSpan.Zero).AddDays(1),
        begins: TimeSpan.FromSeconds(10));
}
