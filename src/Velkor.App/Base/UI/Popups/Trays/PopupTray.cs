using Velkor.UI;

namespace Velkor;

/// <summary>
/// A sheet that rises from the lower edge of its screen. It is dragged by its head between a lower and an upper place, and down to close it. A tray
/// derives from this class, fills <see cref="Content"/> and is seen after <see cref="ShowInternal"/>.
/// </summary>
public abstract partial class PopupTray : Component, IAnimated, ISizeWatcher
{
    const float Head = 72, ArrivesIn = 0.12f;

    SceneObject sheet = null!;
    Group shade = null!;
    DragButton head = null!;
    float margin, target, speed;
    bool isMoving, isClosing, isShown, isLarge;

    /// <summary>How far below the screen's upper edge the sheet stands when it is shown small.</summary>
    public float InitMargin { get; set; } = 615;

    /// <summary>The same when it is shown large.</summary>
    public float MaxMargin { get; set; } = Space.Six;

    /// <summary>Off, people can make it small and large, but not take it away.</summary>
    public bool AllowClose { get; init; } = true;

    public bool IsMaximized { get; private set; }

    /// <summary>What the sheet holds; it reaches down to the screen's edge.</summary>
    protected SceneObject Content { get; private set; } = null!;

    // The sheet pushed down until only its head would be seen.
    float ClosedMargin => Transform.Height;
    float SmallMargin => Math.Clamp(InitMargin, MaxMargin, Math.Max(MaxMargin, Transform.Height - 3 * Head));

    /// <summary>Puts a tray over a screen. It stays out of sight until it is shown.</summary>
    public static T Add<T>(SceneObject screen, T tray) where T : PopupTray
    {
        var root = screen.New(typeof(T).Name).Fill();
        root.Add<LayoutElement>().IgnoreLayout = true;
        root.Add<FocusTrap>();
        root.SetActive(false);
        tray.BuildSheet(root);
        root.Add(tray);
        tray.Fill(tray.Content);
        return tray;
    }

    void BuildSheet(SceneObject root)
    {
        shade = root.New("Shade").Fill().Add<Group>();
        PopupFrame.AddPressArea(shade.Owner, "Outside", () =>
        {
            if (AllowClose) Hide();
        }).Owner.Get<Panel>()!.Color = Theme.Current.Shade;
        sheet = root.AddPanel("Sheet", shadow: Space.OneAndHalf).Fill(bottom: -Space.Corner);
        sheet.Get<Panel>()!.CatchesPointer = true;
        var grip = sheet.New("Head").Top(Head);
        grip.Add(new Panel { Color = Color.Clear, CatchesPointer = true });
        grip.AddPanel("Mark", Theme.Current.Line, 4).At(Point.Centre, Space.Six, 8);
        head = grip.Add(new DragButton { Label = I2Loc.Get(AllowClose ? "Common/CLOSE" : "Popups/RESIZE") });
        grip.Add(new FocusRing { Inset = Space.Half });
        head.Clicked.Add(OnHeadPressed);
        head.Dragging.Add(OnDragging);
        head.DraggingCompleted.Add(OnDragged);
        Content = sheet.New("Content").Fill(top: Head, bottom: Space.Corner);
    }

    /// <summary>Builds what the tray holds.</summary>
    protected abstract void Fill(SceneObject content);

    /// <summary>Answers whether the person may leave the screen below, with whatever they have begun here.</summary>
    public virtual Task<bool> MayLose() => Task.FromResult(true);

    /// <summary>The tray has been taken away.</summary>
    protected virtual void OnClosed() { }

    /// <summary>The sheet has come to rest large.</summary>
    protected virtual void OnMaximized() { }

    /// <summary>The sheet has come to rest small.</summary>
    protected virtual void OnMinimized() { }

    /// <summary>Somebody has made it large.</summary>
    protected virtual void OnMaximizeSelected() { }

    /// <summary>Somebody has made it small.</summary>
    protected virtual void OnMinimizeSelected() { }

    /// <param name="fromTop">Whether it begins at its top again, wherever it was scrolled to when it was taken away.</param>
    protected void ShowInternal(bool maximized, bool fromTop = false)
    {
        Owner.SetActive(true);
        if (fromTop && !isShown && Content.GetBelow<ScrollView>() is { } view) view.DistanceFromTop = 0;
        if (!isShown) margin = AllowClose ? ClosedMargin : maximized ? MaxMargin : SmallMargin;
        (isShown, isClosing, isLarge) = (true, false, maximized);
        Settle();
    }

    /// <summary>Brings back what was taken away a moment ago, as large as it was.</summary>
    protected void ShowAgain() => ShowInternal(isLarge);

    float RestingPlace => isLarge ? MaxMargin : SmallMargin;

    void Settle() => MoveTo(RestingPlace);

    public void Hide()
    {
        if (!isShown) return;
        head.CancelDragging();
        isClosing = true;
        MoveTo(ClosedMargin);
    }

    void MoveTo(float place)
    {
        (target, isMoving) = (place, true);
        Place();
    }

    void Place()
    {
        sheet.Transform.OffsetMax = new(0, -margin);
        var way = ClosedMargin - SmallMargin;
        shade.Alpha = way <= 0 ? 1 : Math.Clamp((ClosedMargin - margin) / way, 0, 1);
    }

    public void Animate(float seconds)
    {
        if (!isMoving) return;
        margin = Smooth.Damp(margin, target, ref speed, ArrivesIn, seconds);
        if (MathF.Abs(margin - target) < 1) (margin, speed, isMoving) = (target, 0, false);
        Place();
        if (!isMoving) Rest();
    }

    void Rest()
    {
        if (isClosing)
        {
            (isShown, isClosing, IsMaximized) = (false, false, false);
            Owner.SetActive(false);
            OnClosed();
            return;
        }
        var wasMaximized = IsMaximized;
        IsMaximized = margin <= MaxMargin;
        if (IsMaximized && !wasMaximized) OnMaximized();
        else if (!IsMaximized) OnMinimized();
    }

    public void OnSizeChanged()
    {
        if (!isShown || isClosing) return;
        if (target == RestingPlace) Place();
        else Settle();
    }

    protected override void OnEnable() => BackButtonManager.Instance?.AddHandler(OnBack);
    protected override void OnDisable() => BackButtonManager.Instance?.RemoveHandler(OnBack);

    bool OnBack()
    {
        if (AllowClose) Hide();
        return AllowClose;
    }
}
