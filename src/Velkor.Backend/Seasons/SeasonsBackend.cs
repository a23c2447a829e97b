using Velkor.Backend.Accounts;
using Velkor.Backend.Economy;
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
        routes.Read(Instances + "my_summary", static (call, store) =>
        {
            var seasons = SeasonEntry.Of(store, call.Profile, call.Now).ToList();
            return new { ProgressionInstance = seasons[^1].ToRecord(call.Language), EndedClaimableCount = seasons.SkipLast(1).Sum(static entry => entry.ClaimableCount) };
        }, method: "GET");
        routes.Read(Instances + "my_progression", static (call, store) =>
            new { ProgressionInstances = SeasonEntry.Of(store, call.Profile, call.Now).Select(entry => entry.ToRecord(call.Language, isWhole: true)) }, method: "GET");
        routes.Read(Instances + "current_instance", static (call, store) => Answer(call, Named(call, store, "progression_instance_id")));
        routes.Read(Instances + "get_profile", static (call, store) =>
        {
            var person = Profile.Find(store, call.Body.Text("profile_id")) ?? throw new Refusal(ErrorCode.NotFoundInDatabase, "There is no such person");
            return Answer(call, SeasonEntry.Current(store, person.Id, call.Now));
        });
        routes.Once(Instances + "claim", static (call, store) =>
            new { RedemptionResponse = Named(call, store, "progression_instance_id").Claim(call.Body.Text("level_definition_id"), call.Now) });
        routes.Once(Instances + "claim_bonus_reward", static (call, store) => new { RedemptionResponse = Named(call, store, "progression_instance_id").ClaimBonus(call.Now) });
        routes.Once(Instances + "purchase", static (call, store) =>
        {
            Named(call, store, "progression_definition_id").BuyPass(call.Now);
            return new { PurchaseCount = 1 };
        });
        routes.Sell(Season.PassCode, Season.PassCents, DeliverPass, static (store, paid) => SeasonEntry.Find(store, paid.Profile, paid.Purpose, paid.Now).CheckPass());
    }

    // The payment may be late: then it is the pass of another season, or its worth.
    static object DeliverPass(Store store, Paid paid)
    {
        var entry = SeasonEntry.Current(store, paid.Profile, paid.Now);
        if (entry.HasPass)
            return new { PurchaseCount = 1, RedemptionResponse = Grant.Pay(store, paid.Profile, new Bundle { Gems = Season.PassGems }, "pass that was there already", paid.Now) };
        entry.GivePass(paid.Now);
        store.Tell(paid.Profile, new { Activity = "season" });
        return new { PurchaseCount = 1 };
    }

    static object Answer(Call call, SeasonEntry entry) => new { ProgressionInstance = entry.ToRecord(call.Language) };

    static SeasonEntry Named(Call call, Store store, string member) => SeasonEntry.Find(store, call.Profile, call.Body.Text(member), call.Now);
}
