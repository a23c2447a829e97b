using System.Numerics;
using Velkor.UI;

namespace Velkor;

/// <summary>
/// The frame around the screens: the profile bar above, the navigation bar below, or at the side where there is room. The bars stay while
/// screens come and go, and glide away where a screen wants all of the window.
/// </summary>
public sealed class LayoutTemplate : ComponentSingleton<LayoutTemplate>, ISizeWatcher
{
    public enum PanelType { Top, Middle, Bottom }

    /// <summary>The header of a screen.</summary>
    public enum HeaderMode { Default, Title, Tabs }

    /// <summary>The size of the profile bar.</summary>
    public enum DisplayMode { Full, Small, Hidden }

    const float Glides = 0.2f;

    /// <summary>From this width on the navigation bar stands at the side.</summary>
    internal const float WideFrom = 1100;

    ProfileBar profileBar = null!;
    NavigationBar navigationBar = null!;
    Wood table = null!;

    /// <summary>Where the screens stand.</summary>
    public SceneObject Middle { get; private set; } = null!;
    public DisplayMode TopMode { get; private set; } = DisplayMode.Hidden;
    public bool ShowsNavigationBar { get; private set; }

    /// <summary>Told when the bars stand elsewhere.</summary>
    public Signal Resized { get; } = new();

    bool IsWide => Transform.Width >= WideFrom;

    internal static void BuildScene(SceneObject scene)
    {
        scene.Add<Canvas>();
        var item = scene.New("Frame").Fill();
        item.Add(new Panel { Color = Color.Clear, CatchesPointer = true });
        var frame = item.Add<LayoutTemplate>();
        frame.table = item.AddWood();
        frame.Middle = item.New("Middle").Fill();
        frame.profileBar = ProfileBar.Make(item);
        frame.navigationBar = NavigationBar.Make(item);
        frame.Place(0);
    }

    /// <summary>What a screen leaves free for the bars that it wants.</summary>
    internal Margins RoomFor(DisplayMode top, bool showsNavigationBar)
    {
        var side = showsNavigationBar && IsWide ? NavigationBar.Width : 0;
        var bottom = showsNavigationBar && !IsWide ? NavigationBar.Height : 0;
        return new Margins(side, ProfileBar.HeightOf(top), 0, bottom);
    }

    public void SetPanelVisible(PanelType panel, bool visible)
    {
        if (panel == PanelType.Top) SetTopMode(visible ? DisplayMode.Small : DisplayMode.Hidden);
        if (panel != PanelType.Bottom || ShowsNavigationBar == visible) return;
        ShowsNavigationBar = visible;
        Place(Glides);
    }

    public void SetTopMode(DisplayMode mode)
    {
        if (TopMode == mode) return;
        TopMode = mode;
        Place(Glides);
    }

    public void OnSizeChanged()
    {
        Place(0);
        table.LampAt = new Vector2(IsWide ? 0.4f : 0.7f, 0.2f);
        Resized.Invoke();
    }

    void Place(float seconds)
    {
        navigationBar.Place(IsWide, ShowsNavigationBar, seconds);
        profileBar.Place(TopMode, ShowsNavigationBar && IsWide ? NavigationBar.Width : 0, seconds);
    }
}
