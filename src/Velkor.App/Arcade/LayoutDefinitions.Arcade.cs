using Velkor.UI;

namespace Velkor;

/// <summary>The arcade.</summary>
public static partial class LayoutDefinitions
{
    static ScreenEntry prizeWheelData => new(Navigator.PrizeWheelMain, "NavMenu/PRIZE_WHEEL", FeatureStateSettings.FEATURE_KEY_SPIN);

    public static LayoutTemplateData GetArcadeScreen() => Plain(prizeWheelData) with { IsWide = true, Widest = Space.Table };
}
