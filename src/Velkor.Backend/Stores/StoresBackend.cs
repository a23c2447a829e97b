using Velkor.Backend.Accounts;
using Velkor.Backend.Awards;
using Velkor.Backend.Packs;
using Velkor.Backend.Queries;
using Velkor.Backend.Requests;
using Velkor.Backend.Storage;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Stores;

/// <summary>The store: what there is, and buying it with coins, gems or play money.</summary>
internal sealed class StoresBackend : IFeature
{
    /// <summary>More than a screen offers at a time.</summary>
    const int MostProducts = 200;

    public string Name => "shop";

    public IReadOnlyList<string> Migrations { get; } =
    [
        """
        CREATE TABLE shop_purchases (
            profile_id TEXT NOT NULL REFERENCES accounts_profiles, offer_id TEXT NOT NULL, week INTEGER NOT NULL, count INTEGER NOT NULL,
            PRIMARY KEY (profile_id, offer_id, week)) WITHOUT ROWID;
        CREATE INDEX shop_purchases_offer ON shop_purchases (offer_id, week);
        CREATE TABLE shop_operations (
            profile_id TEXT NOT NULL REFERENCES accounts_profiles, id TEXT NOT NULL, answer TEXT NOT NULL, at INTEGER NOT NULL,
            PRIMARY KEY (profile_id, id)) WITHOUT ROWID;
        CREATE INDEX shop_operations_at ON shop_operations (at);
        CREATE TABLE shop_purses (profile_id TEXT PRIMARY KEY REFERENCES accounts_profiles, cents INTEGER NOT NULL, week INTEGER NOT NULL) WITHOUT ROWID;
        CREATE TABLE shop_payments (
            token TEXT PRIMARY KEY, profile_id TEXT NOT NULL REFERENCES accounts_profiles, code TEXT NOT NULL, paid_at INTEGER NOT NULL, answer TEXT) WITHOUT ROWID;
        CREATE INDEX shop_payments_profile ON shop_payments (profile_id, paid_at);
        """,
        "DROP INDEX shop_operations_at",
        "ALTER TABLE shop_payments ADD COLUMN purpose TEXT NOT NULL DEFAULT ''",
        "INSERT INTO core_answers SELECT profile_id, id, answer, at FROM shop_operations; DROP TABLE shop_operations",
    ];

    public void AddRoutes(RouteTable routes)
    {
        routes.Read("store://store", FindShelves);
        routes.Once("store://purchase", (call, store) => Purchase(call, store, routes.Goods));
        routes.Read("store://dynamic_store/find", FindForCards);
        routes.Read("store://showcase_products", static (call, store) => CuratedCollection(call, store, AssortmentFor(call).CuratedCollection));
        routes.Read("store://direct_purchase_showcase", static (call, store) => CuratedCollection(call, store, AssortmentFor(call).Offers), method: "GET");
        routes.Read("store://products/find_by_id", FindById);
        routes.Read("store://products/find_by_id_for_profile", FindById);
        routes.Read("store://iaps/find", static (call, _) => new { Iaps = Assortment.Money.Select(money => new { Id = money.Code, call.App, money.Code, Price = money.Cents / 100.0 }) });
        routes.Read("packs://packs/showcase_data", FindPacks);
        Payments.AddTo(routes);
        foreach (var money in Assortment.Money) routes.Sell(money.Code, money.Cents, (store, paid) => Buy(store, paid.Profile, money.Code, isPaid: true, paid.Now));
    }

    static Assortment AssortmentFor(Call call) => Assortment.Of(WorldCatalogue.Of(call.App), call.Now);
    static StoreRecords RecordsFor(Call call, Store store, bool withCards = true) => new(store, WorldCatalogue.Of(call.App), call.Profile, call.Language, call.Now, withCards);

