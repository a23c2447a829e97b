using Velkor.Redemption;
using Velkor.UI;

namespace Velkor.Stores;

/// <summary>What an offer brings, in one line: how many cards, and what comes with them.</summary>
public static class DPMProductScrollHeader
{
    /// <returns>Whether there is anything to show.</returns>
    public static bool Show(SceneObject place, Redeemable redeemable)
    {
        var row = place.AddRow(Space.OneAndHalf, name: "What it brings");
        var cards = redeemable.Collectibles.Values.Sum() + redeemable.Packs.Sum(pack => pack.Value * Math.Max(0, redeemable.PackDefinitions.GetValueOrDefault(pack.Key)?.CardCount ?? 0));
        if (cards > 0) row.AddText(I2Loc.GetPlural("Common/CARDS_PLURAL", cards).Replace("{0}", UIUtility.FormatRoundedNumber(cards), StringComparison.Ordinal), weight: Kit.Bold).OneLine();
        if (redeemable.HasGems) row.AddCost("gem", UIUtility.FormatRoundedNumber(redeemable.Gems));
        if (redeemable.HasCoins) row.AddCost("coin", UIUtility.FormatRoundedNumber(redeemable.Coins));
        if (redeemable.HasXP) row.AddCost("", I2Loc.Get("Awards/XP", UIUtility.FormatRoundedNumber(redeemable.XP)));
        return cards > 0 || redeemable.HasGems || redeemable.HasXP || redeemable.HasCoins;
    }
}
