using Velkor.Backend.Collection;
using Velkor.Backend.Customization;
using Velkor.Backend.Economy;
using Velkor.Backend.Packs;
using Velkor.Backend.Storage;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Stores;

/// <summary>Shelves and products as they are sent, with what the asking person has bought of them.</summary>
/// <param name="withCards">Whether packs tell which cards they may hold.</param>
internal sealed class StoreRecords(Store store, World world, string profile, string language, DateTimeOffset now, bool withCards = true)
{
    readonly Dictionary<string, object> packs = [];
    readonly Dictionary<string, int> counts = [];

    /// <summary>The kinds of all packs in what was written so far.</summary>
    public IReadOnlyDictionary<string, object> PackDefinitions => packs;
    public object ProfileData => new { StoreItemPurchases = counts };

    public object Of(Shelf shelf, int place) => new
    {
        shelf.Id, App = world.Edition, shelf.Name, TypeIds = new[] { shelf.Type }, SortOrder = place, InternalTag = shelf.Tag,
        Products = shelf.Products.Select(Of).ToArray(),
    };

    public object Of(Product product, int place) => new
    {
        product.Id, App = world.Edition, product.Name, Des = product.Set is null ? null : SetRecords.DescriptionIn(product.Set, language), product.Set?.Year, Img = product.Image, SortOrder = place,
        ReleaseAt = product.Week?.Begins, ExpiresAt = product.Week?.Ends,
        DpmEnabled = product.IsOnHome, DisplayingInDpm = product.IsOnHome, DpmStartAt = product.IsOnHome ? product.Week?.Begins : null,
        DpmEndAt = product.IsOnHome ? product.Week?.Ends : null,
        HeaderImage = product.Set?.Image, Destinations = product.Set is { } set ? new[] { $"sets:{set.Id}" } : null,
        StoreItems = product.Offers.Select(Of).ToArray(),
    };

    object Of(Offer offer)
    {
        counts[offer.Id] = Purchases.CountOf(store, profile, offer, now);
        var left = Purchases.LeftOf(store, profile, offer, now);
        foreach (var id in offer.Gives.Packs?.Keys ?? [])
            packs[id] = PackRecords.Of(store, world, PackCatalogue.Of(world).Find(id)!, language, now, left is null ? null : (offer.Stock!.Copies, offer.Stock.Copies - left.Value, Week.Of(now).Ends), withCards);
        return new
        {
            offer.Id, PurchaseLimit = offer.Most, Redeemable = offer.Gives,
            CurrencyCost = new { offer.Price.Gems, offer.Price.Coins, Iap = offer.Price.Code },
            // any other word would make it never sold out; whether somebody has had theirs is told by the limit and the count
            Status = left is <= 0 || Prizes.HasAll(store, profile, offer.Gives) ? "sold_out" : null,
            // loose cards are found in the store alone
            DpmEnabled = offer is { Label: not null, CountedDaily: null }, DpmLabel = offer.Label,
        };
    }
}
