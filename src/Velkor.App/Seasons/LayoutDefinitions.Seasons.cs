using Velkor.Seasons;

namespace Velkor;

public static partial class LayoutDefinitions
{
    static ScreenEntry progressionData => new(Navigator.ProgressionMain, "NavMenu/SEASON", FeatureStateSettings.FEATURE_KEY_PROGRESSIONS);
    static ScreenEntry progressionLevelDetailData => new(Navigator.ProgressionLevelDetails, "NavMenu/SEASON_DETAILS", FeatureStateSettings.FEATURE_KEY_PROGRESSIONS);

    /// <param name="progressionId">The season to begin with; the current one without it.</param>
    public static LayoutTemplateData GetProgressionScreen(string? progressionId = null) => Titled(progressionData.With(new SeasonInitializerData(progressionId)));

    /// <param name="level">Its place in the season, from 0.</param>
    public static LayoutTemplateData GetProgressionLevelDetailsScreen(string progressionInstanceId, int level) =>
        Titled(progressionLevelDetailData.With(new SeasonLevelInitializerData(progressionInstanceId, level)));
}
