namespace Velkor;

/// <summary>Which screens an edition has.</summary>
static class EditionScreens
{
    internal static bool Has(string sceneName)
    {
        var edition = GameConfig.Bundle;
        return sceneName switch
        {
            "BundleLauncher" => edition == GameConfig.BundleName.Brimet || ConfigManager.Get(ConfigSection.Scenes, "UseLauncher", false),
            "CollectiblesSelection" => GameConfig.HasCuratedCollectionsFor(edition) || GameConfig.HasCollectorTimelineFor(edition),
            _ when sceneName.Contains("Contest", StringComparison.Ordinal) => GameConfig.HasContestsFor(edition),
            _ when sceneName.StartsWith("Curated", StringComparison.Ordinal) => GameConfig.HasCuratedCollectionsFor(edition),
            _ when sceneName.StartsWith("CollectorTimeline", StringComparison.Ordinal) => GameConfig.HasCollectorTimelineFor(edition),
            _ => true,
        };
    }
}
