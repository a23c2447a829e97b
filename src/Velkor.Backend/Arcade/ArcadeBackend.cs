using Velkor.Backend.Adverts;
using Velkor.Backend.Requests;
using Velkor.Backend.Storage;

namespace Velkor.Backend.Arcade;

/// <summary>The arcade: tickets come with time, and each play brings one of the prizes that lie there.</summary>
internal sealed class ArcadeBackend : IFeature
{
    public string Name => "arcade";

    public IReadOnlyList<string> Migrations { get; } =
    [
        """
        CREATE TABLE arcade_boards (
            profile_id TEXT NOT NULL REFERENCES accounts_profiles, number INTEGER NOT NULL, prizes TEXT NOT NULL, PRIMARY KEY (profile_id, number)) WITHOUT ROWID;
        CREATE TABLE arcade_plays (
            profile_id TEXT NOT NULL REFERENCES accounts_profiles, number INTEGER NOT NULL, place INTEGER NOT NULL, at INTEGER NOT NULL,
            PRIMARY KEY (profile_id, number, place)) WITHOUT ROWID;
        CREATE TABLE arcade_drips (profile_id TEXT PRIMARY KEY REFERENCES accounts_profiles, since INTEGER NOT NULL) WITHOUT ROWID;
        """,
    ];

    public void AddRoutes(RouteTable routes)
    {
        routes.Read("arcade://arcade_instances/find_available", static (call, store) => !PrizeBoard.IsKept(store, call.Profile, call.Now),
            static (call, store) => PrizeBoard.Keep(store, call.Profile, call.Now), Find);
        routes.Once("arcade://arcade_instances/play", static (call, store) => PrizeBoard.Play(store, call.Profile, call.Body.Text("instance_id"), call.Now));
        routes.Read("arcade://tbr/get_wallet", static (call, store) => TicketPurse.Of(store, call.Profile) is var purse && purse.At(call.Now) != purse,
            static (call, store) => TicketPurse.Fill(store, call.Profile, call.Now), static (call, store) => new
            {
                Tickets = TicketPurse.Of(store, call.Profile).ToRecord(),
                ArcadeConfig = new { Id = "wheel", call.App, MaxWalletSize = TicketPurse.Size, DripInterval = (int)TicketPurse.Interval.TotalSeconds, DripAmount = 1 },
            });
    }

    static object Find(Call call, Store store)
    {
        var board = PrizeBoard.Of(store, call.Profile, call.Now);
        var (cards, packs, looks) = board.Describe(store, call);
        var films = Placement.Find("ArcadeEnergy");
        // no member could have the name of the last one
        return new Dictionary<string, object>
        {
            ["arcade_instance"] = board.ToRecord(call.Profile), ["unopenable_collectibles_map"] = cards, ["packs_map"] = packs, ["customizations_map"] = looks,
            ["max_ads_per_day"] = films.MostADay, ["ads_watched_last_24_hours"] = films.CountOf(store, call.Profile, call.Now),
        };
    }
}
