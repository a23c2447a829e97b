using Velkor.Home;
using Velkor.Stores;
using Velkor.UI;

namespace Velkor.Campaigns;

/// <summary>What the store has that helps with a task. It is sold while its tier runs.</summary>
sealed class TierOffers : Component
{
    const float Height = 92;
    const int Most = 4;

    /// <summary>What was found last for the same products. It stands there at once when the note is written anew, so that nobody loses their place.</summary>
    static readonly RunSlot<Dictionary<string, List<Product>>> seen = new();

    public static void Build(SceneObject note, CampaignData campaign, TierData tier, ObjectiveData task, List<string> products)
    {
        var column = note.AddColumn(Space.Half, name: "Offers");
        column.SetActive(false);
        note.New("Offers seen").Asks(height: 0).Add(new TierOffers { column = column }).Look(campaign, tier, task, products);
    }

    SceneObject column = null!;

    void Look(CampaignData campaign, TierData tier, ObjectiveData task, List<string> products)
    {
        var (known, key) = (seen.Get(static () => []), string.Join(' ', products));
        if (known.TryGetValue(key, out var before)) Show(before);
        Run(async token => Show(known[key] = await Patience.Ask(() => StoreService.Instance.FetchProducts(products, token), token)));

        void Show(List<Product> found) => ContentArea.Refill(column, () =>
        {
            foreach (var (product, item) in found.Where(static product => product.IsAvailable).SelectMany(static product => product.StoreItems.Where(static item => !item.IsLooseCard).Select(item => (product, item))).Take(Most))
                Add(campaign, tier, task, product, item);
            column.SetActive(column.Children.Count > 0);
        });
    }

    void Add(CampaignData campaign, TierData tier, ObjectiveData task, Product product, StoreItem item)
    {
        var row = column.AddRow(Space.One, name: product.Id).Asks(height: Height);
        row.Get<StackGroup>()!.Align = Point.Left;
        // each size of pack looks like itself
        var own = item.Redeemable.PackDefinitions.Values.FirstOrDefault()?.Image;
        var pack = row.AddThing(URLs.GetThumbnailPackImageUrl(own) ?? URLs.GetThumbnailStorePackImageUrl(product.Data.Image), Height * 2 / 3, Height);
        // packs of one set have the same name in the store
        var goods = ProductPlace.GoodsOf(item);
        var name = row.AddText(goods, TypeSize.Small);
        name.MaxLines = 2;
        name.Owner.Asks(0, flexibleWidth: 1);
        ProductPlace.AddPrice(row, item.Cost);
        var large = URLs.GetFullSizePackImageUrl(own) ?? URLs.GetStoreProductImageUrl(product.Data.Image);
        row.Pressable(() => PopupManager.Instance?.InstantiateStoreItemInfoPopup(item, large, Buy)).Label = $"{goods} {ProductPlace.TextOf(item.Cost)}";

        void Buy() => RoutineManager.Start(_ => StoreManager.Existing.Purchase(item, ProductDetailInitializationData.StoreType.Campaign, pack: pack,
            isConfirmed: true, buy: press =>
            {
                AnalyticsManager.Instance?.Track("campaigns.purchase_confirmed", "product_id", item.ProductId, "store_id", item.Id);
                return CampaignService.Instance.PurchaseTierItem(campaign.Id, tier.Id, task.Id, item, press);
            }));
    }
}
