using Velkor.Home;
using Velkor.Services;
using Velkor.UI;

namespace Velkor.Stores;

/// <summary>On the table at home: a few packs of the store, side by side, and more of them when they are pushed aside.</summary>
sealed class StoreShelf : HomeShelf<List<Product>>, ISizeWatcher
{
    const int MostProducts = 6, MostBeside = 3;
    const float Height = ProductPlace.Stands + ProductPlace.LabelHeight - 14, DotsHeight = 40;

    SceneObject content = null!;
    SnapScrollView pages = null!;
    NotchedScrollbar dots = null!;
    List<Product> products = [];
    int beside = MostBeside;

    public static void Build(SceneObject shelf)
    {
        var content = shelf.AddColumn(Space.Half, name: "Store");
        content.AddShelfTitle("", "Home/VIEW_ALL", OpenStore).Localized("NavMenu/STORE");
        var made = new StoreShelf { content = content };
        var room = content.New("Products").Asks(height: Height);
        made.dots = NotchedScrollbar.Make(content);
        made.dots.Owner.Asks(height: DotsHeight);
        made.pages = room.AddCarousel(static cell => cell.AddRow(Space.Half).Fill(), made.Fill, static cell => cell.Children[0].Clear(), bar: made.dots);
        shelf.Add(made);
        content.SetActive(false);
    }

    protected override HomeChange ChangedBy => HomeChange.Grant | HomeChange.Purchase;

    protected override Task<ServiceResult<List<Product>>> Ask(CancellationToken token) => StoreService.Instance.FetchShowcaseProducts(token);

    protected override void Show(List<Product> found)
    {
        products = [.. found.Where(static product => product.IsValidForUser && product.IsAvailable).DistinctBy(static product => product.Id).Take(MostProducts)];
        ShowPages();
    }

    public void OnSizeChanged()
    {
        var fit = Math.Clamp((int)((Transform.Width + Space.Half) / (ProductPlace.Width + Space.Half)), 1, MostBeside);
        if (fit == beside) return;
        beside = fit;
        ShowPages();
    }

    void ShowPages()
    {
        content.SetActive(products.Count > 0);
        var count = (products.Count + beside - 1) / beside;
        pages.Init(count, Math.Clamp(pages.CurrentIndex, 0, Math.Max(0, count - 1)));
        dots.Owner.SetActive(count > 1);
    }

    void Fill(SceneObject cell, int page)
    {
        var row = cell.Children[0];
        row.Clear();
        row.Get<StackGroup>()!.Align = Point.Top;
        for (var index = page * beside; index < Math.Min(products.Count, (page + 1) * beside); index++)
        {
            var (product, place) = (products[index], index + 1);
            var room = row.New("Place").Asks(0, Height, flexibleWidth: 1);
            ProductPlace.Build(room.New(product.Id).At(Point.Top, ProductPlace.Width, Height), product, () => Open(product, place));
        }
        // the last page may have fewer, which stand below those of the first
        for (var empty = products.Count; empty < (page + 1) * beside; empty++) row.New("Free").Asks(0, Height, flexibleWidth: 1);
    }

    static void OpenStore()
    {
        AnalyticsManager.Instance?.TrackEvent("homescreen.store.view_all");
        Navigator.Open(LayoutDefinitions.GetStoreScreen(), clearStack: true);
    }

    static void Open(Product product, int place)
    {
        AnalyticsManager.Instance?.TrackHomescreen_StoreProductViewed(place, product.CategoryId, product.Id);
        Navigator.Open(LayoutDefinitions.GetProductDetailScreen(new ProductDetailInitializationData(product, ProductDetailInitializationData.StoreType.Spotlight)));
    }
}
