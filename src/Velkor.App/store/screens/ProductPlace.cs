using Velkor.Engine.Text;
using Velkor.UI;

namespace Velkor.Stores;

/// <summary>A pack as it stands on a shelf: its stickers, its name and its price. What cannot be had stays, grey.</summary>
static class ProductPlace
{
    public const float Width = 212, Height = 330 + LabelHeight;
    /// <summary>With two lines for a name: the set, and what tells its packs apart.</summary>
    public const float LabelHeight = 122;
    const float PackWidth = 204, PackHeight = 306;

    public static void Build(SceneObject place, Product product, Action opened)
    {
        var isGone = !product.IsAvailable;
        var pack = place.AddThing(URLs.GetStoreProductImageUrl(product.Data.Image), PackWidth, PackHeight, Point.Top, above: 8);
        pack.Grey = isGone ? 0.85f : 0;
        if (!isGone && (product.IsNew || product.IsExpiringSoon)) place.AddSticker(I2Loc.Get(product.IsNew ? "Store/NEW" : "Store/LAST_CHANCE"), 92, Point.TopRight, 14, -212);
        var label = place.AddPaper(above: 4).At(Point.Bottom, Width, LabelHeight, 0, Space.Half);
        label.Stacked(Axis.Vertical, 2, new Margins(Space.Half)).Align = Point.Centre;
        var lines = (product.Data.Name ?? "").Split(": ", 2);
        var name = label.AddText(string.Join('\n', lines), TypeSize.Small, align: TextAlign.Centre, weight: Kit.Bold);
        (name.MaxLines, name.SmallestFontSize) = (lines.Length, 16);
        if (isGone) label.AddText(I2Loc.Get(product.ReasonItIsGone), TypeSize.Small, Theme.Paper.Bad, TextAlign.Centre, Kit.Bold).OneLine();
        else AddPrice(label, product.StoreItems[0].Cost);
        var button = place.Pressable(opened);
        button.Label = $"{product.Data.Name} {(isGone ? I2Loc.Get(product.ReasonItIsGone) : TextOf(product.StoreItems[0].Cost))}";
        button.Colors = null;
    }

    public static SceneObject AddPrice(SceneObject place, CurrencyCostData cost, float size = TypeSize.Body) =>
        cost.Gems > 0 ? place.AddCost("gem", Number(cost.Gems), size)
        : cost.Coins > 0 ? place.AddCost("coin", Number(cost.Coins), size)
        : place.AddCost("", TextOf(cost), size);

    /// <summary>What an offer brings, in a few words: the name of its pack, or an amount.</summary>
    public static string GoodsOf(StoreItem item) =>
        item.Redeemable.PackDefinitions.Values.FirstOrDefault()?.Title is { Length: > 0 } pack ? pack
        : item.Redeemable.HasGems ? I2Loc.Get("Store/GEMS_COUNT", Number(item.Redeemable.Gems))
        : I2Loc.Get("Store/COINS_COUNT", Number(item.Redeemable.Coins));

    public static string TextOf(CurrencyCostData cost) =>
        cost.Gems > 0 ? I2Loc.Get("Store/GEMS_COUNT", Number(cost.Gems))
        : cost.Coins > 0 ? I2Loc.Get("Store/COINS_COUNT", Number(cost.Coins))
        : cost.IsIap ? cost.Price is { Length: > 0 } price ? price : I2Loc.Get("Store/CANNOT_ACCESS_GOOGLE_ACCOUNT_MSG")
        : I2Loc.Get("Common/Free");

    public static string Number(int amount) => amount.ToString("N0", CultureUtility.Current);
}

/// <summary>A shelf: as many products as stand side by side, with their feet on the board.</summary>
sealed class ShelfRow : Component, ISizeWatcher
{
    /// <summary>How thick a board is.</summary>
    public const float Board = 28;

    readonly List<SceneObject> places = [];
    SceneObject row = null!, board = null!;

    public static ShelfRow Make(SceneObject page, IReadOnlyList<Product> products, Action<Product> opened)
    {
        var item = page.New("Shelf").Asks(height: ProductPlace.Height);
        var shelf = item.Add<ShelfRow>();
        shelf.board = AddBoard(item);
        shelf.Reach(Space.Table);
        shelf.row = item.New("Products").Fill();
        foreach (var product in products)
        {
            var place = shelf.row.New(product.Id);
            ProductPlace.Build(place, product, () => opened(product));
            shelf.places.Add(place);
        }
        return shelf;
    }

    public static SceneObject AddBoard(SceneObject parent)
    {
        var board = parent.AddPanel("Board", Color.Parse("#7A4A38"), 0, 10);
        board.Get<Panel>()!.LowerColor = Color.Parse("#3C2320");
        return board;
    }

    /// <summary>How far the board goes on to the left. To the right it ends at the wall.</summary>
    public void Reach(float left) => board.Bottom(Board, ProductPlace.LabelHeight, -left, -Space.Table);

    protected override void OnStart() => OnSizeChanged();

    public void OnSizeChanged()
    {
        if (Transform.Width <= 0) return;
        var count = Math.Max(1, (int)((Transform.Width + Space.One) / (ProductPlace.Width + Space.One)));
        var gap = count == 1 ? 0 : (Transform.Width - count * ProductPlace.Width) / (count - 1);
        for (var i = 0; i < places.Count; i++)
        {
            places[i].SetActive(i < count);
            places[i].At(Point.TopLeft, ProductPlace.Width, ProductPlace.Height, i * (ProductPlace.Width + Math.Min(gap, Space.Six)));
        }
    }
}

/// <summary>An offer above its shelf, or beside it where there is room.</summary>
sealed class OfferFront : Component, ISizeWatcher
{
    const float SideBySideFrom = 1200;

    StackGroup group = null!;

    public ShelfRow? Shelf { get; set; }

    public static OfferFront Make(SceneObject page)
    {
        var item = page.New("Front");
        var group = item.Stacked(Axis.Vertical, Space.OneAndHalf);
        return item.Add(new OfferFront { group = group });
    }

    public void OnSizeChanged()
    {
        var isBeside = Transform.Width >= SideBySideFrom;
        (group.Direction, group.Spacing) = isBeside ? (Axis.Horizontal, Space.Three) : (Axis.Vertical, Space.OneAndHalf);
        Shelf?.Reach(isBeside ? Space.One : Space.Table);
    }
}