    static object FindShelves(Call call, Store store)
    {
        var filter = call.Body.Part("filter_fields");
        var types = filter.Part("type_ids").TextsOrNone("has_any") ?? throw Refusal.MissingField("type_ids");
        var wanted = filter.Part("product").TextOrNone("id");
        var shelves = AssortmentFor(call).Shelves.Where(shelf => types.Contains(shelf.Type));
        if (wanted is not null)
            shelves = shelves.Select(shelf => shelf with { Products = [.. shelf.Products.Where(product => product.Id == wanted)] }).Where(static shelf => shelf.Products.Count > 0);
        var records = RecordsFor(call, store, withCards: wanted is not null);
        var categories = shelves.Select(records.Of).ToArray();
        return new { records.ProfileData, Categories = categories, records.PackDefinitions };
    }

    // With the receipt of a payment it delivers what was paid, whether or not the store has it.
    static object Purchase(Call call, Store store, IReadOnlyDictionary<string, Goods> goods) => call.Body.Part("receipt").TextOrNone("purchaseToken") is { } token
        ? Payments.Redeem(store, call.Profile, token, goods, call.Now)
        : Buy(store, call.Profile, call.Body.Text("store_item_id"), isPaid: false, call.Now);

    static object Buy(Store store, string profile, string id, bool isPaid, DateTimeOffset now)
    {
        var assortment = Assortment.Of(WorldCatalogue.Of(Registry.AppOf(store, profile)), now);
        var (_, offer) = assortment.Find(id) ?? throw new Refusal(ErrorCode.NotFoundInDatabase, "This is not offered any more", "expired");
        var (granted, count) = Purchases.Buy(store, profile, offer, isPaid, now);
        return new { PurchaseCount = count, RedemptionResponse = granted, CurrencyCost = new { offer.Price.Gems, offer.Price.Coins, Iap = offer.Price.Code } };
    }

    // Cards come before sales: home has no goods for somebody who has not completed a list yet.
    static object CuratedCollection(Call call, Store store, IEnumerable<Product> wanted)
    {
        var records = RecordsFor(call, store);
        var products = SetAward.HasClaimed(store, call.Profile) ? wanted.Select(records.Of).ToArray() : [];
        return new { ShowcaseProducts = products, records.PackDefinitions, records.ProfileData };
    }

    // Packs that may hold one of the cards. What is drawn from another set only because a wave lacks a printing is not promised.
    static object FindForCards(Call call, Store store)
    {
        var world = WorldCatalogue.Of(call.App);
        var ids = Query.Wanted(call.Body, "collectible_ids") ?? throw Refusal.MissingField("collectible_ids");
        var waves = ids.Take(MostProducts).Select(world.FindCard).OfType<Card>().Where(static card => !card.IsAward).Select(static card => card.Variant.Wave).ToHashSet();
        var packs = PackCatalogue.Of(world);
        bool Holds(Offer offer) => offer.Gives.Packs?.Keys.Any(id => packs.Find(id)!.Waves.Any(waves.Contains)) == true;
        var records = RecordsFor(call, store);
        var products = AssortmentFor(call).Shelves.SelectMany(static shelf => shelf.Products).Where(product => product.Offers.Any(Holds)).Take(MostProducts).Select(records.Of).ToArray();
        return new { Products = products, records.PackDefinitions, records.ProfileData };
    }

    static object FindById(Call call, Store store)
    {
        var known = AssortmentFor(call).Products;
        var ids = Query.Wanted(call.Body, "id") ?? throw Refusal.MissingField("id");
        var records = RecordsFor(call, store);
        var products = ids.Distinct().Take(MostProducts).Select(id => known.GetValueOrDefault(id)).OfType<Product>().Select(records.Of).ToArray();
        return new { Products = products, records.PackDefinitions, records.ProfileData };
    }

    static object FindPacks(Call call, Store store)
    {
        var world = WorldCatalogue.Of(call.App);
        var ids = call.Body.TextsOrNone("pack_ids") ?? throw Refusal.MissingField("pack_ids");
        return new WholeAnswer(new
        {
            Packs = ids.Distinct().Take(MostProducts).Select(PackCatalogue.Of(world).Find).OfType<PackDefinition>().Select(pack => PackRecords.Of(store, world, pack, call.Language, call.Now)),
        });
    }
}
