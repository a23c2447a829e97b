namespace Velkor.Packs;

/// <summary>Packs and what comes out of them.</summary>
public sealed class PacksFeature : Feature
{
    public override void Announce(FeatureBook book)
    {
        book.System<PacksManager>(StartupStep.Features, 10);
        // until there is an inbox, in which they wait
        book.Home(HomePlace.Packs, WaitingPacks.Build);
    }
}
