using Material.Icons;
using Velkor.Adverts;
using Velkor.Services;
using Velkor.UI;

namespace Velkor.Stores;

/// <summary>A kiosk: what ends soon in front, everything else on shelves. With products of its own it shows one shelf as a whole.</summary>
public sealed class StoreScreen : Component
{
    const int MostOnShelf = 9;

    ContentArea area = null!;

    public static void Build(SceneObject screen, StoreInitializationData opened)
    {
        AddWall(screen);
        if (opened is not { Products: null, Shelf: null })
        {
            AnalyticsManager.Instance?.TrackEvent(opened.Products is null ? "store.view_category" : "store.view_dynamic");
            ContentArea shelf = null!;
            // what is left may have changed whenever somebody comes back from buying
            shelf = ContentArea.Page(screen, token => FetchShelf(opened, token), (page, found) =>
            {
                FillShelf(page, found, opened);
                shelf.RefreshInterval = SecondsLeft(found);
            }, static _ => false);
            return;
        }
        var made = screen.Add<StoreScreen>();
        made.area = ContentArea.Page(screen, token => StoreService.Instance.FetchStore(StoreService.TypeFront, token), made.Fill);
        made.area.Head = screen.New("Way back").At(Point.TopLeft, Space.Touch, Space.Touch, Space.Half, -Awning.Height - Space.Half);
        WayBack.Make(made.area.Head);
        screen.AddAwning();
    }

    /// <summary>What stands behind all that is for sale.</summary>
    internal static void AddWall(SceneObject screen) => screen.AddWall(Color.Parse("#5A2238"), Theme.Current.Background, Color.Parse("#FFB45A").WithAlpha(0.3f));

    protected override void OnEnable()
    {
        this.HearWhileActive<ProductPurchasedEvent>(_ => area.Reload());
        AnalyticsManager.Instance?.TrackEvent("store.view_store_front");
    }

    // a shelf has other products in another week
    static async Task<ServiceResult<IReadOnlyList<Product>>> FetchShelf(StoreInitializationData opened, CancellationToken token) => opened.Products is { } products
        ? (await StoreService.Instance.FetchProducts(products.Select(static product => product.Id), token)).Select(static found => (IReadOnlyList<Product>)found)
        : (await StoreService.Instance.FetchStore(StoreService.TypeFront, token)).Select(store => store.Categories.FirstOrDefault(category => category.Id == opened.Shelf)?.Products ?? []);

    /// <summary>Until the first of the offers has ended, and another one lies there.</summary>
    static float? SecondsLeft(IReadOnlyList<Product> products) =>
        (float?)(products.Where(static product => !product.IsExpired).Min(static product => product.Data.ExpirationDate) - AppRun.Current.Clock.GetUtcNow().UtcDateTime)?.TotalSeconds + 1;

    void Fill(SceneObject page, Store store)
    {
        page.Get<PaddingLimit>()!.Widest = Space.Table;
        page.New("Awning's room").Asks(height: Awning.Height - Space.One);
        var head = page.AddRow(Space.One).Asks(height: Space.Touch);
        WayBack.Make(head);
        var title = head.AddHeadline("", 64);
        title.Localized("NavMenu/STORE").OneLine().Owner.Asks(0, flexibleWidth: 1);
        title.SmallestFontSize = TypeSize.Body;
        AddPill(head, FeatureStateSettings.FEATURE_KEY_ADS, "coin", "Store/FREE_COINS", ShowFreeCoinsMenu);
        AddPill(head, FeatureStateSettings.FEATURE_KEY_CURRENCY_STORE, "gem", "Store/GET_MORE", static () => CurrencyStoreHelper.Navigate(CurrencyStoreHelper.GEMS_SUBTYPE));
        if (!store.GetAllProducts.Any())
        {
            page.AddNotice(MaterialIconKind.Storefront, I2Loc.Get("Store/EMPTY_TITLE"), I2Loc.Get("Store/EMPTY_TEXT"));
            return;
        }
        foreach (var category in store.Categories.Where(static category => category.Products.Count > 0))
        {
            // what is gone is no reason to come in
            if (category.Products.FirstOrDefault(static product => product is { DoesExpire: true, IsAvailable: true }) is { } limited)
            {
                var front = OfferFront.Make(page);
                // another week has other offers, also for somebody who stands here meanwhile
                OfferPanel.Make(front.Owner, limited, () => Open(limited), limited.IsExpired ? null : area.Renew);
                var others = category.Products.Where(product => product != limited).OrderBy(static product => !product.IsAvailable);
                front.Shelf = AddShelf(front.Owner.AddColumn(Space.OneAndHalf, name: "Beside the offer").Asks(0, flexibleWidth: 1), category, others);
            }
            else AddShelf(page, category, category.Products);
        }
    }

