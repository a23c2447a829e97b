using System.Collections.Concurrent;
using System.Collections.Frozen;
using System.Globalization;
using Velkor.Backend.Customization;
using Velkor.Backend.Economy;
using Velkor.Backend.Packs;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Stores;

/// <summary>Everything that an edition sells in a week.</summary>
internal sealed class Assortment
{
    const int PackPrice = 1000, PremiumPrice = 2500, GrandPrice = 5000, WeekPrice = 800, LooseCardPrice = 200, LooseCardsADay = 3, NightGems = 100, CoinsForGems = 1000, GemsForCoins = 25;

    public const int PortraitGems = 40;
    const int MostInShowcase = 6;

    /// <summary>What money buys: the code, its price in cents, and the gems.</summary>
    public static readonly IReadOnlyList<(string Code, int Cents, int Gems)> Money =
        [("gems.60", 99, 60), ("gems.330", 499, 330), ("gems.700", 999, 700), ("gems.1500", 1999, 1500)];

    static readonly ConcurrentDictionary<(string Edition, int Week), Assortment> known = [];

    readonly FrozenDictionary<string, (Product Product, Offer Offer)> offers;

    Assortment(World world, Week week)
    {
        Shelves = [OfWeek(world, week), .. OfYears(world), Coins, Gems];
        Products = Shelves.SelectMany(static shelf => shelf.Products).Concat(PortraitsOf(world)).ToFrozenDictionary(static product => product.Id);
        offers = Products.Values.SelectMany(static product => product.Offers, static (product, offer) => (product, offer)).ToFrozenDictionary(static entry => entry.offer.Id);
    }

    public IReadOnlyList<Shelf> Shelves { get; }

    /// <summary>What home offers, each with its tiers.</summary>
    public IEnumerable<Product> Offers => Shelves.SelectMany(static shelf => shelf.Products).Where(static product => product.IsOnHome);

    /// <summary>What else of the store home shows: what only this week has, then a pack of each of the newest sets.</summary>
    public IEnumerable<Product> CuratedCollection => Shelves.Where(static shelf => shelf.Type == Shelf.Front).SelectMany(static shelf => shelf.Products)
        .Where(static product => !product.IsOnHome && (product.Week is not null || product.Offers[0].Price.Coins == PackPrice))
        .DistinctBy(static product => (product.Week, product.Set)).Take(MostInShowcase);

    /// <summary>Also those that stand on no shelf.</summary>
    public FrozenDictionary<string, Product> Products { get; }

    public static Assortment Of(World world, DateTimeOffset now)
    {
        var week = Week.Of(now);
        // what a past week has sold nobody asks for again
        foreach (var past in known.Keys.Where(key => key.Edition == world.Edition && Math.Abs(key.Week - week.Number) > 1)) known.TryRemove(past, out _);
        return known.GetOrAdd((world.Edition, week.Number), static (_, made) => new Assortment(made.world, made.week), (world, week));
    }

    public (Product Product, Offer Offer)? Find(string offer) => offers.TryGetValue(offer, out var found) ? found : null;

    static Shelf OfWeek(World world, Week week)
    {
        var sets = Market.Of(world).OfWeek(week.Number);
        return new Shelf("week", "Store/THIS_WEEK", Shelf.Front,
        [
            new Product("night-print", $"{sets[0].Title}: Night print", $"{PackCatalogue.OfSet(world, sets[0], Tier.Grand).Image}",
                [new Offer($"night-print-{sets[0].Id}", Pack(PackCatalogue.NightPrintOf(sets[0]), 50), new Price(Gems: NightGems), 1) { Stock = new Stock(300) }]) { Set = sets[0], Week = week },
            .. sets.Select(set =>
            {
                var pack = PackCatalogue.OfSet(world, set, Tier.Standard);
                return new Product($"week-{set.Id}", set.Name, pack.Image,
                [
                    new Offer($"week-{set.Id}", Pack(pack.Id, 10), new Price(WeekPrice), 5, "STANDARD"),
                    new Offer($"week-{set.Id}-premium", Pack(PackCatalogue.OfSet(world, set, Tier.Premium).Id, 25), new Price(PremiumPrice), Label: "PREMIUM"),
                    new Offer($"week-{set.Id}-grand", Pack(PackCatalogue.OfSet(world, set, Tier.Grand).Id, 50), new Price(GrandPrice), Label: "ULTIMATE"),
                    LooseCard($"week-{set.Id}-single", pack),
                ]) { Set = set, Week = week, IsOnHome = true };
            }),
        ]);
    }

    static IEnumerable<Shelf> OfYears(World world) => world.Packs
        .Where(static pack => pack.Wave.Set.Availability == Availability.ForSale)
        .Reverse()
        .GroupBy(static pack => pack.Wave.Set.Year)
        .OrderByDescending(static year => year.Key)
        .Select(year => new Shelf($"year-{year.Key}", year.Key.ToString(CultureInfo.InvariantCulture), Shelf.Front,
            [.. year.Select(pack => new Product(pack.Id, pack.Name, pack.Image, OffersOf(pack)) { Set = pack.Wave.Set })]));

    static Offer[] OffersOf(Pack pack) => pack.Tier switch
    {
        Tier.Grand => [new(pack.Id, Pack(pack.Id, 50), new Price(GrandPrice))],
        Tier.Premium => [new(pack.Id, Pack(pack.Id, 25), new Price(PremiumPrice))],
        _ => [new(pack.Id, Pack(pack.Id, 10), new Price(PackPrice), Label: "STANDARD"), LooseCard(PackCatalogue.SingleOf(pack), pack)],
    };

    // What is left of an evening's coins buys something, too.
    static Offer LooseCard(string id, Pack pack) => new(id, Pack(PackCatalogue.SingleOf(pack), 2), new Price(LooseCardPrice), LooseCardsADay, "SINGLE") { CountedDaily = "loose card" };

    // People find them where they choose their face.
    static IEnumerable<Product> PortraitsOf(World world) => LookCatalogue.Of(world).All.Where(static look => look.ProductId is not null).Select(static look => new Product(look.ProductId!, look.Name, look.Id,
        [new Offer(look.ProductId!, new Bundle { CustomizationUnlocks = new Dictionary<string, IReadOnlyList<string>> { [look.Kind] = [look.Id] } }, new Price(Gems: PortraitGems))]));

    static Shelf Coins { get; } = new("coins", "Store/COINS", Shelf.Currency,
        [new Product("coins-1000", "", "coins-2", [new Offer("coins-1000", new Bundle { Coins = CoinsForGems }, new Price(Gems: GemsForCoins))])], "do_not_change_coins");

    static Shelf Gems { get; } = new("gems", "Store/GEMS", Shelf.Currency,
        [.. Money.Select(static (money, place) => new Product(money.Code, "", $"gems-{place + 1}", [new Offer(money.Code, new Bundle { Gems = money.Gems }, new Price(Code: money.Code))]))],
        "do_not_change_gems");

    static Bundle Pack(string pack, int xp) => new() { Packs = new Dictionary<string, int> { [pack] = 1 }, Xp = xp };
}
