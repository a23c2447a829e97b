using System.Numerics;
using Material.Icons;
using Velkor.UI;

namespace Velkor.Home;

/// <summary>The first thing people see each day: what is new, and the short ways to everything.</summary>
static class HomeScreen
{
    public static void Build(SceneObject screen)
    {
        screen.Add<HomeScreenController>();
        var page = screen.AddScrollingPage(Space.OneAndHalf);
        var greeting = page.AddRow(padding: new Margins(0, 0, -Space.IconInset, 0));
        greeting.AddTitle("", TypeSize.Headline).OneLine().Localized("Home/WELCOME").Owner.Asks(0, flexibleWidth: 1);
        AddSettingsButton(greeting);
        page.New("Waiting packs").Add<Packs.WaitingPacks>();
        AddHero(page);
        page.AddTitle("").Localized("Home/DISCOVER");
        AddTiles(page);
    }

    static void AddSettingsButton(SceneObject row)
    {
        var state = FeatureStateSettings.GetFeatureState(FeatureStateSettings.FEATURE_KEY_SETTINGS);
        if (state == FeatureState.Off) return;
        var button = row.AddIconButton(MaterialIconKind.CogOutline, "", OpenSettings).Localized("NavMenu/SETTINGS");
        button.Interactable = state == FeatureState.On;
    }

    static void OpenSettings()
    {
        Navigator.Open(LayoutDefinitions.GetSettingsScreen());
        AnalyticsManager.Instance?.TrackEvent("homescreen_settings");
    }

    static void AddHero(SceneObject page)
    {
        var theme = Theme.Current;
        var hero = page.AddPanel("Hero", Color.Lerp(theme.Raised, theme.Accent, 0.22f), 28, 12);
        hero.Add<BannerHeight>();
        hero.Get<Panel>()!.LowerColor = theme.Surface;
        hero.Add<Mask>().Radius = 28;
        hero.AddPanel("Glow", theme.Accent.WithAlpha(0.1f), 300).At(Point.Right, 600, 600, 180, -60);
        hero.AddPanel("Glow", theme.Accent.WithAlpha(0.12f), 200).At(Point.Right, 400, 400, 80, -60);
        CardFan.Make(hero).At(Point.Right, 300, 420, 70, -90);
        var shade = AddPicture(hero, "pack-opening", 0, 0.5f);
        var words = hero.AddColumn(Space.One, new Margins(Space.Two, 0, 0, 0)).At(Point.Left, 390, 360);
        words.Get<StackGroup>()!.Align = Point.Left;
        words.AddText("", TypeSize.Headline, weight: Kit.Bold).Localized("Home/HERO_TITLE");
        words.AddText("", TypeSize.Small).Localized("Home/HERO_TEXT");
        var pill = words.AddRow();
        pill.AddButton("", OpenStore, ButtonLook.Main, MaterialIconKind.Storefront).Localized("NavMenu/STORE");
        MakeButton(hero, OpenStore, shade, 28);
    }

    static void OpenStore() => Navigator.Open(LayoutDefinitions.GetStoreScreen(), clearStack: true);

    static void AddTiles(SceneObject page)
    {
        // the cells follow the width, so they must not ask for it
        var grid = page.New("Places").Asks(width: 0);
        var group = grid.Add<GridGroup>();
        (group.Columns, group.Spacing) = (2, new Vector2(Space.One));
        grid.Add<TileColumns>().Group = group;
        foreach (var entry in MenuEntry.All.Where(entry => entry.State == FeatureState.On).Take(6)) AddTile(grid, entry);
    }

    static void AddTile(SceneObject grid, MenuEntry entry)
    {
        var theme = Theme.Current;
        var tile = grid.AddPanel(entry.Term, theme.Raised, 24);
        tile.Get<Panel>()!.LowerColor = theme.Surface;
        tile.AddIcon(entry.Icon, 132, theme.Accent.WithAlpha(0.1f)).Owner.At(Point.Right, 132, 132, -Space.Half);
        var shade = AddPicture(tile, entry.Term[(entry.Term.IndexOf('/') + 1)..].ToLowerInvariant().Replace('_', '-'), 24, 0.9f);
        var disc = tile.AddPanel("Disc", theme.Background.WithAlpha(0.75f), 32).At(Point.TopLeft, 64, 64, 20, -20);
        disc.AddIcon(entry.Icon, 38, theme.Accent).Owner.At(Point.Centre, 38, 38);
        tile.AddText("", weight: Kit.Bold).OneLine().Localized(entry.Term).Owner.Bottom(44, 20, 24, Space.One);
        MakeButton(tile, () => entry.Open(), shade, 24);
    }

    // the shade keeps what is written on the picture readable
    static Panel AddPicture(SceneObject parent, string name, float radius, float darkness)
    {
        parent.AddBackdrop(URLs.GetHeaderImageUrl(name), radius);
        var shade = parent.AddPanel("Shade", Theme.Current.Background.WithAlpha(0.1f), radius).Fill().Get<Panel>()!;
        shade.LowerColor = Theme.Current.Background.WithAlpha(darkness);
        return shade;
    }

    // the picture hides the ground that other buttons light up, so light falls on the picture
    static void MakeButton(SceneObject item, Action clicked, Panel shade, float corner)
    {
        var button = item.Pressable(clicked);
        item.Get<FocusRing>()!.Corner = corner;
        button.StateChanged += (state, _) =>
            shade.ColorTo(state is ControlState.Hovered or ControlState.Pressed ? Theme.Current.Text.WithAlpha(0.08f) : Theme.Current.Background.WithAlpha(0.1f), 0.15f);
    }
}

/// <summary>Gives the cells of a grid the width that its columns leave.</summary>
public sealed class TileColumns : Component, ISizeWatcher
{
    public GridGroup Group { get; set; } = null!;

    public void OnSizeChanged()
    {
        Group.Columns = Transform.Width < 860 ? 2 : 3;
        Group.Cell = new Vector2((Transform.Width - (Group.Columns - 1) * Group.Spacing.X) / Group.Columns, 180);
    }
}

/// <summary>Gives a banner the proportions of the pictures that are made for it.</summary>
public sealed class BannerHeight : Component, ISizeWatcher
{
    public void OnSizeChanged() => Owner.Asks(height: MathF.Round(Transform.Width * 9 / 16));
}
