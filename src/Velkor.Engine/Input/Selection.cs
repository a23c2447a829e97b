using System.Numerics;

namespace Velkor.Engine;

/// <summary>
/// The one object that keys and typed text go to. Tab and the arrow keys move it among the controls that are seen; the look of the control
/// shows it.
/// </summary>
public sealed partial class Selection(Stage stage)
{
    /// <summary>So soon, in seconds, nobody has read what has come in front: a key was pressed twice, or meant for what they were typing.</summary>
    const double TooSoon = 0.3;

    // the control that was selected last, what it lies in, the nearest first, and where: it may go, and others stay
    readonly List<SceneObject> around = [];
    SceneObject? last;
    Vector2 place;
    bool isChanging;
    (Key Key, double Begun, double Time, int Count, SceneObject? On) activated = (default, double.NegativeInfinity, double.NegativeInfinity, 0, null);

    public SceneObject? Current { get; private set; }

    /// <summary>Whether keys were used last, and not the pointer, so that the focus should be seen.</summary>
    public bool IsByKeyboard { get; private set; }

    public event Action<SceneObject?>? Changed;

    internal List<FocusTrap> Traps { get; } = [];

    internal ITextReceiver? TextReceiver => Current.Live()?.Get<ITextReceiver>();

    /// <summary>What receives typed text now; the window turns the system's text input on and off by it.</summary>
    public bool WantsText => TextReceiver is not null;
    public (Vector2 LowerLeft, Vector2 Size)? TextArea => TextReceiver?.TextArea;

    /// <summary>Whether a control only gets back what something in front of it had taken: whoever was typing there goes on.</summary>
    public bool IsReturning { get; private set; }

    /// <summary>Gives the keyboard back to where it was before something came in front.</summary>
    public void Return(SceneObject? item)
    {
        IsReturning = true;
        try
        {
            Set(item);
        }
        finally
        {
            IsReturning = false;
        }
    }

    /// <summary>Selects an object, or nothing. Refused while a change is still being told.</summary>
    public bool Set(SceneObject? item)
    {
        if (isChanging) return false;
        if (Current == item) return true;
        isChanging = true;
        try
        {
            var before = Current.Live();
            // what has come in front together with it takes the keyboard only now, and gives it back
            if (before is not null && Traps.FindLast(trap => item?.IsBelow(trap.Owner) == true) is { Before: null } front && !before.IsBelow(front.Owner)) front.Before = before;
            Current = item;
            if (item is not null) Remember(item);
            if (before is not null && item is not null && Traps.FindLast(trap => before.IsBelow(trap.Owner)) is { } trap) trap.Left = before;
            if (before is not null) StageInput.Tell<IDeselected>(before, l => l.OnDeselected());
            if (item is not null) StageInput.Tell<ISelected>(item, l => l.OnSelected());
            Changed?.Invoke(item);
        }
        finally
        {
            isChanging = false;
        }
        return true;
    }

    /// <summary>The control of an area that has the keyboard, or gets it back when what lies above has gone.</summary>
    public SceneObject? FindIn(SceneObject area) =>
        Current.Live()?.IsBelow(area) == true ? Current : Traps.Find(trap => trap.Before.Live()?.IsBelow(area) == true)?.Before;

    /// <summary>Something else has come into the place of a control: it takes over what <see cref="FindIn"/> said of that.</summary>
    public void Replace(SceneObject before, SceneObject now)
    {
        if (Traps.Find(trap => trap.Before == before) is { } trap) trap.Before = now;
        else Set(now);
    }

    /// <summary>Takes the keys away from an area that can't be used now, and tells where in it they were.</summary>
    public SceneObject? Leave(SceneObject area)
    {
        SceneObject? left = null;
        // nor do they return to it
        foreach (var trap in Traps)
            if (trap.Before.Live()?.IsBelow(area) == true) (left, trap.Before) = (trap.Before, null);
        if (Current.Live()?.IsBelow(area) != true) return left;
        left = Current;
        Set(null);
        return left;
    }

    // A press elsewhere takes the selection away before the press itself is told.
    internal void LeaveFor(SceneObject? pressed)
    {
        IsByKeyboard = false;
        around.Clear();
        if (Current is { } current && StageInput.FindHandler<ISelected>(pressed) != current && !IsBesideAnswers(pressed)) Set(null);
    }

    /// <summary>A press beside the buttons of a question leads nowhere: Enter still answers it.</summary>
    bool IsBesideAnswers(SceneObject? pressed) =>
        !WantsText && TrapInFront is { IsQuestion: true } && StageInput.FindHandler<IFocusStop>(pressed)?.Get<IFocusStop>() is not { CanFocus: true };

