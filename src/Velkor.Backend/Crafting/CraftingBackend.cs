using Velkor.Backend.Requests;
using Velkor.Backend.Storage;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Crafting;

/// <summary>Cards that people don't need become others.</summary>
internal sealed class CraftingBackend : IFeature
{
    const string Hub = "crafting://v2/crafting_hub_instance/";

    public string Name => "crafting";

    public IReadOnlyList<string> Migrations { get; } =
    [
        """
        CREATE TABLE crafting_runs (
            profile_id TEXT NOT NULL REFERENCES accounts_profiles, craft TEXT NOT NULL, ends_at INTEGER, completed INTEGER NOT NULL,
            PRIMARY KEY (profile_id, craft)) WITHOUT ROWID;
        """,
    ];

    public void AddRoutes(RouteTable routes)
    {
        routes.Read(Hub + "find_my_hub", static (call, store) => Astray(call, store).Any(), static (call, store) =>
        {
            foreach (var craft in Astray(call, store).ToList()) CraftRun.Set(store, call.Profile, craft, call.Now);
        }, FindHub);
        routes.Once(Hub + "start", Start);
        routes.Once(Hub + "skip", Skip);
        routes.Once(Hub + "claim", Claim);
        routes.Read("crafting://crafting_hub_instance/claimable_count", static (call, store) => new { Count = CraftRun.CountClaimable(store, call.Profile, call.Now) }, method: "GET");
    }

    static Workbench BenchOf(Call call) => Workbench.Of(WorldCatalogue.Of(call.App));

    static IEnumerable<Craft> Astray(Call call, Store store) =>
        from run in CraftRun.Of(store, call.Profile) let craft = BenchOf(call).Find(run.CraftId) where craft is not null && run.IsAstray(craft, call.Now) select craft;

    static object FindHub(Call call, Store store)
    {
        var bench = BenchOf(call);
        var runs = CraftRun.Of(store, call.Profile).Select(run => (Run: run, Craft: bench.Find(run.CraftId)!)).Where(static entry => entry.Craft is not null).ToList();
        var offered = bench.At(call.Now);
        // what is on the fire can be fetched, also when it is offered no longer
        var left = runs.Where(static entry => entry.Run.EndsAt is not null).Select(static entry => entry.Craft).Except(offered.SelectMany(static set => set.Crafts)).ToList();
        if (left.Count > 0) offered = [new CraftSet("ended", left, DateTimeOffset.UnixEpoch), .. offered];
        return new
        {
            CraftingHubInstance = new
            {
                CraftingSets = offered.Select((set, index) => set.ToRecord(call.Language, index)),
                CurrentCrafts = runs.Select(entry => entry.Run.ToRecord(entry.Craft, call.Now)),
            },
            OwnershipInformation = Count(call, store, offered),
        };
    }

    static object Start(Call call, Store store)
    {
        var id = call.Body.Text("craft_id");
        var craft = BenchOf(call).At(call.Now).SelectMany(static set => set.Crafts).FirstOrDefault(craft => craft.Id == id) ?? throw Unknown(id);
        CraftRun.Start(store, call.Profile, craft, call.Body.Map("inputs", static (map, card) => map.Count(card)), call.Now);
        return Answer(call, store, craft);
    }

    static object Skip(Call call, Store store)
    {
        var craft = Named(call);
        CraftRun.Skip(store, call.Profile, craft, call.Body.Part("cost").Number("gems"), call.Now);
        return Answer(call, store, craft);
    }

    static object Claim(Call call, Store store)
    {
        var craft = Named(call);
        return Answer(call, store, craft, CraftRun.Claim(store, call.Profile, craft, call.Now));
    }

    static Craft Named(Call call) => BenchOf(call).Find(call.Body.Text("craft_id")) ?? throw Unknown(call.Body.Text("craft_id"));

    static Refusal Unknown(string id) => new(ErrorCode.CraftNotFound, "There is no such craft", id);

    // all crafts take of the same cards, so all counts may have changed
    static object Answer(Call call, Store store, Craft craft, object? granted = null) => new
    {
        Craft = CraftRun.Find(store, call.Profile, craft.Id)!.ToRecord(craft, call.Now),
        OwnershipInformation = Count(call, store, BenchOf(call).At(call.Now)),
        RedemptionResult = granted,
    };

    static Dictionary<string, object> Count(Call call, Store store, IEnumerable<CraftSet> sets)
    {
        var stock = new Stock(store, call.Profile);
        return sets.SelectMany(static set => set.Crafts).ToDictionary(static craft => craft.Id, stock.Of);
    }
}
