using Velkor.Collectibles;
using Velkor.Packs;
using Velkor.Redemption;
using Velkor.UI;

namespace Velkor.Stores;

/// <summary>How likely each version is, the rarest first: the very odds by which packs are filled.</summary>
static class OddsList
{
    const float StripHeight = 46;

    public static void Make(SceneObject page, PackDefinitionModel pack, IReadOnlyList<CollectibleModel> cards)
    {
        if (pack.ParallelBuckets is not { Count: > 0 } buckets) return;
        page.AddText(I2Loc.Get("Store/ODDS"), weight: Kit.Bold);
        var list = page.AddColumn(10, new Margins(0, 0, 0, Space.Two), "Odds");
        foreach (var bucket in buckets.OrderBy(static bucket => bucket.bucketEntryOdds)) OddsStrip.Make(list, bucket, cards.FirstOrDefault(card => card.ParallelId == bucket.parallelID), StripHeight);
    }
}
