using Velkor.Backend.Collection;
using Velkor.Backend.Queries;
using Velkor.Backend.Requests;
using Velkor.Backend.Storage;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Awards;

/// <summary>Awards for those who complete a list of a set.</summary>
internal sealed class AwardsBackend : IFeature
{
    const string Instances = "collections://set_award_instance/";

    sealed record Begun(Variant Variant, int Owned)
    {
        public static readonly Fields<Begun> Fields = new Fields<Begun>().Add("title", static entry => SetAward.TitleOf(entry.Variant));

        public object ToRecord() => new
        {
            Progress = Owned, SetId = Variant.Wave.Set.Id, SetName = Variant.Wave.Set.Name, SetAwardDefinition = new[] { SetAward.Describe(Variant, null) },
        };
    }

    public string Name => "awards";

    public IReadOnlyList<string> Migrations { get; } =
    [
        """
        CREATE TABLE awards_instances (
            id INTEGER PRIMARY KEY, profile_id TEXT NOT NULL REFERENCES accounts_profiles, variant_id TEXT NOT NULL, earned_at INTEGER NOT NULL,
            claimed_at INTEGER, UNIQUE (profile_id, variant_id));
        """,
    ];

    public void AddRoutes(RouteTable routes)
    {
        routes.Once(Instances + "claim", static (call, store) =>
        {
            var (award, payload) = SetAward.Claim(store, WorldCatalogue.Of(call.App), call.Profile, call.Body.Text("set_award_instance_id"), call.Now);
            return new { SetAwardInstance = award.ToRecord(), RedemptionResult = payload };
        });
        routes.Read(Instances + "find", static (call, store) => new { SetAwardInstances = Query.Run(call.Body, Of(call, store), SetAward.Fields).Items.Select(static award => award.ToRecord()) });
        routes.Read(Instances + "granted_awards", static (call, store) => new
        {
            GrantedSetAwards = Waiting(call, store).Select(static award => new { SetId = award.Variant.Wave.Set.Id, WaveId = award.Variant.Wave.Id, VariantId = award.Variant.Id }),
        });
        routes.Read(Instances + "claimable_count", static (call, store) => new { Count = Waiting(call, store).Count() }, method: "GET");
        routes.Read("collections://set_award/progress", FindBegun);
    }

    static IEnumerable<SetAward> Of(Call call, Store store) => SetAward.Of(store, WorldCatalogue.Of(call.App), call.Profile);

    static IEnumerable<SetAward> Waiting(Call call, Store store) => Of(call, store).Where(static award => award.ClaimedAt is null);

    /// <summary>Lists that the person has begun, the ones that are nearly complete first.</summary>
    static object FindBegun(Call call, Store store)
    {
        var records = new SetRecords(store, WorldCatalogue.Of(call.App), call.Profile);
        var earned = Of(call, store).Select(static award => award.Variant.Id).ToHashSet();
        var begun = records.World.Sets.SelectMany(static set => set.Variants).Where(variant => variant.Award is not null && !earned.Contains(variant.Id))
            .Select(variant => new Begun(variant, records.Owned(variant))).Where(static entry => entry.Owned > 0)
            .OrderBy(static entry => entry.Variant.Cards.Count - entry.Owned).ThenByDescending(static entry => entry.Owned);
        return new { AwardsInProgress = Query.Run(call.Body, begun, Begun.Fields).Items.Select(static entry => entry.ToRecord()) };
    }
}
