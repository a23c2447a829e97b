using Velkor.Engine.Text;
using Velkor.Home;
using Velkor.Services;
using Velkor.UI;

namespace Velkor.Stores;

/// <summary>What the store offers at home, one product after the other, each with its tiers. A tier opens in a tray, the rest leads to the product's page.</summary>
sealed class HomeOffers : HomeShelf<List<Product>>
{
    const int Most = 15;
    const float DotsHeight = 40;

    /// <summary>The offer that was seen last. Home is built anew when somebody comes back from another place.</summary>
    static readonly RunSlot<string> lastSeen = new();

    SceneObject content = null!;
    SnapScrollView carousel = null!;
    NotchedScrollbar dots = null!;
    DPMPopupController? tray;
    List<Product> offered = [];
    string? shownItem;

    public static void Build(SceneObject shelf)
    {
        var content = shelf.AddColumn(Space.Half, name: "Offers");
        content.AddShelfTitle("").Localized("Home/SPOTLIGHT_CAMPAIGNS");
        var made = new HomeOffers { content = content };
        var room = content.New("Products").Asks(height: HomeOffer.Height);
        made.dots = NotchedScrollbar.Make(content);
        made.dots.Owner.Asks(height: DotsHeight);
        made.carousel = room.AddCarousel(static _ => { }, made.Fill, static cell => cell.Clear(), spacing: Space.One, bar: made.dots);
        made.carousel.CellSelected.Add(index =>
        {
            if (index >= 0) lastSeen.Value = made.offered[index].Id;
        });
        shelf.Add(made);
        content.SetActive(false);
    }

    protected override HomeChange ChangedBy => HomeChange.Grant | HomeChange.Purchase;

    protected override Task<ServiceResult<List<Product>>> Ask(CancellationToken token) => StoreService.Instance.FetchDPM(token);

    void Fill(SceneObject cell, int index)
    {
        var product = offered[index];
        cell.Clear();
        // another week has other offers, also for somebody who sits at home meanwhile
        HomeOffer.Make(cell, product, () => OpenProduct(product), item => Choose(product, item), product.IsExpired ? null : Forget);
    }

    protected override void Show(List<Product> found)
    {
        offered = [.. found.Where(static product => product.IsAvailable && product.IsValidForUser).Take(Most)];
        content.SetActive(offered.Count > 0);
        carousel.Init(offered.Count, Math.Max(0, offered.FindIndex(static product => product.Id == lastSeen.Value)), isRing: offered.Count > 2);
        dots.Owner.SetActive(offered.Count > 1);
        // a tray that stands open shows what has changed, and goes with what is gone
        if (tray is not { Owner.IsActive: true } open) return;
        if (Find(shownItem) is var (product, item)) ShowTray(product, item);
        else open.Hide();
    }

    (Product Product, StoreItem Item)? Find(string? id)
    {
        foreach (var product in offered)
            if (product.StoreItems.FirstOrDefault(item => item.Id == id) is { } item) return (product, item);
        return null;
    }

    static void OpenProduct(Product product)
    {
        AnalyticsManager.Instance?.Track("dpm.view_product", "product_id", product.Id);
        Navigator.Open(LayoutDefinitions.GetProductDetailScreen(new ProductDetailInitializationData(product, ProductDetailInitializationData.StoreType.DPM_Details)));
    }

    void Choose(Product product, StoreItem item)
    {
        AnalyticsManager.Instance?.Track("dpm.view_product_item", "product_id", product.Id, "store_id", item.Id, "product_item_label", item.Data.DpmLabel);
        ShowTray(product, item);
    }

    void ShowTray(Product product, StoreItem item)
    {
        tray ??= PopupTray.Add(Owner.GetAbove<HomeScreenController>()!.Owner, new DPMPopupController());
        shownItem = item.Id;
        tray.Show(item, Purchase, !product.IsExpired);
    }

    void Purchase(StoreItem item) => RoutineManager.Start(async _ =>
    {
        if (await StoreManager.Existing.Purchase(item, ProductDetailInitializationData.StoreType.DPM) && tray.Live() is { } shown) shown.Hide();
    });
}

