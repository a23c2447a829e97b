using System.Numerics;
using Velkor.UI;

namespace Velkor;

/// <summary>The menu with every place that has no room in the navigation bar. It glides in over the screen; a press beside it closes it.</summary>
public sealed class NavMenuToggle : ComponentSingleton<NavMenuToggle>, ISizeWatcher
{
    const float Glides = 0.2f;
    const int Columns = 3;

    readonly List<(MenuEntry Entry, Button Tile)> tiles = [];
    Canvas canvas = null!;
    FocusTrap trap = null!;
    SceneObject shade = null!, sheet = null!;
    GridGroup grid = null!;

    public bool IsVisible { get; private set; }

    /// <summary>Told with the new state.</summary>
    public Signal<bool> Toggled { get; } = new();

    internal static void BuildScene(SceneObject scene)
    {
        var item = scene.New("Menu").Fill();
        var menu = item.Add<NavMenuToggle>();
        menu.canvas = item.Add<Canvas>();
        (menu.canvas.Order, menu.canvas.Enabled) = (Layer.NavigationMenu, false);
        menu.trap = item.Add(new FocusTrap { Enabled = false });
        var outside = PopupFrame.AddPressArea(item, "Shade", () => menu.SetVisible(false));
        outside.Localized("Common/CLOSE");
        menu.shade = outside.Owner;
        menu.shade.Get<Panel>()!.Color = Theme.Current.Shade;
        menu.BuildSheet(item);
    }

    void BuildSheet(SceneObject item)
    {
        sheet = item.AddPanel("Sheet", Theme.Current.Surface, 36, 24);
        sheet.Get<Panel>()!.CatchesPointer = true;
        var column = sheet.New("Column").Fill();
        column.Stacked(Axis.Vertical, Space.One, new Margins(Space.Two));
        var head = column.AddRow(0, new Margins(0, 0, -Space.IconInset, 0)).Asks(height: Space.Touch);
        head.AddHeadline("").Localized("NavMenu/MENU").Owner.Asks(0, flexibleWidth: 1);
        var places = column.New("Places");
        grid = places.Add<GridGroup>();
        (grid.Columns, grid.Spacing) = (Columns, new Vector2(Space.One));
        foreach (var entry in MenuEntry.All)
            tiles.Add((entry, entry.IsSmall ? head.AddIconButton(entry.Icon, "", () => Choose(entry)).Localized(entry.Term) : PlaceTile.Make(places, entry, () => Choose(entry))));
    }

    void Choose(MenuEntry entry)
    {
        if (entry.Open()) SetVisible(false);
    }

    // wherever the person goes, also by a link, they want to see it
    protected override void OnEnable() => NavigationManager.BeginNavigatingEvent.Add(OnNavigating);
    protected override void OnDisable() => NavigationManager.BeginNavigatingEvent.Remove(OnNavigating);
    void OnNavigating(UrlBuilder _) => SetVisible(false);

    public void SetVisible(bool visible)
    {
        if (IsVisible == visible) return;
        IsVisible = trap.Enabled = visible;
        if (visible)
        {
            RefreshTiles();
            canvas.Enabled = true;
            BackButtonManager.Instance?.AddHandler(Close);
            AnalyticsManager.Instance?.TrackEvent("nav_menu.Clicked");
        }
        else BackButtonManager.Instance?.RemoveHandler(Close);
        shade.FadeTo(visible ? 1 : 0, Glides);
        sheet.FadeTo(visible ? 1 : 0, Glides);
        sheet.MoveTo(visible ? Shown : Away, Glides, ended: () => canvas.Enabled = IsVisible);
        Toggled.Invoke(visible);
    }

    bool Close()
    {
        SetVisible(false);
        return true;
    }

    // Configuration may have changed since the menu was last open.
    void RefreshTiles()
    {
        foreach (var (entry, tile) in tiles)
        {
            var state = entry.State;
            tile.Owner.SetActive(state != FeatureState.Off);
            tile.Interactable = state == FeatureState.On;
            tile.Owner.GetBelow<ActivityRooster>()?.LookAgain();
        }
        Arrange();
    }

    bool IsWide => Transform.Width >= LayoutTemplate.WideFrom;
    Vector2 Shown => IsWide ? new Vector2(NavigationBar.Width + Space.One, Space.One) : Vector2.Zero;
    Vector2 Away => Shown + (IsWide ? new Vector2(-Space.Four, 0) : new Vector2(0, -Space.Six));

    public void OnSizeChanged() => Arrange();

    void Arrange()
    {
        var width = IsWide ? 680 : Transform.Width;
        var rows = (tiles.Count(tile => !tile.Entry.IsSmall && tile.Tile.Owner.ActiveSelf) + Columns - 1) / Columns;
        grid.Cell = new Vector2((width - 2 * Space.Two - (Columns - 1) * Space.One) / Columns, PlaceTile.Height);
        var height = 2 * Space.Two + Space.Touch + rows * (PlaceTile.Height + Space.One);
        sheet.At(Point.BottomLeft, width, height, Shown.X, Shown.Y);
    }
}
