using Velkor.UI;

namespace Velkor.Arcade;

/// <summary>Prizes for tickets, which come with time.</summary>
public sealed class ArcadeFeature : Feature
{
    public override void Announce(FeatureBook book)
    {
        book.Screen(Navigator.PrizeWheelMain, ArcadeScreen.Build);
        book.DrawAhead(ArcadeScreen.Rehearse);
        book.Count(ActivityType.Spin, static async token => (await ArcadeService.Instance.Find(token)).Data?.PlaysAvailable);
    }
}