    static Shelves AddShelf(SceneObject place, Category category, IEnumerable<Product> products)
    {
        place.AddShelfTitle(category.Name, "Store/SEE_ALL", () => Navigator.Open(LayoutDefinitions.GetStoreShelfScreen(new StoreInitializationData(Title: category.Data.Name ?? "", Shelf: category.Id))));
        return AddProducts(place, products.Take(MostOnShelf), Open, mostBoards: 1);
    }

    static Shelves AddProducts(SceneObject page, IEnumerable<Product> products, Action<Product> open, int mostBoards = int.MaxValue)
    {
        var shelves = Shelves.Make(page, ProductPlace.Width, ProductPlace.Stands, mostBoards, ProductPlace.Widest);
        foreach (var product in products) ProductPlace.Build(shelves.AddPlace(product.Id), product, () => open(product));
        return shelves;
    }

    static void FillShelf(SceneObject page, IReadOnlyList<Product> products, StoreInitializationData opened)
    {
        page.Get<PaddingLimit>()!.Widest = float.MaxValue;
        page.AddHeadline(Category.NameOf(opened.Title), 64).OneLine();
        AddProducts(page, products.OrderBy(static product => !product.IsAvailable), opened.CardIds is { } cards ? product => OpenFor(cards, product) : Open);
        if (products.Count == 0) page.AddNotice(MaterialIconKind.Storefront, I2Loc.Get("Store/EMPTY_TITLE"), I2Loc.Get("Store/EMPTY_TEXT"));
    }

    static void Open(Product product) => Open(product, ProductDetailInitializationData.StoreType.Store);

    static void OpenFor(IReadOnlyList<string> cards, Product product)
    {
        AnalyticsManager.Instance?.Track("dynamic_store.selected_set", "product_id", product.Id, "card_id", cards[0]);
        Open(product, ProductDetailInitializationData.StoreType.Dynamic);
    }

    static void Open(Product product, ProductDetailInitializationData.StoreType from)
    {
        AnalyticsManager.Instance?.TrackStoreEvent("store.view_product", product.CategoryId, product.Id, $"{from}", "");
        Navigator.Open(LayoutDefinitions.GetProductDetailScreen(new ProductDetailInitializationData(product, from)));
    }

    static void AddPill(SceneObject row, string feature, string thing, string term, Action pressed)
    {
        var state = FeatureStateSettings.GetFeatureState(feature);
        if (state == FeatureState.Off) return;
        var pill = row.AddPanel(thing, Color.White.WithAlpha(0.14f), 38).Asks(height: 76);
        pill.Stacked(Axis.Horizontal, Space.Half, new Margins(Space.One, 0, Space.OneAndHalf, 0)).Align = Point.Centre;
        pill.AddThing(URLs.GetPropImageUrl(thing), 44, 44, above: 2);
        pill.AddText("", TypeSize.Small, weight: Kit.Bold).OneLine().Localized(term);
        pill.Pressable(pressed).Interactable = state == FeatureState.On;
    }

    /// <summary>Offers what brings coins without paying.</summary>
    public static void ShowFreeCoinsMenu()
    {
        AnalyticsManager.Instance?.TrackEvent("store.view_free_coins");
        PopupManager.Instance?.ShowConfigurablePopup(new(I2Loc.Get("Store/FREE_COINS"), I2Loc.Get("Store/FREE_COINS_TEXT"), static () => { },
        [
            new(I2Loc.Get("Common/Cancel"), null, PopupButtonData.Style.Muted, TriggerOnBack: true),
            new(I2Loc.Get("Store/FREE_COIN_VIDEOS"), static () => AdUnitsProvider.Watch(AdPlacement.DefaultRewardedVideo)),
        ])
        {
            Thing = URLs.GetStoreProductImageUrl("coins-2"),
        });
    }
}
