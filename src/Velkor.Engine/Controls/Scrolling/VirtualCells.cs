namespace Velkor.Engine;

/// <summary>
/// Fills the scroll view on its object with as many cells as can be seen, however many things there are: cells that leave the window are used
/// again for what enters it. One row beyond each edge is ready before it is seen, and for the keyboard to go to.
/// </summary>
public abstract class VirtualCells : Component, ISizeWatcher, IControl
{
    const int MostRounds = 8;

    // in the order of their index, without gaps
    readonly List<SceneObject> shown = [];
    readonly Stack<SceneObject> free = new();
    int first, count;
    bool isFilling, isStale, isOld;

    /// <summary>The thing at the window's upper edge, how much of its row is above that, and how far the content was scrolled then.</summary>
    (int Index, float Share, float Distance) held;
    float arrangedFor;

    /// <summary>Builds an empty cell, once for each place that can be seen.</summary>
    public required Action<SceneObject> BuildCell { get; init; }

    /// <summary>Shows a thing, given by its index, in a cell that may have shown another one before.</summary>
    public required Action<SceneObject, int> Fill { get; init; }

    /// <summary>Told when a cell leaves the window and is put aside, so that it can give back what it holds.</summary>
    public Action<SceneObject>? Emptied { get; init; }

    /// <summary>Told when cells have come into the window or left it, been filled anew, or the number of things is another one.</summary>
    public Action? WindowChanged { get; set; }

    public Margins Padding { get; init; }
    public float Spacing { get; init; }
    public string Label { get; set; } = "";

    /// <summary>Also there for cells that were made out of sight, and get their things before they are first seen.</summary>
    public ScrollView View => field ??= Owner.Get<ScrollView>() ?? throw new InvalidOperationException($"'{Owner.Path}' has no scroll view to put cells into.");

    /// <summary>How many things there are.</summary>
    public int Count => count;

    /// <summary>The cells that exist, in use or not.</summary>
    public int CellsMade { get; private set; }

    /// <summary>The first thing that has a cell, and the one after the last.</summary>
    public (int First, int End) Shown => (first, first + shown.Count);

    /// <summary>Whether there is much more than can be seen at once.</summary>
    internal bool IsLong => View.Live() is not null && View.Hidden(Axis.Vertical) > View.Viewport.Transform.Height;

    internal SceneObject? CellWith(SceneObject control) => shown.Find(control.IsBelow);

    internal bool IsInView(SceneObject control) => shown.FindIndex(control.IsBelow) is >= 0 and var at && IsInView(first + at);

    Role IControl.Role => Role.List;
    string IControl.Value => count.ToString(Stage.Run.Culture);
    bool IControl.IsInteractable => IsRunning;
    void IControl.Act() { }

    /// <summary>How many things stand side by side.</summary>
    public int Columns { get; protected set; } = 1;
    protected int Rows => (count + Columns - 1) / Columns;
    protected float InnerWidth => Math.Max(0, View.Viewport.Transform.Width - Padding.Left - Padding.Right);

    /// <summary>Decides how many columns there are and how high rows are, for a new width or number of things.</summary>
    protected abstract void PlanRows();

    /// <summary>The distance of a row's upper edge from the first one's; asked for the row after the last as well.</summary>
    protected abstract float TopOf(int row);
    protected abstract int RowAt(float distance);
    protected abstract void Place(SceneObject cell, int index);

    /// <summary>Called when a cell has been filled; true when its row has turned out to have another height.</summary>
    protected virtual bool LearnHeight(SceneObject cell, int index) => false;

    protected internal override void OnEnable()
    {
        View.Changed.Add(OnScrolled);
        Arrange();
    }

    protected internal override void OnDisable() => View.Changed.Remove(OnScrolled);

    void OnScrolled(System.Numerics.Vector2 position) => FillWindow();

    public void OnSizeChanged() => Arrange();

    /// <summary>The cell of a thing, when it has one.</summary>
    public SceneObject? CellOf(int index) => index >= first && index < first + shown.Count ? shown[index - first] : null;

    /// <summary>Shows so many things from now on. All cells are filled anew, whatever they have shown before.</summary>
    public void Show(int number)
    {
        count = Math.Max(0, number);
        held = default;
        isOld = true;
        Arrange();
    }

    /// <summary>Things have come or gone at the end; the others stay as they were.</summary>
    public void Resize(int number)
    {
        // a long list whose length nobody knows would run on and on
        if (number > count) View.KeepGoal();
        count = Math.Max(0, number);
        Arrange();
    }

    /// <summary>Fills the cell of one thing anew, if it has one.</summary>
    public void Refresh(int index)
    {
        if (CellOf(index) is not { } cell || index >= count) return;
        Show(cell, index);
        Arrange();
    }

    /// <summary>Whether a thing is seen from its upper to its lower edge.</summary>
    public bool IsInView(int index)
    {
        var row = index / Columns;
        var above = Padding.Top - View.DistanceFromTop;
        return index < count && TopOf(row) + above >= 0 && TopOf(row + 1) - Spacing + above <= View.Viewport.Transform.Height;
    }

    /// <summary>Brings a thing to the upper edge, as far as the end of the list allows.</summary>
    public void ScrollTo(int index, bool smoothly = false)
    {
        if (count == 0) return;
        held = default;
        if (!IsRunning)
        {
            // out of sight nothing is arranged, but the place must be there to go to
            PlanRows();
            SetLength();
        }
        var wanted = TopOf(Math.Clamp(index, 0, count - 1) / Columns);
        var way = Math.Clamp(wanted, 0, Math.Max(0, View.Hidden(Axis.Vertical))) - View.DistanceFromTop;
        if (smoothly) View.Glide(new System.Numerics.Vector2(0, way));
        else
        {
            View.StopMovement();
            View.DistanceFromTop += way;
            if (IsRunning) FillWindow();
        }
    }

