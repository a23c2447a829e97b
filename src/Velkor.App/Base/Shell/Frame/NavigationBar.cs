using System.Numerics;
using Material.Icons;
using Velkor.Engine.Text;
using Velkor.Guides;
using Velkor.UI;

namespace Velkor;

/// <summary>The main places, always in reach. The one that the person is in is marked.</summary>
public sealed class NavigationBar : Component, IFocusGate
{
    public const float Height = 120, Width = 168;

    readonly List<NavigationBarItem> items = [];
    StackGroup group = null!;

    internal static NavigationBar Make(SceneObject parent)
    {
        var theme = Theme.Current;
        var bar = parent.AddPanel("Navigation bar", theme.Surface, 0, 14);
        bar.Get<Panel>()!.CatchesPointer = true;
        var made = bar.Add<NavigationBar>();
        bar.AddPanel("Edge", theme.Line.WithAlpha(0.5f), 0).Top(2);
        var row = bar.New("Items").Fill();
        made.group = row.Stacked(Axis.Horizontal, 0);
        made.group.ExpandWidth = true;
        foreach (var place in MainPlace.All) made.items.Add(NavigationBarItem.Make(row, place));
        made.ShowWhatIsOn();
        return made;
    }

    protected override void OnEnable() => NavigationManager.FinishedNavigatingEvent.Add(Mark);
    protected override void OnDisable() => NavigationManager.FinishedNavigatingEvent.Remove(Mark);

    void Mark(UrlBuilder url)
    {
        var scene = NavigationManager.Instance?.FirstScreenName;
        var at = items.Find(item => item.Place.Scenes.Contains(scene)) ?? items[^1];
        foreach (var item in items)
        {
            item.SetHere(item == at);
            // the bar stays while people come and go, and time passes
            item.CountAgain();
        }
        // on a slow line the settings come when the bar is there
        ShowWhatIsOn();
    }

    void ShowWhatIsOn()
    {
        foreach (var item in items) item.Owner.SetActive(item.Place.State != FeatureState.Off);
    }

    /// <summary>Keys don't go where nothing is seen.</summary>
    public bool LetsFocusIn { get; private set; }

    /// <summary>Stands along the lower edge, or at the left where the window is wide.</summary>
    internal void Place(bool isWide, bool isVisible, float seconds)
    {
        LetsFocusIn = isVisible;
        var item = Owner;
        group.Direction = isWide ? Axis.Vertical : Axis.Horizontal;
        (group.ExpandWidth, group.Align) = (true, Point.TopLeft);
        group.Padding = isWide ? new Margins(0, Space.Three) : new Margins(Math.Max(0, (item.Parent!.Transform.Width - Space.Column) / 2), 0);
        group.Spacing = isWide ? Space.One : 0;
        foreach (var place in items) place.SetWide(isWide);
        var away = isVisible ? Vector2.Zero : isWide ? new Vector2(-Width - Space.Two, 0) : new Vector2(0, -Height - Space.Two);
        if (isWide)
        {
            item.Transform.AnchorMin = item.Transform.Pivot = Vector2.Zero;
            (item.Transform.AnchorMax, item.Transform.SizeDelta) = (new Vector2(0, 1), new Vector2(Width, 0));
        }
        else
        {
            (item.Transform.AnchorMin, item.Transform.Pivot, item.Transform.AnchorMax) = (Vector2.Zero, Vector2.Zero, new Vector2(1, 0));
            item.Transform.SizeDelta = new Vector2(0, Height);
        }
        item.MoveTo(away, seconds);
    }
}

/// <summary>One place in the bar, shown as its thing.</summary>
public sealed class NavigationBarItem : Component
{
    const float Size = 62, SizeElsewhere = 52;

    Thing thing = null!;
    Label text = null!;
    Panel mark = null!;
    ActivityRooster? count;
    bool isHere, isTouched, isWide;

    internal MainPlace Place { get; private init; } = null!;

