using System.Numerics;

namespace Velkor.UI;

public sealed partial class SnapScrollView
{
    /// <summary>Units a second from which letting go counts as a flick to the next thing, however short the way was.</summary>
    const float FlickSpeed = 500;

    /// <summary>How much of the wheel's way turns by one thing, and the least time between two such turns: touchpads tell of many small ones.</summary>
    const float WheelWay = 60, WheelPause = 0.12f;

    float step, length, speed, pushed;
    float toldOffset = float.NaN;
    double pushedAt = -1;
    int target;
    bool isTurning, takesFocusAlong;

    /// <summary>About how long it takes to come to rest, in seconds.</summary>
    public float SnapTime { get; init; } = 0.1f;

    /// <summary>A flick turns by as many things as it is strong, as a wheel does; otherwise by one.</summary>
    public bool Coasts { get; init; }

    public bool IsAtRest => !IsDragging && !isTurning;

    /// <summary>How far the content has gone, in the direction of the things.</summary>
    float Offset
    {
        get => Direction == Axis.Horizontal ? -Content!.Transform.AnchoredPosition.X : Content!.Transform.AnchoredPosition.Y;
        set
        {
            var place = Content!.Transform.AnchoredPosition;
            Content.Transform.AnchoredPosition = Direction == Axis.Horizontal ? place with { X = -value } : place with { Y = value };
        }
    }

    /// <summary>Brings a thing into the middle, in a ring by the shorter way.</summary>
    public void JumpToIndex(int index, bool smoothly = false)
    {
        if (index < 0 || index >= ItemCount)
        {
            GELog.LogWarning($"Attempting to jump to an invalid index! There is no {index} among {ItemCount}.");
            return;
        }
        var way = index - ItemAt(target);
        if (IsRing && Math.Abs(way) > ItemCount / 2) way -= Math.Sign(way) * ItemCount;
        if (way == 0) return;
        // whoever comes from far away sees the last step only
        if (!smoothly) Offset = (target + way) * step;
        else if (Math.Abs(way) > 1) Offset = (target + way - Math.Sign(way)) * step;
        TurnTo(target + way);
        if (!smoothly) Rest();
    }

    /// <summary>Turns by some things, as far as there are any.</summary>
    public void TurnBy(int things) => TurnTo(target + things);

    void TurnTo(int place)
    {
        if (ItemCount == 0) return;
        target = IsRing ? place : Math.Clamp(place, 0, ItemCount - 1);
        isTurning = true;
        Select(ItemAt(target));
        ShowCells();
    }

    void Rest()
    {
        (isTurning, speed) = (false, 0);
        StopMovement();
    }

    public override void Animate(float scaledSeconds)
    {
        if (IsDragging)
        {
            base.Animate(scaledSeconds);
            FollowDrag();
        }
        if (IsDragging || !isTurning) return;
        var goal = target * step;
        Offset = Smooth.Damp(Offset, goal, ref speed, SnapTime, Stage.Time.UnscaledDelta);
        if (MathF.Abs(Offset - goal) > 0.5f || MathF.Abs(speed) > 20) return;
        Offset = goal;
        Rest();
    }

    /// <summary>Whoever leaves in the middle of a turn finds its goal in its place.</summary>
    protected override void OnDisable()
    {
        base.OnDisable();
        if (Content.Live() is null || step <= 0) return;
        Offset = target * step;
        Rest();
    }

    void FollowDrag()
    {
        var nearest = (int)MathF.Round(Position);
        target = IsRing ? nearest : Math.Clamp(nearest, 0, Math.Max(0, ItemCount - 1));
        if (ItemCount > 0) Select(ItemAt(target));
    }

    // of several on a page the arrows turn the one that was touched last
    public override void OnDragPrepared(PointerEvent e)
    {
        base.OnDragPrepared(e);
        if (CanFocus && Stage.Input.Selection.Current.Live() is null) Stage.Input.Selection.Set(Owner);
    }