/// <summary>One product on the table at home.</summary>
static class HomeOffer
{
    public const float Height = 272;
    const float PackWidth = 168, PackHeight = 252;

    /// <param name="ended">Called when its time is over.</param>
    public static void Make(SceneObject shelf, Product product, Action opened, Action<StoreItem> chosen, Action? ended)
    {
        var item = shelf.New(product.Id).Fill();
        var panel = item.AddPanel("Ground", Color.Parse("#7A2038"), 24, 8).Fill();
        panel.Get<Panel>()!.LowerColor = Color.Parse("#3E1020");
        panel.AddRays(Color.Parse("#FF7A5C").WithAlpha(0.4f), Point.Right, -108);
        var button = item.Pressable(opened);
        (button.Label, button.Colors) = (product.Data.Name ?? "", null);
        item.AddThing(URLs.GetStoreProductImageUrl(product.Data.Image), PackWidth, PackHeight, Point.Right, -Space.OneAndHalf, 0, 6, 16);
        var words = item.New("Words").Fill(28, 22, PackWidth + Space.Four, 120);
        words.Stacked(Axis.Vertical, Space.One).Align = Point.TopLeft;
        var name = words.AddHeadline(product.Data.Name ?? "", 50).OneLine();
        name.SmallestFontSize = TypeSize.Body;
        if (product.Data.ExpirationDate is { } end)
        {
            var line = words.AddRow();
            line.Get<StackGroup>()!.Align = Point.Left;
            var time = line.AddNote("", size: TypeSize.Small);
            time.Owner.Add(new TimerView { DefaultColor = Theme.Paper.Bad }).StartTimer(end, I2Loc.Get("Store/ENDS_IN"), I2Loc.Get("Common/Expired"), ended);
        }
        var tiers = item.New("Tiers").Bottom(86, 24, 28, PackWidth + Space.Three);
        var row = tiers.Stacked(Axis.Horizontal, Space.One);
        row.Align = Point.Left;
        var marks = new Dictionary<StoreItem, SceneObject>();
        foreach (var offer in product.StoreItems.Where(static offer => offer.Data.DpmEnabled)) marks[offer] = AddTier(tiers, offer, Choose);
        Mark();

        void Choose(StoreItem offer)
        {
            ChosenOffer.Keep(offer);
            Mark();
            chosen(offer);
        }

        void Mark()
        {
            foreach (var (offer, mark) in marks)
            {
                mark.SetActive(offer == ChosenOffer.Of(product));
                mark.Parent!.Get<Button>()!.Value = mark.ActiveSelf ? "selected" : "";
            }
        }
    }

    /// <returns>What is seen around it when it was the last to be looked at.</returns>
    static SceneObject AddTier(SceneObject tiers, StoreItem offer, Action<StoreItem> chosen)
    {
        var tier = tiers.New(offer.Id).Asks(0, 86, flexibleWidth: 1).AsPaper(above: 4);
        tier.Stacked(Axis.Vertical, 2, new Margins(Space.Half)).Align = Point.Centre;
        var foil = tier.AddFoilStrip(DPMProductInfoSO.GetColor(offer.Data.DpmLabel)).Top(8);
        foil.Add<LayoutElement>().IgnoreLayout = true;
        var name = tier.AddText(I2Loc.Get($"DPM/{offer.Data.DpmLabel}"), TypeSize.Small, align: TextAlign.Centre, weight: Kit.Bold).OneLine();
        name.SmallestFontSize = 16;
        if (offer.IsAvailable) ProductPlace.AddPrice(tier, offer.Cost, TypeSize.Small);
        else tier.AddText(I2Loc.Get(offer.ReasonItIsGone), TypeSize.Small, Theme.Paper.Bad, TextAlign.Centre, Kit.Bold).OneLine().SmallestFontSize = 15;
        tier.Pressable(() => chosen(offer)).Label = $"{ProductScreen.NameOf(offer)} {ProductPlace.TextOf(offer.Cost)}";
        var mark = tier.New("Chosen").Fill();
        mark.Add<LayoutElement>().IgnoreLayout = true;
        mark.Add(new Panel { Color = Color.Clear, LineColor = Theme.Paper.Text, LineWidth = 4 });
        return mark;
    }
}
