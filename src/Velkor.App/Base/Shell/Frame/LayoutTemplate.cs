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

    /// <summary>From this width on the profile bar stands in the upper right corner, whatever screen is seen, and how much room it has there.</summary>
    const float CornerFrom = 1600, CornerWidth = 768;

    /// <summary>From this width on it leaves enough room at its left for the head of a column in the middle.</summary>
    const float BesideColumnFrom = 2240;

    /// <summary>What a head has above it in that row.</summary>
    const float HeadMargin = 6;

    ProfileBar profileBar = null!;
    NavigationBar navigationBar = null!;
    Wood table = null!;

    /// <summary>Where the screens stand.</summary>
    public SceneObject Middle { get; private set; } = null!;
    public DisplayMode TopMode { get; private set; } = DisplayMode.Hidden;
    public bool ShowsNavigationBar { get; private set; }

    /// <summary>Off while a screen without a frame, such as the sign-in, covers it: then nothing of it is found or drawn.</summary>
    internal bool IsSeen { set => Owner.GetAbove<Canvas>()!.Enabled = value; }

    /// <summary>Told when the bars stand elsewhere.</summary>
    public Signal Resized { get; } = new();

    bool IsWide => Transform.Width >= WideFrom;
    bool HasCorner => Transform.Width >= CornerFrom;

    internal static void BuildScene(SceneObject scene)
    {
        scene.Add<Canvas>();
        var item = scene.New("Frame").Fill();
        item.Add(new Panel { Color = Color.Clear, CatchesPointer = true });
        var frame = item.Add<LayoutTemplate>();
        frame.table = item.AddWood();
        frame.table.Owner.GetAbove<Sheet>()!.IsKept = true;
        frame.Middle = item.New("Middle").Fill();
        frame.profileBar = ProfileBar.Make(item);
        frame.navigationBar = NavigationBar.Make(item);
        frame.Place(0);
    }

    /// <summary>What a screen leaves free for the bars that it wants.</summary>
    internal Margins RoomFor(LayoutTemplateData layout)
    {
        var side = layout.ShowsNavigationBar && IsWide ? NavigationBar.Width : 0;
        var bottom = layout.ShowsNavigationBar && !IsWide ? NavigationBar.Height : 0;
        return new Margins(side, RoomBeside(layout) > 0 ? HeadMargin : ProfileBar.HeightOf(Fitting(layout.Top)), 0, bottom);
    }

    /// <summary>What the head of a screen leaves free at its right for the profile bar; nothing where that stands above it.</summary>
    internal float RoomBeside(LayoutTemplateData layout) =>
        layout.Top != DisplayMode.Hidden && (layout.IsWide ? HasCorner : layout.HasHead && Transform.Width >= BesideColumnFrom) ? CornerWidth : 0;

    // there is no room for a large picture in the corner
    DisplayMode Fitting(DisplayMode top) => HasCorner && top == DisplayMode.Full ? DisplayMode.Small : top;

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
        profileBar.Place(Fitting(TopMode), HasCorner ? Transform.Width - CornerWidth : ShowsNavigationBar && IsWide ? NavigationBar.Width : 0, seconds);
    }
}