    /// <summary>Things have come or gone above, so that this one stands at another place: whoever has scrolled goes on seeing what they saw.</summary>
    /// <param name="refresh">Fills the cells anew, by which rows may turn out to have other heights.</param>
    public void Follow(int index, int now, Action refresh)
    {
        var hasScrolled = IsRunning && View.DistanceFromTop > Padding.Top;
        var above = hasScrolled ? View.DistanceFromTop - TopOf(index / Columns) : 0;
        if (hasScrolled) View.DistanceFromTop = TopOf(now / Columns) + above;
        refresh();
        if (hasScrolled) View.DistanceFromTop = TopOf(now / Columns) + above;
    }

    void Arrange()
    {
        if (!IsRunning || View.Content is null) return;
        // another width brings other columns and heights
        var isOther = arrangedFor != InnerWidth;
        if (isOther) TakeHold();
        arrangedFor = InnerWidth;
        PlanRows();
        SetLength();
        var changed = false;
        for (var i = 0; i < shown.Count && first + i < count; i++)
        {
            Place(shown[i], first + i);
            if (!isOld) changed |= LearnHeight(shown[i], first + i);
        }
        if (changed) Rearrange();
        if (isOther) KeepHold();
        FillWindow();
        if (isOther) held.Distance = View.DistanceFromTop;
    }

    void TakeHold()
    {
        var distance = View.DistanceFromTop;
        // whoever pulls a window through many widths has not scrolled between them
        if (MathF.Abs(distance - held.Distance) < 1) return;
        var row = RowAt(distance - Padding.Top);
        held = (row * Columns, (distance - Padding.Top - TopOf(row)) / Math.Max(1, TopOf(row + 1) - TopOf(row)), distance);
    }

    void KeepHold()
    {
        var row = held.Index / Columns;
        if (held is { Index: 0, Share: <= 0 } || row >= Rows) return;
        var distance = Padding.Top + TopOf(row) + held.Share * (TopOf(row + 1) - TopOf(row));
        View.DistanceFromTop = Math.Clamp(distance, 0, Math.Max(0, View.Hidden(Axis.Vertical)));
    }

    void SetLength() => View.Content!.Transform.SetHeight(count == 0 ? 0 : TopOf(Rows) - Spacing + Padding.Top + Padding.Bottom);

    void FillWindow()
    {
        isStale = true;
        // filling may change the number of things, or scroll
        if (isFilling) return;
        isFilling = true;
        var isAtEnd = View.Hidden(Axis.Vertical) is > 0 and var hidden && View.DistanceFromTop > hidden - 1;
        try
        {
            for (var round = 0; isStale && round < MostRounds; round++)
            {
                isStale = false;
                FillRange();
                // the last rows may turn out to be higher: whoever was led to the end is there all the same
                if (isAtEnd) View.DistanceFromTop = Math.Max(View.DistanceFromTop, View.Hidden(Axis.Vertical));
            }
        }
        finally
        {
            isFilling = false;
        }
        WindowChanged?.Invoke();
    }

    void FillRange()
    {
        var from = View.DistanceFromTop - Padding.Top;
        var newFirst = Math.Clamp((RowAt(from) - 1) * Columns, 0, count);
        var end = Math.Clamp((RowAt(from + View.Viewport.Transform.Height) + 2) * Columns, newFirst, count);
        while (shown.Count > 0 && (first < newFirst || first >= end))
        {
            TakeAway(0);
            first++;
        }
        while (shown.Count > 0 && first + shown.Count > end) TakeAway(shown.Count - 1);
        if (shown.Count == 0) first = newFirst;
        var changed = isOld && FillAnew();
        while (first > newFirst) changed |= Put(0, --first);
        while (first + shown.Count < end) changed |= Put(shown.Count, first + shown.Count);
        foreach (var cell in free) cell.SetActive(false);
        if (changed) Rearrange();
    }

    bool FillAnew()
    {
        isOld = false;
        var changed = false;
        for (var i = 0; i < shown.Count; i++)
        {
            Show(shown[i], first + i);
            changed |= LearnHeight(shown[i], first + i);
        }
        return changed;
    }

    bool Put(int at, int index)
    {
        if (!free.TryPop(out var cell))
        {
            cell = View.Content!.Build("Cell", BuildCell);
            CellsMade++;
        }
        shown.Insert(at, cell);
        cell.SetActive(true);
        // the keyboard goes by the order of the tree
        if (at == 0) cell.MoveToBack();
        else cell.MoveToFront();
        Place(cell, index);
        Show(cell, index);
        return LearnHeight(cell, index);
    }

    void TakeAway(int at)
    {
        var cell = shown[at];
        shown.RemoveAt(at);
        free.Push(cell);
        // a focus in the cell would jump to whatever it shows next; the view keeps the keys
        if (Stage.Input.Selection.Current.Live() is { } selected && selected.IsBelow(cell)) Stage.Input.Selection.Set(Owner);
        Emptied?.Invoke(cell);
    }

    void Show(SceneObject cell, int index)
    {
        // filling another cell may have left fewer things
        if (index >= count) return;
        try
        {
            Fill(cell, index);
        }
        catch (Exception exception)
        {
            Stage.Run.Log.Exception(exception, $"The cell of {index} in '{Owner.Path}' could not be filled.");
        }
    }

    /// <summary>Moves everything to where it belongs now that rows have another height; what is seen stays where it is.</summary>
    void Rearrange()
    {
        SetLength();
        for (var i = 0; i < shown.Count && first + i < count; i++) Place(shown[i], first + i);
        isStale = true;
    }
}
