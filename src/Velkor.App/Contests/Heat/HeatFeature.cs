namespace Velkor.Contests;

/// <summary>Which players are in form at the moment: their cards bring more in contests.</summary>
public sealed class HeatFeature : Feature
{
    public override void Announce(FeatureBook book)
    {
        book.System<HeatIndexManager>(StartupStep.Features, 31, waitsFor: StartupStep.Profile);
        book.Screen(Navigator.ContestsHeatIndex, HeatIndexScreen.Build);
    }
}
