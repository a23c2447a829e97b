using Velkor.Engine.Text;
using Velkor.UI;

namespace Velkor.Stores;

/// <summary>An offer that ends soon: how long it is there, and how many are left where there are only so many.</summary>
static class OfferPanel
{
    const float Height = 328;

    /// <param name="ended">Called when its time is over.</param>
    public static void Make(SceneObject page, Product product, Action opened, Action? ended)
    {
        var item = page.New("Offer").Asks(0, Height + Space.Three, flexibleWidth: 1);
        var panel = item.AddPanel("Ground", Color.Parse("#2B1250"), 24, 10).Fill(0, Space.Three);
        panel.Get<Panel>()!.LowerColor = Color.Parse("#120A2A");
        panel.AddRays(Color.Parse("#C23FA0").WithAlpha(0.6f), Point.Right, -140);
        var offer = product.StoreItems[0];
        item.AddThing(URLs.GetStoreProductImageUrl(product.Data.Image), 232, 348, Point.Right, -Space.OneAndHalf, 8, 7, 20);
        ProductPlace.AddSticker(item, product, 108, Point.BottomRight, -236, -6);

        var words = panel.New("Words").Fill(28, 28, 262, Space.OneAndHalf);
        words.Stacked(Axis.Vertical, Space.One).ExpandWidth = false;
        var name = words.AddHeadline(product.Data.Name ?? "", TypeSize.Headline);
        (name.MaxLines, name.SmallestFontSize) = (2, TypeSize.Body);
        var ticket = words.AddPaper(PaperCut.Ticket).Asks(height: 68, flexibleHeight: 0);
        ticket.Stacked(Axis.Horizontal, Space.Half, new Margins(20, Space.Half)).Align = Point.Centre;
        // the count is never cut: the time makes room for it
        var time = ticket.AddText("", TypeSize.Small, Theme.Paper.Bad, TextAlign.Centre, Kit.Bold).OneLine();
        time.SmallestFontSize = 16;
        if (product.Data.ExpirationDate is { } end) time.Owner.Add(new TimerView { DefaultColor = Theme.Paper.Bad }).StartTimer(end, I2Loc.Get("Store/ENDS_IN"), I2Loc.Get("Common/Expired"), ended);
        if (offer.Redeemable.ShowCount)
        {
            ticket.AddFold();
            var left = ticket.AddText($"{I2Loc.Get("Store/STORE_ITEMS_REMAINING")} {offer.Redeemable.RemainingCount}", TypeSize.Small, weight: Kit.Bold).OneLine();
            left.Owner.Asks(width: left.Measure(Axis.Horizontal).Preferred);
        }
        AddPrice(panel, product);
        var button = item.Pressable(opened);
        button.Label = $"{product.Data.Name} {ProductPlace.LowestPriceOf(product)}";
        button.Colors = null;
    }

    static void AddPrice(SceneObject panel, Product product)
    {
        var price = panel.AddPaper().At(Point.BottomLeft, 210, 68, 28, 28);
        price.Stacked(Axis.Horizontal, 0).Align = Point.Centre;
        ProductPlace.AddLowestPrice(price, product);
    }
}
