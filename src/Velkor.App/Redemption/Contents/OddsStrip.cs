using Velkor.Collectibles;
using Velkor.Engine.Text;
using Velkor.Packs;
using Velkor.UI;

namespace Velkor.Redemption;

/// <summary>How likely a version is, on a strip of its own foil.</summary>
static class OddsStrip
{
    const float Percents = 132;

    /// <param name="card">One of that version, to show what it is like.</param>
    public static void Make(SceneObject list, ParallelBucketModel bucket, CollectibleModel? card, float height)
    {
        var version = CollectibleManager.Instance?.GetParallel(bucket.parallelID);
        var strip = list.AddFoilStrip(version?.Color ?? Color.Parse("#D9CDB4")).Asks(height: height);
        var cardWidth = height * 0.9f;
        // not every version has a card of the set to show: names begin in one line all the same
        if (card is not null) strip.New("Card").Laid(Point.Right, cardWidth, cardWidth * CardPlace.Shape, -Percents, 4, 5).AddCardPlace(cardWidth).Show(card);
        var size = Math.Min(TypeSize.Body, height * 0.65f);
        strip.AddTitle(bucket.name ?? "", size).OneLine().Owner.Fill(Space.OneAndHalf, 0, Percents + (card is null ? 0 : cardWidth), 0);
        strip.AddText(Percent(bucket.bucketEntryOdds), Math.Min(TypeSize.Small, size), align: TextAlign.Right, weight: Kit.Bold).OneLine().Owner.Fill(Space.Touch, 0, Space.OneAndHalf, 0);
    }

    public static string Percent(float odds) => I2Loc.Get("Widgets/PERCENT", (odds * 100).ToString("0.##", CultureUtility.Current));
}
