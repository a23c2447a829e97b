using System.Numerics;

namespace Velkor.UI;

/// <summary>
/// A binder: leaves of lit paper with their dividers, and rings that hold them. A leaf follows the finger and falls into place; it lies open on both
/// sides of its fold where there is room. Only two leaves exist, whatever it holds.
/// </summary>
public sealed partial class BinderPages : ScrollView
{
    const float Turns = 0.22f, Edge = 10, TurnsFrom = 0.22f, ThrownFrom = 900, LeastWheel = 0.1f, Rings = 3;

    /// <summary>What a page leaves free for the rings, and at its other side.</summary>
    public const float Binding = 40, Margin = 22;

    readonly List<Leaf> leaves = [];
    IReadOnlyList<PreviewScrollbar.NodeData> tabs = [];
    SceneObject rings = null!, fold = null!;
    PreviewScrollbar dividers = null!;
    Action<SceneObject, int> fill = null!;
    Vector2 dragFrom, dragLast;
    float speed;
    int open, coming;
    bool isHeld, wasOnwards;

    Leaf Front => leaves[0];
    Leaf Other => leaves[1];

    /// <summary>Told when another leaf lies open, whoever turned to it.</summary>
    public Signal<int> Chosen { get; } = new();

    /// <summary>Which leaf lies open; −1 when there is none.</summary>
    public int Open => tabs.Count == 0 ? -1 : open;

    /// <summary>The page that is seen, with what was built on it.</summary>
    public SceneObject Page => Front.Page;

    public bool IsTurning { get; private set; }

    /// <param name="build">Builds what a page is filled with, once for each of the two leaves.</param>
    /// <param name="fill">Fills a page with what belongs on the leaf of some index.</param>
    internal static BinderPages Make(SceneObject parent, Action<SceneObject> build, Action<SceneObject, int> fill)
    {
        var item = parent.New("Binder").Fill().Asks(0, 0, 1, 1);
        for (var i = 2; i > 0; i--)
        {
            var below = item.AddPanel("Below", Color.Lerp(PaperTone.Dark, Color.Black, 0.1f * i), Space.Corner, 4).Fill(20, PreviewScrollbar.Height + 6, Edge - i * 5, 0);
            (below.Get<Panel>()!.LineColor, below.Get<Panel>()!.LineWidth) = (Color.Black.WithAlpha(0.25f), 1);
        }
        var dividers = PreviewScrollbar.Make(item);
        dividers.Owner.Top(PreviewScrollbar.Height, 0, 0, Edge);
        var area = item.New("Leaves").Fill();
        area.Add<Mask>();
        var made = new BinderPages { fill = fill, dividers = dividers, Horizontal = true, Vertical = false };
        for (var i = 0; i < 2; i++) made.leaves.Add(new Leaf(area, build));
        made.rings = item.New("Rings").Fill(0, PreviewScrollbar.Height);
        made.fold = made.rings.New("Fold").Fill().Add(new FoldShade()).Owner;
        for (var i = 0; i < Rings; i++) AddRing(made.rings);
        dividers.ValueChanged.Add(made.TurnTo);
        // whoever looks for another leaf sees all dividers alike
        dividers.Held.Add(isHeld => made.Front.ShowsTab = !isHeld);
        // the open one lies over the others, and would hide their frame
        dividers.Owner.Get<FocusRing>()!.Enabled = false;
        dividers.StateChanged += (state, _) => made.leaves.ForEach(leaf => leaf.Frame.SetActive(state == ControlState.Selected));
        area.Add(made);
        // drags across come here only when there is something to move
        made.Content = area.New("Reach").At(Point.TopLeft, 100_000, 1);
        made.Show([], 0);
        return made;
    }

    static void AddRing(SceneObject parent)
    {
        var ring = parent.New("Ring");
        ring.New("Hole").Add(new Panel { Color = PaperTone.Hole, Radius = 12 });
        ring.New("Hole").Add(new Panel { Color = PaperTone.Hole, Radius = 12 });
        ring.New("Metal").Fill(0, 5, 0, 5).Add(new Panel { Color = PaperTone.Metal, LowerColor = PaperTone.DarkMetal, Radius = 8, Shadow = 3 });
    }

    /// <summary>Shows other leaves, with one of them open.</summary>
    public void Show(IReadOnlyList<PreviewScrollbar.NodeData> all, int at)
    {
        Settle();
        tabs = all;
        open = Math.Clamp(at, 0, Math.Max(0, all.Count - 1));
        dividers.Init(all, open);
        Other.Owner.SetActive(false);
        Front.Owner.SetActive(true);
        Front.Place(0);
        Lay(Front, open);
        if (all.Count > 0) fill(Front.Page, open);
    }

    /// <summary>Turns to a leaf. The first one follows the last.</summary>
    public void TurnTo(int index)
    {
        if (tabs.Count < 2 || index == open) return;
        Settle();
        var isOnwards = index > open;
        Prepare(index, isOnwards);
        Fall(isOnwards, true);
    }

    public void TurnBy(int way)
    {
        if (tabs.Count < 2) return;
        Settle();
        Prepare((open + way + tabs.Count) % tabs.Count, way > 0);
        Fall(way > 0, true);
    }

