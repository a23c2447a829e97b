using System.Numerics;

namespace Velkor.InspectMode;

/// <summary>
/// What the hand does with a card: a drag turns it, the wheel or two fingers bring it nearer, the right button or two fingers move it. Keys do the
/// same. Ways are shares of the window.
/// </summary>
sealed class InspectModeInputController : Component, IPressed, IReleased, IDragPrepared, IDragBegun, IDragged, IDragEnded, IScrolled, IKeyWatcher, IFocusStop, IAnimated
{
    const float KeyTurn = 0.08f, KeyMove = 0.05f, Step = 0.25f;

    readonly Dictionary<int, Vector2> fingers = [];
    double turnedAt;

    public required Action<Vector2, float> Swiped { get; init; }
    public required Action<Vector2> Moved { get; init; }
    public required Action<float, Vector2> Zoomed { get; init; }
    public required Action<bool> TouchingChanged { get; init; }

    public bool CanSwipeX { get; set; } = true;
    public bool CanSwipeY { get; set; } = true;
    public bool CanPinch { get; set; } = true;
    public bool CanGrab { get; set; } = true;
    public bool CanFocus => true;

    Vector2 Share(Vector2 point) => (Transform.PlanePoint(point) is { } at ? at - Transform.LowerLeft : default) / Transform.Size;

    public void OnDragPrepared(PointerEvent e) { }
    public void OnDragBegun(PointerEvent e) { }
    public void OnDragEnded(PointerEvent e) { }

    public void OnPressed(PointerEvent e)
    {
        if (fingers.Count == 0) TouchingChanged(true);
        // keys go on where the hand was
        Stage.Input.Selection.Set(Owner);
        fingers[e.Pointer] = Share(e.Position);
        turnedAt = Stage.Time.UnscaledNow;
        // holding it ends its turning
        Swiped(default, 1);
    }

    public void OnReleased(PointerEvent e)
    {
        if (!fingers.Remove(e.Pointer) || fingers.Count > 0) return;
        if (Stage.Time.UnscaledNow - turnedAt > 0.1) Swiped(default, 1);
        TouchingChanged(false);
    }

    public void OnDragged(PointerEvent e)
    {
        if (!fingers.TryGetValue(e.Pointer, out var before)) return;
        var now = fingers[e.Pointer] = Share(e.Position);
        var way = now - before;
        if (fingers.Count == 2)
        {
            var other = fingers.First(finger => finger.Key != e.Pointer).Value;
            if (CanGrab) Moved(way / 2);
            if (CanPinch) Zoomed(2 * (Vector2.Distance(now, other) - Vector2.Distance(before, other)), (now + other) / 2);
        }
        else if (e.Button == PointerButton.Secondary)
        {
            if (CanGrab) Moved(way);
        }
        else Swipe(way);
    }

    void Swipe(Vector2 way)
    {
        var seconds = (float)(Stage.Time.UnscaledNow - turnedAt);
        turnedAt = Stage.Time.UnscaledNow;
        Swiped(new Vector2(CanSwipeX ? way.X : 0, CanSwipeY ? way.Y : 0), Math.Max(seconds, 1 / 120f));
    }

    public void OnScrolled(PointerEvent e)
    {
        if (CanPinch) Zoomed(e.Scroll.Y * Step, Share(e.Position));
    }

    public bool OnKey(KeyPress key)
    {
        var arrow = key.Key switch
        {
            Key.Left => -Vector2.UnitX,
            Key.Right => Vector2.UnitX,
            Key.Up => Vector2.UnitY,
            Key.Down => -Vector2.UnitY,
            _ => default,
        };
        if (arrow != default)
        {
            if (key.Shift && CanGrab) Moved(arrow * KeyMove);
            else if (!key.Shift) Swiped(arrow * KeyTurn * new Vector2(CanSwipeX ? 1 : 0, CanSwipeY ? 1 : 0), 0);
            return true;
        }
        var nearer = key.Key is Key.PageUp ? Step : key.Key is Key.PageDown ? -Step : 0;
        if (nearer != 0 && CanPinch) Zoomed(nearer, new Vector2(0.5f));
        return nearer != 0;
    }

    public void Animate(float seconds)
    {
        if (fingers.Count == 0) Owner.GetAbove<InspectModeManager>()?.Coast(seconds);
    }

    protected override void OnEnable() => Stage.Input.Pointers.AllowsSeveral = true;

    protected override void OnDisable()
    {
        Stage.Input.Pointers.AllowsSeveral = false;
        fingers.Clear();
    }
}
