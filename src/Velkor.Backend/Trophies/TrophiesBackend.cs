using Velkor.Backend.Economy;
using Velkor.Backend.Queries;
using Velkor.Backend.Requests;
using Velkor.Backend.Storage;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Trophies;

/// <summary>The trophies there are, and who has which.</summary>
internal sealed class TrophiesBackend : IFeature
{
    public string Name => "trophies";

    public IReadOnlyList<string> Migrations { get; } =
    [
        """
        CREATE TABLE trophies_instances (
            id INTEGER PRIMARY KEY, profile_id TEXT NOT NULL REFERENCES accounts_profiles, trophy_id TEXT NOT NULL, created_at INTEGER NOT NULL,
            UNIQUE (profile_id, trophy_id));
        """,
    ];

    public void AddRoutes(RouteTable routes)
    {
        routes.Read("dispensary://trophy_instances/find", static (call, store) =>
            new { TrophyInstances = Query.Run(call.Body, Owned(call, store), TrophyInstance.Fields).Items.Select(instance => instance.ToRecord(call.Language)) });
        routes.Read("dispensary://trophy_instances/owned_count", static (call, store) =>
            new { Count = Query.Run(call.Body, Owned(call, store), TrophyInstance.Fields).Total });
        routes.Read("dispensary://trophy_definitions/find", FindDefinitions);
    }

    public void Hear(Store store, Deed deed)
    {
        if (deed.Kind is DeedKind.GotCard or DeedKind.TradedCard) CardTrophies.Award(store, deed.Profile, deed.At);
    }

    static IEnumerable<TrophyInstance> Owned(Call call, Store store) =>
        TrophyInstance.Of(store, WorldCatalogue.Of(call.App), Query.Wanted(call.Body, "profile_id")?[0] ?? call.Profile);

    static object FindDefinitions(Call call, Store _)
    {
        var ids = Query.Wanted(call.Body, "id") ?? throw Refusal.MissingField("id");
        var trophies = WorldCatalogue.Of(call.App).Trophies.Where(trophy => ids.Contains(trophy.Id));
        return new { TrophyDefinitions = trophies.Select(trophy => TrophyInstance.RecordOf(trophy, call.Language)) };
    }
}
