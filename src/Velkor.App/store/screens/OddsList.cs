using Velkor.Collectibles;
using Velkor.Engine.Text;
using Velkor.Packs;
using Velkor.UI;

namespace Velkor.Stores;

/// <summary>How likely each version is, on strips of its own foil, the rarest first: the very odds by which packs are filled.</summary>
static class OddsList
{
    const float StripHeight = 46, CardWidth = 42;

    public static void Make(SceneObject page, PackDefinitionModel pack, IReadOnlyList<CollectibleModel> cards)
    {
        if (pack.ParallelBuckets is not { Count: > 0 } buckets) return;
        page.AddText(I2Loc.Get("Store/ODDS"), weight: Kit.Bold);
        var list = page.AddColumn(10, new Margins(0, 0, 0, Space.Two), "Odds");
        foreach (var bucket in buckets.OrderBy(static bucket => bucket.bucketEntryOdds))
        {
            var version = CollectibleManager.Instance?.GetParallel(bucket.parallelID);
            var strip = list.AddFoilStrip(version?.Color ?? Color.Parse("#D9CDB4")).Asks(height: StripHeight);
            if (cards.FirstOrDefault(card => card.ParallelId == bucket.parallelID) is { } card)
                strip.New("Card").Laid(Point.Left, CardWidth, CardWidth * CardPlace.Shape, Space.One, 4, -5).AddCardPlace(CardWidth).Show(card);
            strip.AddTitle(bucket.name ?? "", TypeSize.Body).OneLine().Owner.Fill(90, 0, 160, 0);
            strip.AddText(Percent(bucket.bucketEntryOdds), TypeSize.Small, align: TextAlign.Right, weight: Kit.Bold).OneLine().Owner.Fill(200, 0, Space.OneAndHalf, 0);
        }
    }

    static string Percent(float odds) => (odds * 100).ToString("0.##", CultureUtility.Current) + " %";
}
