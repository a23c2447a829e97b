using Velkor.Collectibles;
using Velkor.Engine.Text;
using Velkor.Packs;
using Velkor.UI;

namespace Velkor.Redemption;

/// <summary>How likely a version is, on a strip of its own foil.</summary>
static class OddsStrip
{
    /// <param name="card">One of that version, to show what it is like.</param>
    public static void Make(SceneObject list, ParallelBucketModel bucket, CollectibleModel? card, float height)
    {
        var version = CollectibleManager.Instance?.GetParallel(bucket.parallelID);
        var strip = list.AddFoilStrip(version?.Color ?? Color.Parse("#D9CDB4")).Asks(height: height);
        var cardWidth = height * 0.9f;
        if (card is not null) strip.New("Card").Laid(Point.Left, cardWidth, cardWidth * CardPlace.Shape, Space.One, 4, -5).AddCardPlace(cardWidth).Show(card);
        var size = Math.Min(TypeSize.Body, height * 0.65f);
        strip.AddTitle(bucket.name ?? "", size).OneLine().Owner.Fill(card is null ? Space.One : 2 * height, 0, 160, 0);
        strip.AddText(Percent(bucket.bucketEntryOdds), Math.Min(TypeSize.Small, size), align: TextAlign.Right, weight: Kit.Bold).OneLine().Owner.Fill(Space.Touch, 0, Space.OneAndHalf, 0);
    }

    public static string Percent(float odds) => (odds * 100).ToString("0.##", CultureUtility.Current) + " %";
}
