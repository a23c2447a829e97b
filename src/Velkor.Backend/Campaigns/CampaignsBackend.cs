using Velkor.Backend.Economy;
using Velkor.Backend.Requests;
using Velkor.Backend.Storage;
using Velkor.Backend.Stores;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Campaigns;

/// <summary>Campaigns: journeys of three tiers that one joins.</summary>
internal sealed class CampaignsBackend : IFeature
{
    const string Campaigns = "campaigns://campaigns/", Journeys = "campaigns://journeys/";

    public string Name => "campaigns";

    public IReadOnlyList<string> Migrations { get; } =
    [
        """
        CREATE TABLE campaigns_runs (
            profile_id TEXT NOT NULL REFERENCES accounts_profiles, campaign INTEGER NOT NULL, run INTEGER NOT NULL, tier INTEGER NOT NULL, tier_at INTEGER NOT NULL, failed_at INTEGER,
            PRIMARY KEY (profile_id, campaign)) WITHOUT ROWID;
        CREATE TABLE campaigns_counts (
            profile_id TEXT NOT NULL REFERENCES accounts_profiles, campaign INTEGER NOT NULL, run INTEGER NOT NULL, task TEXT NOT NULL, count INTEGER NOT NULL,
            PRIMARY KEY (profile_id, campaign, run, task)) WITHOUT ROWID;
        CREATE TABLE campaigns_paid (
            profile_id TEXT NOT NULL REFERENCES accounts_profiles, campaign INTEGER NOT NULL, tier INTEGER NOT NULL, PRIMARY KEY (profile_id, campaign, tier)) WITHOUT ROWID;
        """,
    ];

    public void AddRoutes(RouteTable routes)
    {
        routes.Read(Campaigns + "my_hub", static (call, store) => new { MyHub = Campaign.SeenAt(call.Now).Select(campaign => RecordsFor(call, store).Of(campaign)) }, method: "GET");
        routes.Read(Campaigns + "my_home", static (call, store) => new
        {
            Campaigns = Campaign.SeenAt(call.Now).Select(campaign => RecordsFor(call, store).Of(campaign)), ClaimableCount = RunsOf(call, store).Count(run => run.HasClaim(call.Now)),
        }, method: "GET");
        routes.Read(Campaigns + "my_campaigns", static (call, store) => new
        {
            MyCampaigns = new
            {
                Campaign = RunsOf(call, store).Select(run => RecordsFor(call, store).Of(run.Campaign)), JoinedJourney = RunsOf(call, store).Select(run => RecordsFor(call, store).Of(run)),
            },
        }, method: "GET");
        // links outlive what they lead to
        routes.Read(Campaigns + "overview", static (call, store) => new
        {
            Campaign = Campaign.SeenAt(call.Now).FirstOrDefault(campaign => campaign.Id == call.Body.Text("campaign_id")) is { } found ? RecordsFor(call, store).Of(found, withTiers: true) : null,
        });
        routes.Read(Journeys + "my_journey", static (call, store) => new { MyJourney = RecordsFor(call, store).Of(RunIn(call, store)) });
        routes.Read(Journeys + "current_tier", static (call, store) => new { CurrentTier = RecordsFor(call, store).TierOf(RunIn(call, store)) });
        routes.Change(Journeys + "join", static (call, store) => new { MyJourney = RecordsFor(call, store).Of(CampaignRun.Join(store, call.Profile, CampaignIn(call, "campaign_id"), call.Now)) });
        routes.Change(Journeys + "unjoin", static (call, store) =>
        {
            CampaignRun.Leave(store, call.Profile, CampaignIn(call, "campaign_id"));
            return null;
        });
        routes.Once(Journeys + "restart", static (call, store) => new { MyJourney = RecordsFor(call, store).Of(RunIn(call, store).Restart(store, call.Now)) });
        routes.Once(Journeys + "claim_tier", static (call, store) =>
        {
            var (run, granted) = RunIn(call, store).Claim(store, call.Body.Text("objective_instance_id"), call.Now);
            return new { MyJourney = RecordsFor(call, store).Of(run), RedemptionResponse = granted };
        });
        routes.Once(Journeys + "tier_purchase", Purchase);
    }

    static CampaignRecords RecordsFor(Call call, Store store) => new(store, WorldCatalogue.Of(call.App), call.Profile, call.Language, call.Now);

    static Campaign CampaignIn(Call call, string member) => Campaign.Find(call.Body.Text(member), call.Now);

    static CampaignRun RunIn(Call call, Store store) =>
        CampaignRun.Of(store, call.Profile, CampaignIn(call, "journey_id")) ?? throw new Refusal(ErrorCode.NotFoundInDatabase, "You take no part in this campaign");

    static IEnumerable<CampaignRun> RunsOf(Call call, Store store) => Campaign.SeenAt(call.Now).Select(campaign => CampaignRun.Of(store, call.Profile, campaign)).OfType<CampaignRun>();

    // what a task offers is sold while its tier runs, by the store's own rules
    static object Purchase(Call call, Store store)
    {
        var run = RunIn(call, store);
        var world = WorldCatalogue.Of(call.App);
        var task = run.IsComplete || run.HasFailedAt(call.Now) || call.Now >= run.Campaign.Ends ? null : CampaignTier.All[run.Tier].Tasks.FirstOrDefault(task => task.Id == call.Body.Text("objective_id"));
        var offer = Assortment.Of(world, call.Now).Find(call.Body.Text("store_item_id"));
        if (task is null || offer is not var (product, item) || !Campaign.ProductsFor(task, world, call.Now).Contains(product.Id))
            throw new Refusal(ErrorCode.NotFoundInDatabase, "This is not offered any more", "expired");
        var (granted, count) = Purchases.Buy(store, call.Profile, item, isPaid: false, call.Now);
        return new { PurchaseCount = count, RedemptionResponse = granted, CurrencyCost = new { item.Price.Gems, item.Price.Coins, Iap = item.Price.Code } };
    }

    public void Hear(Store store, Deed deed) => CampaignRun.Hear(store, deed);
}