    public override void OnDragBegun(PointerEvent e)
    {
        base.OnDragBegun(e);
        if (IsDragging) (isTurning, speed) = (false, 0);
    }

    public override void OnDragEnded(PointerEvent e)
    {
        var wasDragging = IsDragging;
        speed = Direction == Axis.Horizontal ? -Velocity.X : Velocity.Y;
        base.OnDragEnded(e);
        if (!wasDragging || IsDragging) return;
        StopMovement();
        var to = (int)MathF.Round(Position + (Coasts ? speed / step * 0.25f : 0));
        if (!Coasts && speed >= FlickSpeed) to = (int)MathF.Ceiling(Position);
        if (!Coasts && speed <= -FlickSpeed) to = (int)MathF.Floor(Position);
        TurnTo(to);
    }

    /// <summary>The wheel turns by whole things.</summary>
    public override void Glide(Vector2 way)
    {
        var along = Direction == Axis.Horizontal ? -way.X : way.Y;
        var now = Stage.Time.UnscaledNow;
        if (now - pushedAt < WheelPause) return;
        pushed = MathF.Sign(pushed) == MathF.Sign(along) ? pushed + along : along;
        if (MathF.Abs(pushed) < WheelWay) return;
        TurnBy(MathF.Sign(pushed));
        (pushed, pushedAt) = (0, now);
    }

    public override bool OnKey(KeyPress key)
    {
        var way = key.Key switch
        {
            Key.Left => -Vector2.UnitX,
            Key.Right => Vector2.UnitX,
            Key.Up => Vector2.UnitY,
            Key.Down => -Vector2.UnitY,
            _ => Vector2.Zero,
        };
        var steps = StepsFor(way);
        if (steps == 0) return false;
        if (Stage.Input.Selection.Current is { } current && current != Owner)
        {
            // first the arrows go through the controls of the thing in the middle
            var stops = shown.TryGetValue(target, out var middle) ? Selection.StopsBelow(middle) : [];
            var next = stops.IndexOf(current) + steps;
            if (stops.Contains(current) && next >= 0 && next < stops.Count) return false;
            takesFocusAlong = true;
        }
        return OnMoved(way);
    }

    /// <summary>Whoever turns it from a control on its thing is at the next thing then, as soon as that has a control.</summary>
    void TakeFocusAlong()
    {
        if (!takesFocusAlong) return;
        var selection = Stage.Input.Selection;
        if (selection.Current.Live() is { } current && !current.IsBelow(Owner)) takesFocusAlong = false;
        else if (shown.TryGetValue(target, out var cell) && Selection.StopsBelow(cell).FirstOrDefault() is { } stop) takesFocusAlong = !selection.Set(stop);
    }

    /// <summary>Whether its screen hands it the arrow keys, wherever the focus is.</summary>
    public bool IsTurnedByScreen { get; set; }

    /// <summary>The keyboard turns it by its bar or by the controls on its things; without either the carousel itself can be reached.</summary>
    public override bool CanFocus => !IsTurnedByScreen && Bar is not { Owner.IsActive: true } && ItemCount > 1 && Content is { } inner && !inner.GetAllBelow<IFocusStop>().Any(static stop => stop.CanFocus);

    public override bool OnMoved(Vector2 direction)
    {
        var before = target;
        if (StepsFor(direction) is var steps and not 0) TurnBy(steps);
        return target != before;
    }

    int StepsFor(Vector2 direction) => Math.Sign(Direction == Axis.Horizontal ? direction.X : -direction.Y);

    /// <summary>A control that the keyboard has gone to brings its thing into the middle.</summary>
    public override void Reveal(SceneObject item)
    {
        foreach (var (place, cell) in shown)
        {
            if (!item.IsBelow(cell)) continue;
            TurnTo(place);
            break;
        }
        if (Owner.Parent is { } above) StageInput.Bubble<IRevealer>(above, l => l.Reveal(item));
    }
}
