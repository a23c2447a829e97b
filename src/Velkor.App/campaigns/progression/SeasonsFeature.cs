namespace Velkor.Seasons;

/// <summary>The season, in which experience brings levels.</summary>
public sealed class SeasonsFeature : Feature
{
    public override void Announce(FeatureBook book) => book.Home(HomePlace.Season, SeasonStrip.Build);
}
