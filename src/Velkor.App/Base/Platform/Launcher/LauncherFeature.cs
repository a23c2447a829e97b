namespace Velkor.Launcher;

/// <summary>The way to the other worlds of cards, in builds that can act as several editions.</summary>
public sealed class LauncherFeature : Feature
{
    public override void Announce(FeatureBook book) => book.Screen(Navigator.BundleLauncher, BundleLauncherController.Build);
}
