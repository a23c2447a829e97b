namespace Velkor;

public static partial class LayoutDefinitions
{
    public static LayoutTemplateData GetMissionsScreen() => Titled(new(Navigator.MissionsMain, "NavMenu/MISSIONS", FeatureStateSettings.FEATURE_KEY_MISSIONS));
}
