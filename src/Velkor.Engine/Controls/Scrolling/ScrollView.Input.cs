using System.Numerics;

namespace Velkor.Engine;

public partial class ScrollView : IDragPrepared, IDragBegun, IDragged, IDragEnded, IScrolled, IKeyWatcher, IRevealer, IFocusStop, IMoved
{
    /// <summary>Canvas units for a turn of the wheel.</summary>
    const float WheelStep = 140;

    /// <summary>Room left around what is brought into view.</summary>
    const float RevealMargin = 24;

    /// <summary>A press on a content that moves faster than this stops it and is no click.</summary>
    const float CatchSpeed = 200;

    bool isDragging;
    int dragPointer;
    Vector2 dragPoint, draggedLow, shownLow;

    /// <summary>Whether a pointer holds the content.</summary>
    public bool IsDragging => isDragging;

    public virtual void OnDragPrepared(PointerEvent e)
    {
        if (velocity.Length() > CatchSpeed && e.PressedObject.Live() is { } pressed)
        {
            StageInput.Tell<IReleased>(pressed, l => l.OnReleased(e));
            e.PressedObject = null;
        }
        StopMovement();
    }

    public virtual void OnDragBegun(PointerEvent e)
    {
        // one pointer at a time: a second finger does not take the content away from the first
        if (!HasContent || isDragging || e.Button != PointerButton.Primary || HandOver(e) || PointOf(e) is not { } point) return;
        StopMovement();
        isDragging = true;
        dragPointer = e.Pointer;
        dragPoint = point;
        measuredLow = shownLow = new Vector2(Low(Axis.Horizontal), Low(Axis.Vertical));
        draggedLow = new Vector2(Unstretch(Axis.Horizontal, shownLow.X), Unstretch(Axis.Vertical, shownLow.Y));
    }

    /// <summary>
    /// A drag that moves nothing here, across the view's direction or in a content that fits, goes to the view around it that it can move.
    /// </summary>
    bool HandOver(PointerEvent e)
    {
        var axis = e.Way;
        if (CanMove(axis) || (Outer(axis, withRoom: true) ?? (Scrolls(axis) ? null : Outer(axis))) is not { } outer) return false;
        outer.TakeOver(e);
        return true;
    }

    /// <summary>Goes on with a drag that has begun on something within it.</summary>
    internal void TakeOver(PointerEvent e)
    {
        e.DragObject = Owner;
        OnDragPrepared(e);
        OnDragBegun(e);
    }

    ScrollView? Outer(Axis axis, bool withRoom = false)
    {
        for (var at = Owner.Parent?.GetAbove<ScrollView>(); at is not null; at = at.Owner.Parent?.GetAbove<ScrollView>())
            if (at.IsRunning && (withRoom ? at.CanMove(axis) : at.Scrolls(axis))) return at;
        return null;
    }

    public virtual void OnDragged(PointerEvent e)
    {
        if (!isDragging || e.Pointer != dragPointer || !HasContent || PointOf(e) is not { } point) return;
        if (Horizontal) Follow(Axis.Horizontal, point.X - dragPoint.X, ref draggedLow.X, ref shownLow.X);
        if (Vertical) Follow(Axis.Vertical, point.Y - dragPoint.Y, ref draggedLow.Y, ref shownLow.Y);
        dragPoint = point;
    }

    void Follow(Axis axis, float way, ref float dragged, ref float shown)
    {
        // whoever moved the content meanwhile, as lists do that use their rows again, has moved the hold on it too
        var low = Low(axis);
        dragged += low - shown + way;
        shown = Stretch(axis, dragged);
        MoveBy(axis, shown - low);
    }

    public virtual void OnDragEnded(PointerEvent e)
    {
        if (!isDragging || e.Pointer != dragPointer) return;
        isDragging = false;
        isLoose = true;
        if (!Inertia) velocity = Vector2.Zero;
    }

    Vector2? PointOf(PointerEvent e) => Viewport.Transform.PlanePoint(e.Position);

