using Velkor.Backend.Requests;
using Velkor.Backend.Storage;

namespace Velkor.Backend.Seasons;

/// <summary>Seasons: experience brings levels, and levels bring rewards.</summary>
internal sealed class SeasonsBackend : IFeature
{
    const string Instances = "progressions://progression_instances/";

    public string Name => "seasons";

    public IReadOnlyList<string> Migrations { get; } =
    [
        """
        CREATE TABLE seasons_passes (
            profile_id TEXT NOT NULL REFERENCES accounts_profiles, season INTEGER NOT NULL, bought_at INTEGER NOT NULL, PRIMARY KEY (profile_id, season)) WITHOUT ROWID;
        CREATE TABLE seasons_claims (
            profile_id TEXT NOT NULL REFERENCES accounts_profiles, season INTEGER NOT NULL, level INTEGER NOT NULL, is_of_pass INTEGER NOT NULL,
            PRIMARY KEY (profile_id, season, level, is_of_pass)) WITHOUT ROWID;
        """,
    ];

    public void AddRoutes(RouteTable routes)
    {
        // everybody takes part in every season
        routes.Read(Instances + "auto_join", static (_, _) => new { Count = 0 }, method: "GET");
        routes.Read(Instances + "my_summary", static (call, store) => new { ProgressionInstance = SeasonEntry.Current(store, call.Profile, call.Now).ToRecord() }, method: "GET");
        routes.Read(Instances + "my_progression", static (call, store) =>
            new { ProgressionInstances = SeasonEntry.Of(store, call.Profile, call.Now).Select(static entry => entry.ToRecord()) }, method: "GET");
        routes.Read(Instances + "current_instance", static (call, store) => new { ProgressionInstance = Named(call, store, "progression_instance_id").ToRecord() });
        routes.Once(Instances + "claim", static (call, store) =>
            new { RedemptionResponse = Named(call, store, "progression_instance_id").Claim(store, call.Body.Text("level_definition_id"), call.Now) });
        routes.Once(Instances + "purchase", static (call, store) =>
        {
            Named(call, store, "progression_definition_id").BuyPass(store, call.Now);
            return new { PurchaseCount = 1 };
        });
    }

    static SeasonEntry Named(Call call, Store store, string member) => SeasonEntry.Find(store, call.Profile, call.Body.Text(member), call.Now);
}
