namespace Velkor;

public sealed class AnalyticsFeature : Feature
{
    public override void Announce(FeatureBook book)
    {
        book.ComponentSystem<AnalyticsManager>(StartupStep.Navigation, 2);
        book.At(StartupMoment.FirstScreen, 90, "TrackAppOpen", static () => AnalyticsManager.Instance?.TrackAppOpen());
    }
}