    internal void Type(string text)
    {
        // Enter ends what was typed, however soon
        activated.Count = 0;
        TextReceiver?.OnText(text);
    }

    internal void Key(KeyPress press)
    {
        // also Escape and Enter: what they open shows where the keyboard is
        if (!WantsText) IsByKeyboard = true;
        var isSecond = CountActivations(press) == 2;
        if (Current.Live() is { } current && (!current.IsActive || IsBehind(current))) Set(current.IsActive ? TakeBack(current) : null);
        if (press.IsActivation && !WantsText && TrapInFront is { } trap && IsUnread(trap))
        {
            activated.Count = 0;
            return;
        }
        // nor was anything else seen that the press before has led to
        if (isSecond && Current.Live() != activated.On) return;
        activated.On = Current.Live();
        if (Current.Live() is { } known) place = Middle(known);
        stage.Input.Pointers.IsSecondClick = isSecond;
        var isUsed = TellWatchers(press);
        stage.Input.Pointers.IsSecondClick = false;
        if (isUsed) return;
        if (Current.Live() is null && ScrollPage(press)) return;
        switch (press.Key)
        {
            case Velkor.Engine.Key.Tab: Step(press.Shift ? -1 : 1); break;
            case Velkor.Engine.Key.Left: Go(-Vector2.UnitX); break;
            case Velkor.Engine.Key.Right: Go(Vector2.UnitX); break;
            case Velkor.Engine.Key.Up: Go(Vector2.UnitY); break;
            case Velkor.Engine.Key.Down: Go(-Vector2.UnitY); break;
        }
    }

    /// <summary>How often Enter, or Space, was pressed in quick succession, with no other key between.</summary>
    int CountActivations(KeyPress press)
    {
        if (press.IsRepeat) return 0;
        var goesOn = press.Key == activated.Key && stage.Time.UnscaledBefore - activated.Time < Pointers.DoubleClickSeconds;
        var now = stage.Time.UnscaledNow;
        activated = (press.Key, goesOn ? activated.Begun : now, now, !press.IsActivation ? 0 : goesOn ? activated.Count + 1 : 1, activated.On);
        return activated.Count;
    }

    bool IsUnread(FocusTrap trap) => stage.Time.UnscaledBefore - trap.Since < TooSoon || (trap.IsQuestion && activated.Begun <= trap.Since);

    bool TellWatchers(KeyPress press)
    {
        for (var at = Current.Live(); at is not null; at = at.Parent)
            for (var i = 0; i < at.ComponentList.Count; i++)
                if (at.ComponentList[i] is IKeyWatcher watcher && at.ComponentList[i].IsRunning && watcher.OnKey(press)) return true;
        return false;
    }

    /// <summary>With nothing selected the keys belong to the page: to whatever scrolls there, the uppermost first.</summary>
    bool ScrollPage(KeyPress press)
    {
        var views = FocusArea.GetAllBelow<ScrollView>();
        for (var i = views.Count - 1; i >= 0; i--)
            if (views[i].IsRunning && IsShown(views[i].Owner) && views[i].OnKey(press)) return true;
        return false;
    }

    static bool IsShown(SceneObject item)
    {
        for (var at = item; at is not null; at = at.Parent)
            if (at.Canvas is { Enabled: false }) return false;
        return true;
    }

    void Step(int by)
    {
        var stops = Stops();
        if (stops.Count == 0) return;
        if (Current.Live() is null && FindNearest(stops) is { } near)
        {
            SelectByKey(near);
            return;
        }
        var at = Current is null ? -1 : stops.IndexOf(Current);
        if (at < 0 && by < 0) at = stops.Count;
        var next = (at + by + stops.Count) % stops.Count;
        if (LongListOf(Current) is { } list && list == LongListOf(stops[next]) && list.CellWith(Current!) != list.CellWith(stops[next]))
        {
            // Tab goes through the controls of one row and then behind the list, which would take it hours; the arrows go from row to row
            for (var passed = 1; passed < stops.Count && LongListOf(stops[next]) == list; passed++) next = (next + by + stops.Count) % stops.Count;
        }
        if (LongListOf(stops[next]) is { } entered && entered != LongListOf(Current)
            && stops.FindIndex(stop => LongListOf(stop) == entered && entered.IsInView(stop)) is >= 0 and var seen) next = seen;
        // whoever has none but these goes through them all the same
        for (var passed = 1; by > 0 && passed < stops.Count && stops[next].Get<IFocusStop>() is { IsAside: true }; passed++) next = (next + 1) % stops.Count;
        SelectByKey(stops[next]);
    }