    public virtual void OnScrolled(PointerEvent e)
    {
        var turns = e.Scroll;
        // a hand on a touchpad never moves quite straight
        var isSideways = MathF.Abs(turns.X) > MathF.Abs(turns.Y);
        if (isSideways && !CanMove(Axis.Horizontal) && Outer(Axis.Horizontal, withRoom: true) is { } row) row.OnScrolled(e);
        else if (!isSideways && turns.Y != 0 && !CanMove(Axis.Vertical))
        {
            // most wheels turn one way only: they move a row sideways unless there is something around it to move
            if (Outer(Axis.Vertical, withRoom: true) is { } outer) outer.OnScrolled(e);
            else Glide(new Vector2(turns.Y - turns.X, 0) * WheelStep);
        }
        else Glide(-turns * WheelStep);
    }

    internal bool CanMove(Axis axis) => Scrolls(axis) && Hidden(axis) > 0.5f;

    public virtual bool OnKey(KeyPress key)
    {
        var axis = Vertical ? Axis.Vertical : Axis.Horizontal;
        if (!HasContent || !CanMove(axis)) return false;
        var page = Viewport.Transform.Length(axis) * 0.9f;
        float? onwards = key.Key switch
        {
            Key.PageDown => page,
            Key.PageUp => -page,
            Key.End => float.PositiveInfinity,
            Key.Home => float.NegativeInfinity,
            // the arrows move the selection, where there is one
            Key.Down when Stage.Input.Selection.Current is null => WheelStep,
            Key.Up when Stage.Input.Selection.Current is null => -WheelStep,
            _ => null,
        };
        // a row within a page leaves the keys that turn pages to the page
        if (onwards is not { } way || axis == Axis.Horizontal && key.Key is Key.PageDown or Key.PageUp && Outer(Axis.Vertical, withRoom: true) is not null) return false;
        var before = Low(axis);
        Glide(axis == Axis.Vertical ? new Vector2(0, way) : new Vector2(-way, 0));
        var selection = Stage.Input.Selection;
        if (selection.WantsText || selection.Current.Live()?.IsBelow(content) != true) return true;
        // the focus stays where it is seen; what the content can't move any more, it goes by itself
        var place = selection.Place;
        FinishGlide();
        OnLateUpdate();
        var rest = axis == Axis.Vertical ? new Vector2(0, Low(axis) - before - way) : new Vector2(way + Low(axis) - before, 0);
        if (key.Key is Key.PageDown or Key.PageUp) selection.GoNear(place + rest, content);
        else selection.GoToEnd(content, key.Key == Key.End);
        return true;
    }

    /// <summary>A text without any control in it is scrolled by the arrow keys: then the view itself can be reached.</summary>
    public virtual bool CanFocus => content.Live() is { } inner && (CanMove(Axis.Vertical) || CanMove(Axis.Horizontal)) && inner.GetBelow<IFocusStop>() is null;

    public virtual bool OnMoved(Vector2 direction)
    {
        var axis = direction.X != 0 ? Axis.Horizontal : Axis.Vertical;
        if (!CanFocus || !CanMove(axis)) return false;
        Glide(-direction * WheelStep);
        return true;
    }

    public virtual void Reveal(SceneObject item)
    {
        if (!HasContent) return;
        // keys may come faster than the content glides: the next things must be there to go to
        FinishGlide();
        Span<Vector2> corners = stackalloc Vector2[4];
        item.Transform.GetCorners(corners);
        var (least, most) = (new Vector2(float.MaxValue), new Vector2(float.MinValue));
        foreach (var corner in corners)
        {
            if (Viewport.Transform.PlanePoint(corner) is not { } point) return;
            (least, most) = (Vector2.Min(least, point), Vector2.Max(most, point));
        }
        var window = Viewport.Transform;
        var from = window.LowerLeft;
        Glide(new Vector2(Needed(least.X, most.X, from.X, window.Width), Needed(least.Y, most.Y, from.Y, window.Height)));
        if (Owner.Parent is { } above) StageInput.Bubble<IRevealer>(above, l => l.Reveal(item));
    }

    static float Needed(float least, float most, float from, float room)
    {
        var margin = Math.Clamp((room - (most - least)) / 2, 0, RevealMargin);
        if (least < from + margin) return from + margin - least;
        return most > from + room - margin ? from + room - margin - most : 0;
    }
}
