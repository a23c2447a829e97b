using Material.Icons;
using Velkor.UI;

namespace Velkor.Home;

/// <summary>The table that people come to each day: what waits for them lies on it. Features put their shelves here with <see cref="FeatureBook.Home"/>.</summary>
static class HomeScreen
{
    public static void Build(SceneObject screen)
    {
        screen.Add<HomeScreenController>();
        var table = HomeTable.Make(screen);
        var shelves = FeatureBook.Current.HomeShelves.ToList();
        if (!shelves.Exists(static shelf => shelf.Place == HomePlace.Packs)) Invite(PackTable.Make(table.AddShelf(HomePlace.Packs)));
        foreach (var (place, build) in shelves) AddShelf(table, place, build);
        AddSettings(table.AddShelf(HomePlace.News));
    }

    static void AddShelf(HomeTable table, HomePlace place, Action<SceneObject> build)
    {
        var state = HomePlaces.StateOf(place);
        if (state == FeatureState.Off) return;
        var shelf = table.AddShelf(place);
        if (state == FeatureState.TempOff) shelf.Add(new Group { Alpha = 0.5f, Interactable = false });
        build(shelf);
    }

    static void AddSettings(SceneObject shelf)
    {
        var state = FeatureStateSettings.GetFeatureState(FeatureStateSettings.FEATURE_KEY_SETTINGS);
        if (state == FeatureState.Off) return;
        var button = shelf.AddAction("NavMenu/SETTINGS", OpenSettings, ButtonLook.Quiet, MaterialIconKind.CogOutline);
        button.Interactable = state == FeatureState.On;
    }

    static void OpenSettings()
    {
        Navigator.Open(LayoutDefinitions.GetSettingsScreen());
        AnalyticsManager.Instance?.TrackEvent("homescreen_settings");
    }

    /// <summary>While nothing waits: the way to new packs.</summary>
    public static void Invite(PackTable table)
    {
        var packs = ConfigManager.GetArray<string>(ConfigSection.FTUE, "HomePacks") ?? [];
        table.Show(I2Loc.Get("Home/HERO_TITLE"), [.. packs.Select(static pack => URLs.GetFullSizePackImageUrl(pack))], I2Loc.Get("NavMenu/STORE"),
            static () => Navigator.Open(LayoutDefinitions.GetStoreScreen(), clearStack: true));
    }

    public static void AddActivities(SceneObject shelf)
    {
        shelf.AddShelfTitle("").Localized("Home/ACTIVITIES");
        var row = shelf.AddRow(Space.One - 2, name: "Activities");
        foreach (var entry in MenuEntry.OnHome.Where(static entry => entry.State == FeatureState.On)) PlaceTile.Make(row, entry).Owner.Asks(0, PlaceTile.Height, flexibleWidth: 1);
    }
}
