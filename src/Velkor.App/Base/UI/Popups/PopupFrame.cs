namespace Velkor.UI;

/// <summary>
/// The look that all popups have: a leaf of paper that rises as it appears, over a shade that dims what lies behind. It is as high as its content
/// and leaves the window's edges free. In a narrow window a tray stands at the lower edge instead, where the thumb is.
/// </summary>
public sealed class PopupFrame : Component, IAnimated, ISizeWatcher
{
    const float AppearsIn = 0.25f, LeavesIn = 0.2f, Rise = 48, Width = 640, Margin = 40, TicketAbove = 146;

    Group whole = null!;
    float shown, above;
    bool isTray, isTicket;
    SceneObject subject = null!;

    /// <summary>The column that holds the popup's content.</summary>
    public SceneObject Panel { get; private set; } = null!;

    /// <summary>A press beside the panel.</summary>
    public Button Outside { get; private set; } = null!;

    /// <summary>Gives an object the look of a popup. Its content goes into <see cref="Panel"/>.</summary>
    public static PopupFrame Make(SceneObject root, bool isTray = false)
    {
        root.Fill();
        var frame = root.Add<PopupFrame>();
        frame.isTray = isTray;
        frame.whole = root.Add<Group>();
        root.Add<FocusTrap>();
        frame.Outside = AddPressArea(root, "Shade");
        frame.Outside.Owner.Get<Panel>()!.Color = Theme.Current.Shade;
        frame.Panel = root.AddPaper(PaperCut.Sheet, above: 24).At(Point.Centre, Width, 0);
        frame.Panel.Get<Panel>()!.CatchesPointer = true;
        frame.Panel.Stacked(Axis.Vertical, Space.OneAndHalf, new Margins(Space.Two, Margin));
        frame.Panel.Add(new PopupSize { Frame = frame });
        frame.subject = frame.Panel.New("Subject");
        frame.subject.SetActive(false);
        return frame;
    }

    /// <summary>Lays what the popup is about over the upper edge of the leaf, half of it outside. There is none without an address.</summary>
    /// <param name="address">Where its picture is, as <see cref="URLs"/> says.</param>
    public void ShowThing(string? address, float width = 232, float height = 232)
    {
        subject.Clear();
        subject.SetActive(!string.IsNullOrEmpty(address));
        above = subject.ActiveSelf ? height / 2 : 0;
        if (above == 0) return;
        subject.Asks(height: above - Margin);
        subject.AddThing(address, width, height, Point.Top, 0, above + Margin, -5, 20);
    }

    /// <summary>Lets an empty leaf fall back and the light return, while the popup itself has gone already. Only a short notice keeps its words.</summary>
    public void Leave()
    {
        var left = Stage.Root.New("Popup that leaves").Fill();
        left.Add<Canvas>().Order = Layer.Popups;
        left.New("Shade").Fill().Add<Panel>().Color = Outside.Owner.Get<Panel>()!.Color;
        left.Add<Group>().BlocksPointer = false;
        var leaf = isTicket ? Panel : left.AddPanel("Leaf", Theme.Paper.Background, Space.Corner);
        leaf.SetParent(left);
        var place = Panel.Transform;
        (leaf.Transform.AnchorMin, leaf.Transform.AnchorMax, leaf.Transform.Pivot) = (place.AnchorMin, place.AnchorMax, place.Pivot);
        (leaf.Transform.SizeDelta, leaf.Transform.AnchoredPosition) = (place.SizeDelta, place.AnchoredPosition);
        leaf.MoveTo(place.AnchoredPosition - new System.Numerics.Vector2(0, Rise), LeavesIn, Easing.CubicIn);
        left.FadeTo(0, LeavesIn, Easing.CubicOut, left.Destroy);
    }

    /// <summary>Fills a popup with something that can be pressed. Keys never reach it, since Escape does the same.</summary>
    public static Button AddPressArea(SceneObject root, string name, Action? pressed = null)
    {
        var area = root.New(name).Fill();
        var ground = area.Add<Panel>();
        (ground.Color, ground.CatchesPointer) = (Color.Clear, true);
        var button = area.Add<PressArea>();
        if (pressed is not null) button.Clicked.Add(pressed);
        return button;
    }

    /// <summary>Makes a short notice of the popup: a ticket above the lower edge, which darkens nothing and leaves presses and keys to what lies below.</summary>
    public void BecomeTicket()
    {
        if (isTicket) return;
        isTicket = true;
        whole.BlocksPointer = false;
        Owner.Get<FocusTrap>()!.Enabled = false;
        Outside.Owner.Get<Panel>()!.Color = Color.Clear;
        Panel.Get<Panel>()!.Shadow = 0;
        Panel.GetBelow<Sheet>()!.Owner.Destroy();
        var ticket = Panel.New("Ticket").Fill();
        ticket.Add<LayoutElement>().IgnoreLayout = true;
        ticket.MoveToBack();
        ticket.AsPaper(PaperCut.Ticket, 14);
        OnSizeChanged();
    }

    bool StandsAtEdge => isTray && Transform.Width <= Space.Column;

    public void OnSizeChanged()
    {
        var place = StandsAtEdge || isTicket ? Point.Bottom : Point.Centre;
        Panel.Transform.AnchorMin = Panel.Transform.AnchorMax = Panel.Transform.Pivot = place;
        Place();
        Panel.Transform.MarkLayout();
    }

    protected override void OnEnable()
    {
        shown = 0;
        Animate(0);
    }

    public void Animate(float seconds)
    {
        if (shown >= 1) return;
        shown = Math.Min(1, shown + seconds / AppearsIn);
        Place();
    }

    void Place()
    {
        whole.Alpha = Easing.CubicOut(shown);
        var left = 1 - (StandsAtEdge ? whole.Alpha : Easing.BackOut(shown));
        // a tray's lower corners lie below the edge
        var way = StandsAtEdge ? Space.Corner + Panel.Transform.Height * left : Rise * left;
        Panel.Transform.AnchoredPosition = new System.Numerics.Vector2(0, (isTicket ? TicketAbove : -above / 2) - way);
    }

    sealed class PressArea : Button
    {
        public override bool CanFocus => false;
    }

    sealed class PopupSize : Component, IFitter
    {
        public required PopupFrame Frame { get; init; }

        public void Fit(Axis axis)
        {
            var room = Owner.Parent!.Transform;
            if (axis == Axis.Horizontal) Transform.SetWidth(Frame.StandsAtEdge ? room.Width : Math.Min(Width, room.Width - 2 * Space.Two));
            else Transform.SetHeight(Math.Min(Transform.Measure(axis).Preferred, room.Height - 2 * Space.Three - Frame.above));
        }
    }
}
