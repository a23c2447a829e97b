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
        var items = products.SelectMany(static product => product.StoreItems.Select(item => (product, item))).ToList();
        page.Get<PaddingLimit>()!.Widest = Math.Clamp(items.Count * HeapShelves.Narrowest, Space.Column, Space.Table);
        var shelves = page.New("Shelves").Add<HeapShelves>();
        foreach (var (product, item) in items) AddHeap(shelves.AddPlace(item.Id), product, item);
        if (products.Exists(static product => product.StoreItems.Any(static item => item.IsIap)))
            page.AddQuietText(I2Loc.Get("Store/PURSE", IapManager.Money(IapManager.Existing.Purse)), align: TextAlign.Centre);
    }

    static void AddHeap(SceneObject place, Product product, StoreItem item)
    {
        place.AddThing(URLs.GetStoreProductImageUrl(product.Data.Image), HeapShelves.Heap, HeapShelves.Heap, Point.Top, above: 10);
        var amount = item.Redeemable.HasGems ? I2Loc.Get("Store/GEMS_COUNT", ProductPlace.Number(item.Redeemable.Gems)) : I2Loc.Get("Store/COINS_COUNT", ProductPlace.Number(item.Redeemable.Coins));
        var label = place.AddPaper(above: 4).At(Point.Bottom, HeapShelves.Narrowest - Space.One, ProductPlace.LabelHeight);
        label.Stacked(Axis.Vertical, 2, new Margins(Space.Half)).Align = Point.Centre;
        label.AddTitle(amount, align: TextAlign.Centre).OneLine();
        ProductPlace.AddPrice(label, item.Cost);
        var button = place.Pressable(() => RoutineManager.Start(_ => StoreManager.Existing.Purchase(item, ProductDetailInitializationData.StoreType.Currency)));
        button.Label = $"{amount} {ProductPlace.TextOf(item.Cost)}";
    }
}

/// <summary>Heaps side by side on boards: two, or as many as there is room for.</summary>
sealed class HeapShelves : Component, ISizeWatcher
{
    public const float Narrowest = 300, Heap = 230;
    // a heap's picture ends a little below it
    const float Stands = Heap - 36, Height = Stands + ProductPlace.LabelHeight + Space.One, Gap = Space.OneAndHalf;

    readonly List<SceneObject> places = [], boards = [];

    public SceneObject AddPlace(string name)
    {
        places.Add(Owner.New(name));
        return places[^1];
    }

    protected override void OnStart() => OnSizeChanged();

    public void OnSizeChanged()
    {
        if (Transform.Width <= 0) return;
        var columns = Math.Clamp(places.Count, 1, Math.Max(2, (int)(Transform.Width / Narrowest)));
        var rows = (places.Count + columns - 1) / columns;
        Owner.Asks(height: rows * (Height + Gap));
        while (boards.Count < rows)
        {
            boards.Add(ShelfRow.AddBoard(Owner));
            boards[^1].MoveToBack();
        }
        for (var i = 0; i < boards.Count; i++)
        {
            boards[i].SetActive(i < rows);
            boards[i].Top(ShelfRow.Board, i * (Height + Gap) + Stands, -Space.Table, -Space.Table);
        }
        var width = Transform.Width / columns;
        for (var i = 0; i < places.Count; i++) places[i].At(Point.TopLeft, width, Height, i % columns * width, -(i / columns) * (Height + Gap));
    }
}
