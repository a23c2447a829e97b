namespace Velkor.Trophies;

/// <summary>Cups that are won by collecting, trading and playing.</summary>
public sealed class TrophiesFeature : Feature
{
    public override void Announce(FeatureBook book)
    {
        book.System<TrophyManager>(StartupStep.Features, 10);
        book.Screen<ProfileViewModel?>(Navigator.TrophiesMain, TrophiesSelectionController.Build, static () => null);
        book.Screen(Navigator.TrophyDetail, TrophyDetailController.Build, static () => new TrophyDetailInitializationData([], 0));
    }
}