    internal static NavigationBarItem Make(SceneObject parent, MainPlace place)
    {
        var item = parent.New(place.Name).Asks(0, NavigationBar.Height, flexibleWidth: 1);
        var made = item.Add(new NavigationBarItem { Place = place });
        made.mark = item.AddPanel("Mark", Theme.Current.Accent, 4).Get<Panel>()!;
        made.thing = item.AddThing(URLs.GetPropImageUrl(place.Thing), Size, Size, Point.Top, 0, -12, above: 5);
        made.thing.StandIn = place.Icon;
        made.text = item.AddText("", TypeSize.Small, align: TextAlign.Centre).OneLine().Localized(place.Term);
        made.text.SmallestFontSize = 18;
        made.text.Owner.Bottom(34, 10, 4, 4);
        if (place.Counts is { Activity: { } kind })
        {
            made.count = ActivityRooster.Make(item.AddRow(0, name: "Count").At(Point.Top, 88, 44, 40, 2));
            made.count.SetRoosterType(kind);
            made.CountAgain();
        }
        // the ring of the focus must not leave the window
        var button = item.Pressable(place.Open).LitAs(place.Name);
        (button.Colors, item.Get<FocusRing>()!.Inset) = (null, Space.Half);
        button.StateChanged += (state, _) =>
        {
            made.isTouched = state is ControlState.Hovered or ControlState.Pressed;
            made.Refresh();
        };
        made.SetWide(false);
        return made;
    }

    /// <summary>The mark stands at the bar's outer edge.</summary>
    internal void SetWide(bool wide)
    {
        isWide = wide;
        if (isWide) mark.Owner.At(Point.Left, 8, 84, -3);
        else mark.Owner.At(Point.Top, 84, 8, 0, 3);
        Refresh();
    }

    /// <summary>What waits where nobody can go now says nothing.</summary>
    internal void CountAgain()
    {
        count?.Owner.SetActive(Place.Counts is { State: FeatureState.On });
        count?.LookAgain();
    }

    internal void SetHere(bool here)
    {
        isHere = here;
        Refresh();
    }

    void Refresh()
    {
        var theme = Theme.Current;
        mark.Owner.SetActive(isHere);
        thing.Grey = isHere ? 0 : isTouched ? 0.3f : 0.8f;
        thing.Above = isHere ? 5 : 0;
        thing.Owner.ScaleTo(isHere ? 1 : SizeElsewhere / Size, 0.18f);
        text.Color = isHere ? theme.Text : theme.QuietText;
        text.Weight = isHere ? Kit.Bold : Kit.Regular;
    }
}

/// <summary>A place that the bar leads to, and the scenes that belong to it.</summary>
sealed record MainPlace(string Name, string Term, string Thing, MaterialIconKind Icon, Action Open, string FeatureKey, params string?[] Scenes)
{
    /// <summary>What waits there for whoever is elsewhere.</summary>
    public MenuEntry? Counts { get; init; }

    public FeatureState State => FeatureKey == "" ? FeatureState.On : FeatureStateSettings.GetFeatureState(FeatureKey);

    public static IReadOnlyList<MainPlace> All =>
    [
        new("Home", "NavMenu/HOME", "place-home", MaterialIconKind.HomeVariantOutline,
            static () => Start(LayoutDefinitions.GetHomeScreen(), "home", LayoutContainer.TRANSITION_IN_SCALE), "", "HomeMenu"),
        new("Collection", "NavMenu/COLLECTION", "place-collection", MaterialIconKind.CardsOutline,
            static () => Start(LayoutDefinitions.GetLocalUserCollectionScreen(), "collection"), FeatureStateSettings.FEATURE_KEY_COLLECTION,
            "UserCollection", "SetCollection", "SetAwardProgress", "SetDetail", "Trophies", "TrophyDetail", "CuratedCollections", "CuratedCollection"),
        new("Store", "NavMenu/STORE", "place-store", MaterialIconKind.StorefrontOutline,
            static () => Start(LayoutDefinitions.GetStoreScreen(), "store"), FeatureStateSettings.FEATURE_KEY_STORE, "Store", "CurrencyStore", "ProductDetail"),
        new("Trade", "NavMenu/TRADES", "place-trades", MaterialIconKind.SwapHorizontal,
            static () => MenuEntry.Trades.Open(), FeatureStateSettings.FEATURE_KEY_TRADE, "Feed", "Trade", "TradeWishList")
        { Counts = MenuEntry.Trades },
        new("Menu", "NavMenu/MENU", "place-menu", MaterialIconKind.Menu, static () => NavMenuToggle.Instance?.SetVisible(true), "")
        { Counts = MenuEntry.Contests },
    ];

    static void Start(LayoutTemplateData screen, string counted, string? transitionIn = null)
    {
        if (!screen.IsOn)
        {
            LinkLookups.Show(screen.Tabs[0].State == FeatureState.TempOff ? "Common/Coming Soon" : "Common/FEATURE_DISABLED_POPUP");
            return;
        }
        Navigator.Open(screen, clearStack: true, transitionIn: transitionIn);
        AnalyticsManager.Instance?.TrackEvent($"nav_menu.{counted}.Clicked");
    }
}
