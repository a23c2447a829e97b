using Material.Icons;
using Velkor.Engine.Text;
using Velkor.Redemption;
using Velkor.Services;
using Velkor.UI;

namespace Velkor.Stores;

/// <summary>One currency, in heaps of all sizes.</summary>
public sealed class CurrencyScreen : Component
{
    const float Width = 290, Heap = 230, LooksForPrices = 10;

    /// <summary>The one that is seen. When one leads to the next, that one comes before the first has gone.</summary>
    static readonly RunSlot<CurrencyScreen> seen = new();

    ContentArea area = null!;

    /// <param name="subtype">By which its shelf is found.</param>
    public static void Build(SceneObject screen, string subtype)
    {
        StoreScreen.AddWall(screen);
        var hasFilms = subtype == CurrencyStoreHelper.COINS_SUBTYPE && FeatureStateSettings.GetFeatureState(FeatureStateSettings.FEATURE_KEY_ADS) == FeatureState.On;
        var made = screen.Add<CurrencyScreen>();
        made.area = ContentArea.Page(screen, token => made.Fetch(subtype, token), (page, products) => Fill(page, products, hasFilms));
    }

    protected override void OnEnable()
    {
        this.HearWhileActive<ProductPurchasedEvent>(_ => area.Reload());
        // what was paid before may come by itself
        this.HearWhileActive<RedemptionAcquiredEvent>(_ => area.Renew());
        seen.Value = this;
        ProfileManager.Instance?.ToggleProfileHeaderCurrencyButton(false);
    }

    protected override void OnDisable()
    {
        if (seen.Value != this) return;
        seen.Value = null;
        ProfileManager.Instance?.ToggleProfileHeaderCurrencyButton(true);
    }

    async Task<ServiceResult<List<Product>>> Fetch(string subtype, CancellationToken token)
    {
        // without prices there is nothing to decide by, and they may be had in a moment; offers for gems or coins are seen all the same
        area.RefreshInterval = await IapManager.Existing.InitializePurchasingAsync() ? null : LooksForPrices;
        return (await StoreService.Instance.FetchStore(StoreService.TypeCurrency, token))
            .Select(store => store.Categories.Where(category => category.Data.InternalTag == subtype).SelectMany(static category => category.Products).ToList());
    }

    static void Fill(SceneObject page, List<Product> products, bool hasFilms)
    {
        var items = products.SelectMany(static product => product.StoreItems.Select(item => (product, item))).ToList();
        page.Get<PaddingLimit>()!.Widest = Math.Clamp((items.Count + Convert.ToInt32(hasFilms)) * (Width + Space.Three) - Space.Three, Space.Column, Space.Table);
        // a heap's picture ends a little below it
        var shelves = Shelves.Make(page, Width, stands: Heap - 36);
        foreach (var (product, item) in items) AddHeap(shelves.AddPlace(item.Id), product, item);
        if (hasFilms) AddFilm(shelves.AddPlace("Film"));
        else if (items.Count == 0) page.AddNotice(MaterialIconKind.Storefront, I2Loc.Get("Store/EMPTY_TITLE"), I2Loc.Get("Store/EMPTY_TEXT"));
        if (IapManager.Existing.MoreAt is { } more && products.Exists(static product => product.StoreItems.Any(static item => item.IsIap)))
            page.AddQuietText(I2Loc.Get("Store/PURSE", IapManager.Money(IapManager.Existing.Purse), IapManager.DayOf(more)), align: TextAlign.Centre);
    }

    static void AddHeap(SceneObject place, Product product, StoreItem item)
    {
        var amount = ProductPlace.GoodsOf(item);
        var (heap, label) = AddHeap(place, product.Data.Image, amount);
        ProductPlace.AddPrice(label, item.Cost);
        var button = place.Pressable(() => RoutineManager.Start(_ => StoreManager.Existing.Purchase(item, ProductDetailInitializationData.StoreType.Currency, pack: heap)));
        button.Label = $"{amount} {ProductPlace.TextOf(item.Cost)}";
    }

    /// <summary>Who has too little can have some without paying.</summary>
    static void AddFilm(SceneObject place)
    {
        var name = I2Loc.Get("Store/FREE_COINS");
        AddHeap(place, "coins-1", name).Label.AddText(I2Loc.Get("Store/FREE_COIN_VIDEOS"), align: TextAlign.Centre, weight: Kit.Bold).OneLine();
        place.Pressable(StoreScreen.ShowFreeCoinsMenu).Label = name;
    }

    static (Thing Heap, SceneObject Label) AddHeap(SceneObject place, string? image, string name)
    {
        var heap = place.AddThing(URLs.GetStoreProductImageUrl(image), Heap, Heap, Point.Top, above: 10);
        var label = place.AddPaper(above: 4).At(Point.Bottom, Width, ProductPlace.LabelHeight, 0, Space.Half);
        label.Stacked(Axis.Vertical, 2, new Margins(Space.Half)).Align = Point.Centre;
        label.AddTitle(name, align: TextAlign.Centre).OneLine();
        return (heap, label);
    }
}
