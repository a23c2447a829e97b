namespace Velkor.Settings;

/// <summary>What the person has set, and the screen to set it on.</summary>
public sealed class SettingsFeature : Feature
{
    public override void Announce(FeatureBook book)
    {
        book.System<AppSettings>(StartupStep.Settings, 3);
        book.Screen(Navigator.Settings, SettingsScreen.Build);
    }
}
