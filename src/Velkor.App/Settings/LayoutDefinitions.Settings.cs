namespace Velkor;

/// <summary>The settings.</summary>
public static partial class LayoutDefinitions
{
    static ScreenEntry settingsData => new(Navigator.Settings, "NavMenu/SETTINGS", FeatureStateSettings.FEATURE_KEY_SETTINGS);

    public static LayoutTemplateData GetSettingsScreen() => Titled(settingsData).WithTop(LayoutTemplate.DisplayMode.Hidden);
}
