using System.Numerics;

namespace Velkor.Engine;

public enum TouchPhase { Began, Moved, Stationary, Ended, Cancelled }

public readonly record struct Touch(int Pointer, Vector2 Position, Vector2 Delta, TouchPhase Phase);

/// <summary>Follows each pointer: what it is over, what it pressed, what it drags. The pressed mouse counts as a touch.</summary>
public sealed class Pointers(Stage stage)
{
    /// <summary>So soon, and near, a second press belongs to the first.</summary>
    public const double DoubleClickSeconds = 0.4;

    readonly Dictionary<int, PointerEvent> pointers = [];
    readonly Dictionary<int, List<SceneObject>> entered = [];
    readonly List<Touch> touches = [];
    // a finger is gone between the two taps of a double click
    readonly Dictionary<int, (Vector2 Place, double Time, int Count, int Clicked, int Pressed)> presses = [];
    int hoverFrame;

    /// <summary>How far, in pixels, a pressed pointer moves before it drags.</summary>
    public float DragThreshold { get; set; } = 12;

    /// <summary>When off, only the first touch counts.</summary>
    public bool AllowsSeveral { get; set; } = true;

    /// <summary>The touches of this frame.</summary>
    public IReadOnlyList<Touch> Touches => touches;

    /// <summary>Where the mouse, or the first finger, is; none while it is outside.</summary>
    public Vector2? Position => pointers.TryGetValue(0, out var first) ? first.Position : null;
    public bool IsPressed => pointers.TryGetValue(0, out var first) && first.IsPressed;

    /// <summary>For how many seconds it has been pressed now; 0 while it is not.</summary>
    public double PressedFor => pointers.TryGetValue(0, out var first) && first.IsPressed ? stage.Time.UnscaledNow - first.PressTime : 0;

    /// <summary>When the mouse, or the first finger, was pressed the last time; before all time when it never was.</summary>
    public double LastPress => presses.TryGetValue(0, out var last) ? last.Time : double.NegativeInfinity;

    /// <summary>Whether the press, the click, or the press of Enter, that is told just now is the second of two in quick succession. Whoever goes on pressing means it.</summary>
    public bool IsSecondClick { get; internal set; }

    internal void NewFrame()
    {
        touches.Clear();
        foreach (var (id, pointer) in pointers)
            if (pointer.IsPressed) touches.Add(new Touch(id, pointer.Position, Vector2.Zero, TouchPhase.Stationary));
        // what lies under a resting pointer may have changed
        if (pointers.TryGetValue(0, out var mouse) && !mouse.IsPressed && stage.DrawVersion != hoverFrame) Hover(mouse, stage.Drawing.At(mouse.Position)?.Owner);
        hoverFrame = stage.DrawVersion;
    }

    internal void Move(int id, Vector2 position)
    {
        // only the mouse is there without a press: this finger was one too many
        if (id != 0 && !pointers.ContainsKey(id)) return;
        var pointer = At(id, position);
        Hover(pointer, stage.Drawing.At(position)?.Owner);
        if (!pointer.IsPressed) return;
        Note(pointer, TouchPhase.Moved);
        if (!pointer.IsDragging)
        {
            if (pointer.DragObject.Live() is null || IsNear(pointer.PressPosition, position, DragThreshold)) return;
            pointer.IsDragging = true;
            StageInput.Bubble<IDragBegun>(pointer.DragObject, l => l.OnDragBegun(pointer));
            // a press that became a drag of something else is no click any more
            if (pointer.PressedObject is { } pressed && pressed != pointer.DragObject)
            {
                if (pressed.Live() is not null) StageInput.Tell<IReleased>(pressed, l => l.OnReleased(pointer));
                pointer.PressedObject = null;
            }
        }
        if (pointer.DragObject.Live() is { } dragged) StageInput.Bubble<IDragged>(dragged, l => l.OnDragged(pointer));
    }

    internal void Press(int id, Vector2 position, PointerButton button, KeyModifiers modifiers)
    {
        if (!AllowsSeveral && pointers.Any(other => other.Key != id && other.Value.IsPressed)) return;
        // the mouse is there before it is pressed, and stays in its place; a finger never comes down on the same spot twice
        var reach = pointers.ContainsKey(id) ? DragThreshold : 2 * DragThreshold;
        var pointer = At(id, position);
        if (pointer.IsPressed) return;
        var over = stage.Drawing.At(position)?.Owner;
        Hover(pointer, over);
        var now = stage.Time.UnscaledNow;
        var clickable = StageInput.FindHandler<IClicked>(over);
        // a second press waits while the app is busy with the first
        pointer.ClickCount = presses.TryGetValue(id, out var last) && stage.Time.UnscaledBefore - last.Time < DoubleClickSeconds && IsNear(last.Place, position, reach) ? last.Count + 1 : 1;
        var pressable = StageInput.FindHandler<IPressed>(over);
        presses[id] = (position, now, pointer.ClickCount, last.Clicked, pressable?.Id ?? 0);
        pointer.Button = button;
        pointer.Modifiers = modifiers;
        pointer.IsPressed = true;
        pointer.IsDragging = false;
        pointer.PressPosition = position;
        pointer.PressTime = now;
        Note(pointer, TouchPhase.Began);
        // a second press leaves the keyboard where the first has led it
        if (pointer.ClickCount != 2) stage.Input.Selection.LeaveFor(over);
        IsSecondClick = pointer.ClickCount == 2 && (pressable?.Id != last.Pressed || clickable?.Id == last.Clicked);
        pointer.DragObject = StageInput.FindHandler<IDragged>(over);
        pointer.PressedObject = StageInput.Bubble<IPressed>(over, l => l.OnPressed(pointer)) ?? clickable;
        IsSecondClick = false;
        if (pointer.DragObject is { } draggable) StageInput.Tell<IDragPrepared>(draggable, l => l.OnDragPrepared(pointer));
        // whoever has only stopped what was moving, or has missed what they wanted, goes on with a first click
        if (pointer.PressedObject is null) presses[id] = presses[id] with { Count = 0 };
    }

