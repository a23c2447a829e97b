namespace Velkor;

/// <summary>What the person has set.</summary>
public sealed class SettingsFeature : Feature
{
    public override void Announce(FeatureBook book) => book.System<AppSettings>(StartupStep.Settings, 3);
}