    /// <summary>Puts the leaf that comes below the open one, or beside it, from where it will come over it.</summary>
    void Prepare(int index, bool isOnwards)
    {
        coming = index;
        Other.Owner.SetActive(true);
        Lay(Other, index);
        fill(Other.Page, index);
        Other.Place(isOnwards ? 0 : -1);
        (isOnwards ? Front : Other).Owner.MoveToFront();
    }

    void Fall(bool isOnwards, bool isTurned)
    {
        IsTurning = true;
        var moving = isOnwards ? Front : Other;
        if (isTurned) Sounds.Play(Sound.Page);
        moving.Owner.MoveTo(Leaf.Along, isOnwards == isTurned ? -1f : 0f, Turns, Easing.CubicOut, () => End(isTurned));
    }

    void End(bool isTurned)
    {
        if (!IsTurning) return;
        IsTurning = false;
        if (isTurned)
        {
            leaves.Reverse();
            open = coming;
        }
        Front.Place(0);
        Other.Owner.SetActive(false);
        if (!isTurned) return;
        dividers.SetValue(open, silent: true);
        Lay(Front, open);
        Chosen.Invoke(open);
    }

    /// <summary>What still moves has arrived. The end of a turn exchanges the leaves.</summary>
    void Settle()
    {
        foreach (var leaf in leaves.ToArray()) leaf.Owner.Get<Motions>()?.Finish();
    }

    void Lay(Leaf leaf, int index)
    {
        var (from, width) = tabs.Count == 0 ? (0, 0) : dividers.PlaceOf(index, index);
        leaf.Lay(tabs.ElementAtOrDefault(index), from, width);
    }

    public override void OnSizeChanged()
    {
        Lay(Front, open);
        var isOpen = PocketGrid.IsOpen(Transform.Width);
        fold.SetActive(isOpen);
        var height = rings.Transform.Height;
        for (var i = 0; i < Rings; i++)
        {
            var ring = rings.Children[i + 1];
            if (isOpen) ring.At(Point.Centre, 92, 26, -Edge / 2, (1 - i) * height * 0.3f);
            else ring.At(Point.Left, 56, 24, -28, (1 - i) * height * 0.31f);
            ring.Children[0].At(Point.Right, 24, 24);
            ring.Children[1].At(Point.Left, 24, 24);
            ring.Children[1].SetActive(isOpen);
        }
    }

    public override void OnLateUpdate() { }

    public override void OnDragPrepared(PointerEvent e) { }

    public override void OnDragBegun(PointerEvent e)
    {
        var way = Vector2.Abs(e.Position - e.PressPosition);
        if (isHeld || tabs.Count < 2 || way.X <= way.Y || Viewport.Transform.PlanePoint(e.Position) is not { } point) return;
        Settle();
        (isHeld, dragFrom, dragLast, speed) = (true, point, point, 0);
        var isOnwards = e.Position.X < e.PressPosition.X;
        Prepare((open + (isOnwards ? 1 : -1) + tabs.Count) % tabs.Count, isOnwards);
        wasOnwards = isOnwards;
    }

    public override void OnDragged(PointerEvent e)
    {
        if (!isHeld || Viewport.Transform.PlanePoint(e.Position) is not { } point) return;
        speed = 0.6f * speed + 0.4f * (point.X - dragLast.X) / Math.Max(0.001f, Stage.Time.UnscaledDelta);
        dragLast = point;
        var way = (point.X - dragFrom.X) / Math.Max(1, Transform.Width);
        // whoever changes their mind turns the other way
        if (way != 0 && way < 0 != wasOnwards)
        {
            wasOnwards = way < 0;
            Front.Place(0);
            Prepare((open + (wasOnwards ? 1 : -1) + tabs.Count) % tabs.Count, wasOnwards);
        }
        if (wasOnwards) Front.Place(Math.Clamp(way, -1, 0));
        else Other.Place(Math.Clamp(way - 1, -1, 0));
    }

    public override void OnDragEnded(PointerEvent e)
    {
        if (!isHeld) return;
        isHeld = false;
        var way = (dragLast.X - dragFrom.X) / Math.Max(1, Transform.Width) * (wasOnwards ? -1 : 1);
        var thrown = speed * (wasOnwards ? -1 : 1);
        Fall(wasOnwards, !e.IsCancelled && (thrown > ThrownFrom || way > TurnsFrom && thrown > -ThrownFrom));
    }

    public override void OnScrolled(PointerEvent e)
    {
        // a finger that comes to rest on a touchpad trembles
        if (!IsTurning && MathF.Abs(e.Scroll.X) > LeastWheel) TurnBy(e.Scroll.X > 0 ? 1 : -1);
    }

    public override bool OnKey(KeyPress key) => false;
    public override bool CanFocus => false;
    public override void Reveal(SceneObject item) { }
}

public static partial class Kit
{
    /// <summary>A binder whose pages are turned sideways.</summary>
    /// <param name="build">Builds what a page is filled with.</param>
    /// <param name="fill">Fills a page with what belongs to the divider of some index.</param>
    public static BinderPages AddBinder(this SceneObject parent, Action<SceneObject> build, Action<SceneObject, int> fill) => BinderPages.Make(parent, build, fill);
}
