using Material.Icons;
using Velkor.UI;

namespace Velkor;

/// <summary>
/// The way back for a screen with a header of its own: an arrow, where there is a screen to go back to, and the back key, which otherwise leads home.
/// </summary>
public sealed class WayBack : Component
{
    Button arrow = null!;
    /// <summary>Hidden together with the arrow.</summary>
    Panel? disc;

    /// <summary>Goes back within the screen; false, when it is to be left.</summary>
    public Func<bool>? Within { get; set; }

    /// <summary>Whether there is a step back within the screen.</summary>
    public Func<bool>? HasStep { get; set; }

    /// <summary>Whether the way back is shown elsewhere: the back key is heard all the same.</summary>
    public bool IsHidden
    {
        get;
        set
        {
            field = value;
            Refresh();
        }
    }

    /// <summary>Where the row begins without an arrow.</summary>
    float? edge;

    /// <summary>
    /// Makes the arrow in a row; what follows it there moves up when there is none. With it the row begins further out: its sign stands where else the
    /// title would.
    /// </summary>
    public static WayBack Make(SceneObject row)
    {
        var made = row.Add<WayBack>();
        row.Add<FocusHead>();
        made.arrow = row.AddIconButton(MaterialIconKind.ArrowLeft, "", () => made.Go()).Localized("Common/Back");
        made.Refresh();
        return made;
    }

    /// <summary>Makes the arrow on a dark disc in the upper left corner, where it lies over a picture.</summary>
    public static WayBack MakeOver(SceneObject picture, float x, float y)
    {
        var corner = picture.AddPanel("Back", Theme.Current.Background.WithAlpha(0.9f), Space.Touch / 2).At(Point.TopLeft, Space.Touch, Space.Touch, x, y);
        var made = Make(corner);
        made.disc = corner.Get<Panel>();
        made.Refresh();
        return made;
    }

    protected override void OnEnable()
    {
        BackButtonManager.Instance?.AddHandler(Go);
        LayoutContainer.TabSelectedEvent.Add(OnScreenShown);
        Refresh();
    }

    protected override void OnDisable()
    {
        BackButtonManager.Instance?.RemoveHandler(Go);
        LayoutContainer.TabSelectedEvent.Remove(OnScreenShown);
    }

    // only now is it known what lies behind; a screen that is being left stays as it is
    void OnScreenShown(UrlBuilder url)
    {
        if (NavigationManager.Instance?.IsInFront(Owner) != false) Refresh();
    }

    /// <summary>The screen has gone a step on or back.</summary>
    public void Refresh()
    {
        var hasWay = HasStep?.Invoke() == true || NavigationManager.Instance?.CanNavigateBack == true;
        arrow?.Owner.SetActive(hasWay && !IsHidden);
        disc?.Enabled = hasWay;
        // on a disc it stays in the middle
        if (Owner.Get<Panel>() is not null || Owner.Get<StackGroup>() is not { } row) return;
        edge ??= row.Padding.Left;
        row.Padding = row.Padding with { Left = edge.Value - (hasWay && !IsHidden ? Space.ArrowInset : 0) };
    }

    bool Go()
    {
        if (Within?.Invoke() == true) return true;
        if (NavigationManager.Instance is not { } navigation) return false;
        navigation.NavigateBackOrHome();
        return true;
    }
}
