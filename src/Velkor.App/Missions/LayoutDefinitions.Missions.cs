using Velkor.Missions;
using Velkor.UI;

namespace Velkor;

public static partial class LayoutDefinitions
{
    static ScreenEntry achievementDetailData => new(Navigator.AchievementDetailMain, "NavMenu/ACHIEVEMENT", FeatureStateSettings.FEATURE_KEY_ACHIEVEMENTS);

    public static LayoutTemplateData GetMissionsScreen() => Titled(new(Navigator.MissionsMain, "NavMenu/MISSIONS", FeatureStateSettings.FEATURE_KEY_MISSIONS)) with { IsWide = true, Widest = Space.Table };

    /// <summary>The missions that are done once, also those that have been.</summary>
    public static LayoutTemplateData GetAchievementsScreen() => Titled(new(Navigator.AchievementsMain, "Missions/ACHIEVEMENTS", FeatureStateSettings.FEATURE_KEY_ACHIEVEMENTS)) with { IsWide = true, Widest = Space.Table };

    public static LayoutTemplateData GetAchievementDetailScreen(AchievementDetailInitializationData initializationData) => Titled(achievementDetailData.With(initializationData));
}
