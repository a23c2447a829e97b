using System.Numerics;
using Velkor.Engine.Text;
using Velkor.UI;

namespace Velkor.Stores;

/// <summary>A pack as it stands on a shelf: its stickers, its name and its price. What cannot be had stays, grey.</summary>
static class ProductPlace
{
    public const float Width = 216, Widest = 248, Stands = 302;
    /// <summary>With two lines for a name: the set, and what tells its packs apart.</summary>
    public const float LabelHeight = 122;
    const float PackWidth = 204, PackHeight = 306;

    public static void Build(SceneObject place, Product product, Action opened)
    {
        var isGone = !product.IsAvailable;
        var pack = place.AddThing(URLs.GetStoreProductImageUrl(product.Data.Image), PackWidth, PackHeight, Point.Top, above: 8);
        pack.Grey = isGone ? 0.85f : 0;
        if (!isGone) AddSticker(place, product, 92, Point.Top, 76, -212);
        var label = place.AddPaper(above: 4).Bottom(LabelHeight, Space.Half);
        label.Stacked(Axis.Vertical, 2, new Margins(6, Space.Half)).Align = Point.Centre;
        var lines = (product.Data.Name ?? "").Split(": ", 2);
        var name = label.AddText(string.Join('\n', lines), TypeSize.Small, align: TextAlign.Centre, weight: Kit.Bold);
        (name.MaxLines, name.SmallestFontSize) = (lines.Length, 16);
        if (isGone) label.AddText(I2Loc.Get(product.ReasonItIsGone), TypeSize.Small, Theme.Paper.Bad, TextAlign.Centre, Kit.Bold).OneLine();
        else AddLowestPrice(label, product);
        var button = place.Pressable(opened);
        button.Label = $"{product.Data.Name} {(isGone ? I2Loc.Get(product.ReasonItIsGone) : LowestPriceOf(product))}";
        button.Colors = null;
        // these stand at the edges of their shelf
        place.Get<FocusRing>()!.Inset = Space.Half;
    }

    /// <summary>Says that a product is new, or soon gone; most need no sticker.</summary>
    public static void AddSticker(SceneObject place, Product product, float size, Vector2 point, float x, float y)
    {
        if (product.IsNew || product.IsExpiringSoon) place.AddSticker(I2Loc.Get(product.IsNew ? "Store/NEW" : "Store/LAST_CHANCE"), size, point, x, y);
    }

    /// <summary>What somebody needs at least to have something of it.</summary>
    public static string LowestPriceOf(Product product) => product.StoreItems.Count > 1 ? $"{I2Loc.Get("Store/FROM")} {TextOf(product.Cheapest.Cost)}" : TextOf(product.Cheapest.Cost);

    /// <inheritdoc cref="LowestPriceOf"/>
    public static void AddLowestPrice(SceneObject label, Product product)
    {
        var row = label.AddRow(6, name: "Price");
        row.Get<StackGroup>()!.Align = Point.Centre;
        if (product.StoreItems.Count > 1) row.AddQuietText(I2Loc.Get("Store/FROM")).OneLine();
        AddPrice(row, product.Cheapest.Cost);
    }

    public static SceneObject AddPrice(SceneObject place, CurrencyCostData cost, float size = TypeSize.Body) =>
        cost.Gems > 0 ? place.AddCost("gem", UIUtility.FormatRoundedNumber(cost.Gems), size)
        : cost.Coins > 0 ? place.AddCost("coin", UIUtility.FormatRoundedNumber(cost.Coins), size)
        : place.AddCost("", TextOf(cost), size);

    /// <summary>What an offer brings, in a few words: the name of its pack, or an amount.</summary>
    public static string GoodsOf(StoreItem item) =>
        item.Redeemable.PackDefinitions.Values.FirstOrDefault()?.Title is { Length: > 0 } pack ? item.IsLooseCard ? I2Loc.Get("Store/ONE_CARD_OF", pack) : pack
        : item.Redeemable.UnlockedCustomizationIdsOfType("avatar") is [var face, ..] ? Customization.CustomizationManager.Existing.NameOf(face)
        : item.Redeemable.HasGems ? I2Loc.Get("Store/GEMS_COUNT", UIUtility.FormatRoundedNumber(item.Redeemable.Gems))
        : I2Loc.Get("Store/COINS_COUNT", UIUtility.FormatRoundedNumber(item.Redeemable.Coins));

    public static string TextOf(CurrencyCostData cost) =>
        cost.Gems > 0 ? I2Loc.Get("Store/GEMS_COUNT", UIUtility.FormatRoundedNumber(cost.Gems))
        : cost.Coins > 0 ? I2Loc.Get("Store/COINS_COUNT", UIUtility.FormatRoundedNumber(cost.Coins))
        : cost.IsIap ? cost.Price is { Length: > 0 } price ? price : I2Loc.Get("Store/CANNOT_ACCESS_GOOGLE_ACCOUNT_MSG")
        : I2Loc.Get("Common/Free");
}