    bool IsNear(Vector2 press, Vector2 position, float reach) => Vector2.Distance(position, press) * stage.PixelScale < reach;

    internal void Release(int id, Vector2 position, PointerButton button)
    {
        if (!pointers.TryGetValue(id, out var pointer) || !pointer.IsPressed || pointer.Button != button) return;
        At(id, position);
        var over = stage.Drawing.At(position)?.Owner;
        var pressed = pointer.PressedObject.Live();
        if (pressed is not null) StageInput.Tell<IReleased>(pressed, l => l.OnReleased(pointer));
        if (pressed is not null && pointer.PressedObject is not null && !(pointer.IsDragging && pointer.DragObject == pressed)
            && (StageInput.FindHandler<IClicked>(over) is { } clicked) && (clicked == pressed || pressed.IsBelow(clicked)))
        {
            IsSecondClick = pointer.ClickCount == 2;
            // what the first click has brought there was not yet seen
            if (!IsSecondClick || presses[id].Clicked == clicked.Id) StageInput.Tell<IClicked>(clicked, l => l.OnClicked(pointer));
            IsSecondClick = false;
            presses[id] = presses[id] with { Clicked = clicked.Id };
        }
        EndPress(pointer, TouchPhase.Ended);
        Hover(pointer, stage.Drawing.At(position)?.Owner);
        if (id != 0) Forget(pointer);
    }

    internal void Cancel(int id)
    {
        if (!pointers.TryGetValue(id, out var pointer)) return;
        pointer.IsCancelled = true;
        if (pointer.IsPressed)
        {
            if (pointer.PressedObject.Live() is { } pressed) StageInput.Tell<IReleased>(pressed, l => l.OnReleased(pointer));
            EndPress(pointer, TouchPhase.Cancelled);
        }
        Forget(pointer);
    }

    internal void Leave(int id)
    {
        if (pointers.TryGetValue(id, out var pointer) && !pointer.IsPressed) Forget(pointer);
    }

    internal void Scroll(Vector2 position, Vector2 turns)
    {
        var pointer = At(0, position);
        pointer.Scroll = turns;
        StageInput.Bubble<IScrolled>(stage.Drawing.At(position)?.Owner, l => l.OnScrolled(pointer));
        pointer.Scroll = default;
    }

    void EndPress(PointerEvent pointer, TouchPhase phase)
    {
        if (pointer.IsDragging && pointer.DragObject.Live() is { } dragged) StageInput.Bubble<IDragEnded>(dragged, l => l.OnDragEnded(pointer));
        Note(pointer, phase);
        // whoever has drawn something there goes on with a first click
        if (pointer.IsDragging) presses[pointer.Pointer] = presses[pointer.Pointer] with { Count = 0 };
        pointer.IsPressed = pointer.IsDragging = false;
        pointer.PressedObject = pointer.DragObject = null;
    }

    PointerEvent At(int id, Vector2 position)
    {
        if (!pointers.TryGetValue(id, out var pointer)) pointers[id] = pointer = new PointerEvent { Pointer = id, Position = position };
        pointer.Delta = position - pointer.Position;
        pointer.Position = position;
        return pointer;
    }

    void Note(PointerEvent pointer, TouchPhase phase)
    {
        var at = touches.FindIndex(touch => touch.Pointer == pointer.Pointer);
        var touch = new Touch(pointer.Pointer, pointer.Position, pointer.Delta, phase);
        // a touch that began and moved in one frame has begun
        if (at < 0) touches.Add(touch);
        else if (phase != TouchPhase.Moved || touches[at].Phase != TouchPhase.Began) touches[at] = touch;
        else touches[at] = touch with { Phase = TouchPhase.Began };
    }

    void Forget(PointerEvent pointer)
    {
        Hover(pointer, null);
        pointers.Remove(pointer.Pointer);
        entered.Remove(pointer.Pointer);
    }

    // An object counts as entered while the pointer is over it or anything below it.
    void Hover(PointerEvent pointer, SceneObject? over)
    {
        if (pointer.Over == over) return;
        pointer.Over = over;
        if (!entered.TryGetValue(pointer.Pointer, out var within)) entered[pointer.Pointer] = within = [];
        for (var i = within.Count - 1; i >= 0; i--)
        {
            var left = within[i];
            if (over is not null && !left.IsDestroyed && over.IsBelow(left)) continue;
            within.RemoveAt(i);
            if (left.Live() is not null) StageInput.Tell<IPointerExited>(left, l => l.OnPointerExited(pointer));
        }
        for (var at = over; at is not null; at = at.Parent)
        {
            if (within.Contains(at)) break;
            within.Add(at);
            StageInput.Tell<IPointerEntered>(at, l => l.OnPointerEntered(pointer));
        }
    }
}