    /// <summary>Where the keyboard was, also when its control is gone by the time it comes back.</summary>
    public (SceneObject? Last, Vector2 Place, SceneObject[] Around) Memory
    {
        get => (last, place, [.. around]);
        set
        {
            (last, place) = (value.Last, value.Place);
            around.Clear();
            around.AddRange(value.Around);
        }
    }

    static VirtualCells? LongListOf(SceneObject? item) => item.Live()?.GetAbove<VirtualCells>() is { IsLong: true } list && list.Owner != item ? list : null;

    /// <summary>A page that came behind something else has taken the keyboard: it gets it when that has gone.</summary>
    SceneObject? TakeBack(SceneObject behind)
    {
        var trap = TrapInFront!;
        trap.Before = behind;
        return trap.Left.Live() is { IsActive: true } left ? left : null;
    }

    void Remember(SceneObject item)
    {
        (last, place) = (item, Middle(item));
        around.Clear();
        for (var at = item.Parent; at is { Canvas: null }; at = at.Parent) around.Add(at);
    }

    /// <summary>Where a control has gone, such as a row that was taken away or a page that was built anew, the keyboard stays close to its place.</summary>
    SceneObject? FindNearest(List<SceneObject> stops)
    {
        if (last is not null && stops.Contains(last)) return null;
        var near = around.Where(static area => area.Live() is { IsActive: true }).Select(area => stops.FindAll(stop => stop.IsBelow(area))).FirstOrDefault(static found => found.Count > 0);
        around.Clear();
        return near?.MinBy(stop => Vector2.DistanceSquared(Middle(stop), place));
    }

    void SelectByKey(SceneObject item)
    {
        IsByKeyboard = true;
        Set(item);
        // whatever scrolls brings it into view
        StageInput.Bubble<IRevealer>(item.Parent, l => l.Reveal(item));
    }

    static Vector2 Middle(SceneObject item)
    {
        var middle = item.Transform.ToWorld(new Vector3(item.Transform.LowerLeft + item.Transform.Size / 2, 0));
        return new Vector2(middle.X, middle.Y);
    }

    /// <summary>
    /// Everything that the keyboard can reach now, in the order in which it is read, and where it is: from a button that was switched off by its
    /// press one goes on to the next.
    /// </summary>
    List<SceneObject> Stops()
    {
        var stops = new List<SceneObject>();
        Collect(FocusArea, stops, Current);
        if (TrapInFront?.Beside.Live() is { IsActive: true } beside) Collect(beside, stops, Current);
        return stops;
    }

    /// <summary>What the keyboard can reach below an object.</summary>
    public static List<SceneObject> StopsBelow(SceneObject area)
    {
        var stops = new List<SceneObject>();
        Collect(area, stops);
        return stops;
    }

    /// <summary>What lies behind a modal canvas is out of the keyboard's reach.</summary>
    SceneObject FocusArea => TrapInFront?.Owner ?? stage.Root;

    /// <summary>Whoever gave the keyboard back to a control may not know of what has come in front of it.</summary>
    bool IsBehind(SceneObject control) =>
        TrapInFront is { } trap && !control.IsBelow(trap.Owner) && (trap.Beside.Live() is not { } beside || !control.IsBelow(beside));

    FocusTrap? TrapInFront => stage.Root.GetAllBelow<FocusTrap>().Where(static trap => trap.IsRunning).Reverse().MaxBy(static trap => OrderOf(trap.Owner));

    static int OrderOf(SceneObject item)
    {
        for (var at = item; at is not null; at = at.Parent)
            if (at.Canvas?.Order is { } order) return order;
        return 0;
    }

    static void Collect(SceneObject at, List<SceneObject> stops, SceneObject? here = null)
    {
        if (!at.IsActive || at.Canvas is { Enabled: false } || at.Group is { Enabled: true, Interactable: false } || at.Sheet is { IsTurnedAway: true }) return;
        if (at.Get<IFocusGate>() is { LetsFocusIn: false }) return;
        if (at == here || at.Get<IFocusStop>() is { CanFocus: true }) stops.Add(at);
        if (at.ChildList.FindLast(static child => child.IsActive && child.Get<FocusCover>() is not null) is { } cover)
        {
            Collect(cover, stops, here);
            return;
        }
        var isReversed = at.Get<StackGroup>() is { Reverse: true };
        var first = at.ChildList.Find(static child => child.Get<FocusHead>() is not null);
        if (first is not null) Collect(first, stops, here);
        for (var i = 0; i < at.ChildList.Count; i++)
            if (at.ChildList[isReversed ? ^(i + 1) : i] is var child && child != first) Collect(child, stops, here);
    }
}
