namespace Velkor;

/// <summary>The choice of an edition.</summary>
public static partial class LayoutDefinitions
{
    static ScreenEntry bundleLauncherData => new(Navigator.BundleLauncher, "NavMenu/LAUNCHER");

    public static LayoutTemplateData GetBundleLauncherScreen() =>
        Plain(bundleLauncherData) with { Top = LayoutTemplate.DisplayMode.Hidden, ShowsBackButton = false, ShowsNavigationBar = false };
}
