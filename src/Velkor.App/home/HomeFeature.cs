namespace Velkor.Home;

public sealed class HomeFeature : Feature
{
    public override void Announce(FeatureBook book) => book.Screen(Navigator.Settings, SettingsScreen.Build);
}
