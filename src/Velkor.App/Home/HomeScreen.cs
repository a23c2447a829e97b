using Material.Icons;
using Velkor.UI;

namespace Velkor.Home;

/// <summary>The table that people come to each day: what waits for them lies on it. Features put their shelves here with <see cref="FeatureBook.Home"/>.</summary>
static class HomeScreen
{
    const float ClosedHeight = 112, ThingSize = 132;

    static readonly Color closed = Color.Parse("#55525E");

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
        // the free rewards are grey one by one
        if (state == FeatureState.On || (state == FeatureState.TempOff && place == HomePlace.Rewards)) build(table.AddShelf(place));
        else if (state == FeatureState.TempOff && HomePlaces.NameWhileOff(place) is { } name) AddClosed(table.AddShelf(place), name, HomePlaces.ThingOf(place));
    }

    static void AddClosed(SceneObject shelf, string name, string thing)
    {
        shelf.AddShelfTitle("").Localized(name);
        var tile = shelf.AddTile("Closed", closed).Asks(height: ClosedHeight);
        tile.AddThing(URLs.GetPropImageUrl(thing), ThingSize, ThingSize, Point.Right, -Space.OneAndHalf, Space.Half, 6, 6).Grey = 1;
        tile.AddText("", weight: Kit.Bold).Localized("Home/TEMPORARILY_OFF").Owner.Fill(Space.OneAndHalf, 0, ThingSize + Space.Three);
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
    /// <param name="title">The term that says when there is one for free.</param>
    public static void Invite(PackTable table, string title = "Home/HERO_TITLE")
    {
        var packs = GameConfig.HomePacks;
        var isOpen = FeatureStateSettings.GetFeatureState(FeatureStateSettings.FEATURE_KEY_STORE) == FeatureState.On;
        table.Show(I2Loc.Get(title), [.. packs.Select(static pack => URLs.GetFullSizePackImageUrl(pack))], I2Loc.Get("NavMenu/STORE"),
            isOpen ? static () => Navigator.Open(LayoutDefinitions.GetStoreScreen(), clearStack: true) : null);
    }

    static string CountedAs(MenuEntry entry) => entry.Activity switch
    {
        ActivityType.Spin => "homescreen.prize_wheel.view",
        ActivityType.Trade => "homescreen.trades.view",
        ActivityType.Crafting => "homescreen.fusion.view",
        _ => "homescreen.missions.view",
    };

    public static void AddActivities(SceneObject shelf)
    {
        var places = MenuEntry.OnHome.Where(static entry => entry.State != FeatureState.Off).ToList();
        if (places.Count == 0) return;
        shelf.AddShelfTitle("").Localized("Home/ACTIVITIES");
        var row = shelf.AddRow(Space.One - 2, name: "Activities");
        foreach (var entry in places)
        {
            var tile = PlaceTile.Make(row, entry, () => entry.Open(CountedAs(entry)));
            tile.Interactable = entry.State == FeatureState.On;
            tile.Owner.Asks(0, PlaceTile.Height, flexibleWidth: 1);
        }
    }
}
