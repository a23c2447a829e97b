using Velkor.Engine.Text;
using Velkor.Services;
using Velkor.UI;

namespace Velkor.Stores;

/// <summary>One currency, in heaps of all sizes.</summary>
public sealed class CurrencyScreen : Component
{
    ContentArea area = null!;

    /// <param name="subtype">By which its shelf is found.</param>
    public static void Build(SceneObject screen, string subtype)
    {
        screen.AddWall(Color.Parse("#5A2238"), Theme.Current.Background, Color.Parse("#FFB45A").WithAlpha(0.3f));
        screen.Add<CurrencyScreen>().area = ContentArea.Page(screen, token => Fetch(subtype, token), Fill);
    }

    protected override void OnEnable() => GlobalEventDispatcher.Instance?.dispatcher.AddListener<ProductPurchasedEvent>(OnPurchased);
    protected override void OnDisable() => GlobalEventDispatcher.Instance?.dispatcher.RemoveListener<ProductPurchasedEvent>(OnPurchased);

    void OnPurchased(ProductPurchasedEvent _) => area.Reload();

    static async Task<ServiceResult<List<Product>>> Fetch(string subtype, CancellationToken token)
    {
        // without prices there is nothing to decide by; offers for gems or coins are seen all the same
        await IapManager.Existing.InitializePurchasingAsync();
        return (await StoreService.Instance.FetchStore(StoreService.TypeCurrency, token))
            .Select(store => store.Categories.Where(category => category.Data.InternalTag == subtype).SelectMany(static category => category.Products).ToList());
    }

    static void Fill(SceneObject page, List<Product> products)
    {
        var grid = page.AddTiles("Heaps", narrowest: 300, height: 350);
        foreach (var product in products)
            foreach (var item in product.StoreItems) AddHeap(grid, product, item);
        if (products.Exists(static product => product.StoreItems.Any(static item => item.IsIap)))
            page.AddQuietText(I2Loc.Get("Store/PURSE", IapManager.Money(IapManager.Existing.Purse)), align: TextAlign.Centre);
    }

    static void AddHeap(SceneObject grid, Product product, StoreItem item)
    {
        var place = grid.AddPanel(item.Id, Theme.Current.Surface, 24, 8);
        place.AddThing(URLs.GetStoreProductImageUrl(product.Data.Image), 190, 190, Point.Top, 0, 20, above: 10);
        var amount = ProductPlace.GoodsOf(item);
        place.AddTitle(amount, align: TextAlign.Centre).OneLine().Owner.Bottom(48, 108, Space.One, Space.One);
        var price = place.AddPaper(above: 3).Bottom(76, 20, Space.OneAndHalf, Space.OneAndHalf);
        price.Stacked(Axis.Horizontal, 0).Align = Point.Centre;
        ProductPlace.AddPrice(price, item.Cost);
        var button = place.Pressable(() => RoutineManager.Start(_ => StoreManager.Existing.Purchase(item, ProductDetailInitializationData.StoreType.Currency)));
        button.Label = $"{amount} {ProductPlace.TextOf(item.Cost)}";
    }
}
