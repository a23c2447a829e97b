using Velkor.Redemption;
using Velkor.UI;

namespace Velkor.Stores;

/// <summary>One offer, wherever it is shown alone: its thing, what it brings, and how many are left.</summary>
static class StoreItemView
{
    const float ThingWidth = 200, ThingHeight = 300, RewardHeight = 180;

    /// <param name="picture">Its thing; without one that of its first pack.</param>
    /// <returns>Its thing, where it has one.</returns>
    public static Thing? Fill(SceneObject page, StoreItem item, string? picture = null)
    {
        var pack = item.Redeemable.PackDefinitions.Values.FirstOrDefault();
        picture ??= pack is null ? null : URLs.GetFullSizePackImageUrl(pack.Image);
        var top = page.New("Offer").Asks(height: ThingHeight + Space.One);
        var thing = picture is null ? null : top.AddThing(picture, ThingWidth, ThingHeight, Point.TopLeft, Space.One, 0, -4, 14);
        var words = top.New("Words").Fill(thing is null ? 0 : ThingWidth + Space.Four);
        words.Stacked(Axis.Vertical, Space.One).Align = Point.Left;
        var name = words.AddHeadline(ProductScreen.NameOf(item) is { Length: > 0 } title ? title : ProductPlace.GoodsOf(item), TypeSize.Headline);
        (name.MaxLines, name.SmallestFontSize) = (2, 28);
        DPMProductScrollHeader.Show(words, item.Redeemable);
        foreach (var line in ProductScreen.LimitsOf(item)) words.AddQuietText(line);
        // a single pack is seen already, and what comes with it has been told
        if (item.Redeemable.NumUniqueItems - Convert.ToInt32(item.Redeemable.HasXP) > 1) page.AddReward(RewardHeight).Show(item.Redeemable);
        return thing;
    }
}
