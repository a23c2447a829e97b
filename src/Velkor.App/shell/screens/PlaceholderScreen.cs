using System.Reflection;
using Velkor.UI;

namespace Velkor;

/// <summary>Stands in for a screen that no feature has announced yet: with the thing that it is about, below the title that the frame gives it.</summary>
static class PlaceholderScreen
{
    static readonly RunSlot<HashSet<string>> standIns = new();

    /// <summary>Makes the scenes of all screens that the edition has and no feature brings.</summary>
    internal static void RegisterMissing(Scenes scenes)
    {
        foreach (var field in typeof(Navigator).GetFields(BindingFlags.Public | BindingFlags.Static).Where(field => field.IsLiteral))
        {
            var url = (string)field.GetRawConstantValue()!;
            var sceneName = url[..url.IndexOf('/')];
            var scene = SceneNames.BuildSceneName(sceneName);
            if (sceneName is UrlBuilder.MiddleSceneName or "Login" or "FTUE" || scenes.Has(scene) || !ExistsIn(sceneName)) continue;
            standIns.Get(static () => []).Add(sceneName);
            scenes.Register(scene, ScreenScene.Builder(url, screen => Build(screen, sceneName)));
        }
    }

    /// <summary>Whether nothing else is seen on a screen yet.</summary>
    internal static bool IsAllOf(LayoutTemplateData screen) => screen.Tabs.All(static tab => standIns.Value?.Contains(tab.SceneName) == true);

    /// <summary>Whether the running edition has a screen.</summary>
    internal static bool ExistsIn(string sceneName)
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

    /// <summary>What the place is about, as <see cref="URLs.GetPropImageUrl"/> names it.</summary>
    static string ThingFor(string sceneName) => sceneName switch
    {
        "Missions" => "stamps",
        "PrizeWheel" => "wheel",
        "Crafting" => "forge",
        "Articles" or "ArticleDetail" => "news",
        "Mail" or "Threads" or "ThreadsInbox" => "mail",
        _ when sceneName.Contains("Store", StringComparison.Ordinal) || sceneName.StartsWith("Product", StringComparison.Ordinal) => "place-store",
        _ when sceneName.Contains("Trade", StringComparison.Ordinal) => "place-trades",
        _ when sceneName.Contains("Contest", StringComparison.Ordinal) => "pennant",
        _ when sceneName.StartsWith("Troph", StringComparison.Ordinal) => "cup",
        _ when sceneName.StartsWith("Campaign", StringComparison.Ordinal) => "map",
        _ when sceneName.StartsWith("CollectorTimeline", StringComparison.Ordinal) || sceneName.StartsWith("Profile", StringComparison.Ordinal) => "photo",
        _ when sceneName.StartsWith("Progression", StringComparison.Ordinal) => "pass",
        _ => "place-collection",
    };

    static void Build(SceneObject screen, string sceneName)
    {
        var column = screen.AddPage().AddColumn(Space.OneAndHalf, name: "Notice").Fill();
        column.Get<StackGroup>()!.Align = Point.Centre;
        column.AddThingInLight(URLs.GetPropImageUrl(ThingFor(sceneName)), 380, room: 420);
        var row = column.AddRow(name: "When");
        row.Get<StackGroup>()!.Align = Point.Centre;
        row.AddNote("", size: TypeSize.Title).Localized("Shell/OPENS_SOON");
    }
}
