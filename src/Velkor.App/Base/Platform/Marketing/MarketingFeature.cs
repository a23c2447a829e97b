namespace Velkor.Marketing;

public sealed class MarketingFeature : Feature
{
    public override void Announce(FeatureBook book)
    {
        book.System<SwrveManager>(StartupStep.Settings, 1, loadingProgress: 3);
        book.At(StartupMoment.SettingsRead, 1, "ConfigManager", static () => ConfigManager.Initialize(SwrveManager.Existing));
    }
}
