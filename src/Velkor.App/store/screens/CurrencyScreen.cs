using Velkor.Engine.Text;
using Velkor.Services;
using Velkor.UI;

namespace Velkor.Stores;

/// <summary>One currency, in heaps of all sizes.</summary>
public sealed class CurrencyScreen : Component
{
    const float Narrowest = 300, HeapSize = 210;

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
        // all of them side by side where there is room
        page.Get<PaddingLimit>()!.Widest = Math.Clamp(products.Sum(static product => product.StoreItems.Count) * (Narrowest + Space.One), Space.Column, Space.Table);
        var grid = page.AddTiles("Heaps", Narrowest, height: HeapSize + ShelfRow.Board + ProductPlace.LabelHeight + Space.One);
        foreach (var product in products)
            foreach (var item in product.StoreItems) AddHeap(grid, product, item);
        if (products.Exists(static product => product.StoreItems.Any(static item => item.IsIap)))
            page.AddQuietText(I2Loc.Get("Store/PURSE", IapManager.Money(IapManager.Existing.Purse)), align: TextAlign.Centre);
    }

    static void AddHeap(SceneObject grid, Product product, StoreItem item)
    {
        var place = grid.New(item.Id);
        // the boards of neighbours are one
        ShelfRow.AddBoard(place).Bottom(ShelfRow.Board, ProductPlace.LabelHeight, -Space.Half, -Space.Half);
        place.AddThing(URLs.GetStoreProductImageUrl(product.Data.Image), HeapSize, HeapSize, Point.Top, 0, -Space.One, above: 10);
        var amount = ProductPlace.GoodsOf(item);
        var label = place.AddPaper(above: 4).Bottom(ProductPlace.LabelHeight, 0, Space.One, Space.One);
        label.Stacked(Axis.Vertical, 2, new Margins(Space.Half)).Align = Point.Centre;
        label.AddTitle(amount, align: TextAlign.Centre).OneLine();
        ProductPlace.AddPrice(label, item.Cost);
        var button = place.Pressable(() => RoutineManager.Start(_ => StoreManager.Existing.Purchase(item, ProductDetailInitializationData.StoreType.Currency)));
        button.Label = $"{amount} {ProductPlace.TextOf(item.Cost)}";
    }
}
