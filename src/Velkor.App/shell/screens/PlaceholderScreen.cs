using System.Numerics;
using System.Reflection;
using Material.Icons;
using Velkor.Engine.Text;
using Velkor.UI;

namespace Velkor;

/// <summary>Stands in for a screen that no feature has announced yet: with its title and the outline of what will be there.</summary>
public sealed class PlaceholderScreen : Component
{
    const int Ghosts = 12;

    /// <summary>Makes the scenes of all screens that the edition has and no feature brings.</summary>
    internal static void RegisterMissing(Scenes scenes)
    {
        foreach (var field in typeof(Navigator).GetFields(BindingFlags.Public | BindingFlags.Static).Where(field => field.IsLiteral))
        {
            var url = (string)field.GetRawConstantValue()!;
            var sceneName = url[..url.IndexOf('/')];
            var scene = SceneNames.BuildSceneName(sceneName);
            if (sceneName is UrlBuilder.MiddleSceneName or "Login" or "FTUE" || scenes.Has(scene) || !ExistsIn(sceneName)) continue;
            scenes.Register(scene, ScreenScene.Builder(url, screen => Build(screen, sceneName)));
        }
    }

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

    static MaterialIconKind IconFor(string sceneName) => sceneName switch
    {
        "Settings" => MaterialIconKind.CogOutline,
        "Missions" => MaterialIconKind.TargetVariant,
        "PrizeWheel" => MaterialIconKind.FerrisWheel,
        "Crafting" => MaterialIconKind.AutoFix,
        "Articles" or "ArticleDetail" => MaterialIconKind.NewspaperVariantOutline,
        "Mail" or "Threads" or "ThreadsInbox" => MaterialIconKind.EmailOutline,
        _ when sceneName.Contains("Store", StringComparison.Ordinal) || sceneName.StartsWith("Product", StringComparison.Ordinal) => MaterialIconKind.StorefrontOutline,
        _ when sceneName.Contains("Trade", StringComparison.Ordinal) => MaterialIconKind.SwapHorizontal,
        _ when sceneName.Contains("Contest", StringComparison.Ordinal) || sceneName.StartsWith("Troph", StringComparison.Ordinal) => MaterialIconKind.TrophyOutline,
        _ when sceneName.StartsWith("Campaign", StringComparison.Ordinal) => MaterialIconKind.FlagOutline,
        _ when sceneName.StartsWith("Profile", StringComparison.Ordinal) => MaterialIconKind.AccountOutline,
        _ when sceneName.StartsWith("Progression", StringComparison.Ordinal) => MaterialIconKind.CalendarStar,
        _ => MaterialIconKind.CardsOutline,
    };

    static void Build(SceneObject screen, string sceneName)
    {
        var theme = Theme.Current;
        AddGhosts(screen, theme);
        var column = screen.AddPage().AddColumn(Space.One, name: "Notice").Fill();
        column.Get<StackGroup>()!.Align = Point.Centre;
        var place = column.New("Place").Asks(height: 344);
        var card = place.AddPanel("Picture", theme.Raised, 28, 16).At(Point.Centre, 576, 324);
        card.AddIcon(IconFor(sceneName), 128, theme.Accent).Owner.At(Point.Centre, 128, 128);
        card.AddBackdrop(URLs.GetHeaderImageUrl(sceneName.ToLowerInvariant()), 28);
        var title = column.AddTitle("", TypeSize.Headline, TextAlign.Centre);
        column.AddText("", TypeSize.Body, theme.QuietText, TextAlign.Centre).Localized("Shell/OPENS_SOON");
        screen.Add(new PlaceholderScreen { title = title });
    }

    static void AddGhosts(SceneObject screen, Theme theme)
    {
        var area = screen.AddPage(Space.Two).New("Outline").Fill();
        var grid = area.Add<GridGroup>();
        (grid.Cell, grid.Spacing, grid.Columns, grid.Align) = (new Vector2(212, 296), new Vector2(Space.OneAndHalf), 3, Point.Top);
        for (var i = 0; i < Ghosts; i++) area.AddPanel("Card", theme.Raised.WithAlpha(0.4f - 0.1f * (i / 3)), 16);
    }

    Label title = null!;

    protected override void OnStart() => title.Text = Owner.GetAbove<LayoutContainer>()?.ActiveTitle ?? "";
}
