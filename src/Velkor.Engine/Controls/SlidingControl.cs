using System.Numerics;

namespace Velkor.Engine;

/// <summary>A control whose handle is moved along a line: a slider, a scrollbar.</summary>
public abstract class SlidingControl : Selectable, IDragged, IMoved
{
    Axis direction;
    bool reversed;
    SceneObject? handle;
    float grabbedAt;

    public Axis Direction
    {
        get => direction;
        set
        {
            direction = value;
            PlaceParts();
        }
    }

    /// <summary>Runs from right to left, or from the top downwards.</summary>
    public bool Reversed
    {
        get => reversed;
        set
        {
            reversed = value;
            PlaceParts();
        }
    }

    /// <summary>The part that is taken hold of. It moves, by its anchors, within its parent.</summary>
    public SceneObject? Handle
    {
        get => handle;
        set
        {
            handle = value;
            PlaceParts();
        }
    }

    /// <summary>Where the handle stands, from 0 to 1.</summary>
    protected abstract float Place { get; }

    /// <summary>How much of the line the handle covers; a slider's stands on a point.</summary>
    protected virtual float HandleShare => 0;

    /// <summary>How far an arrow key moves.</summary>
    protected abstract float KeyStep { get; }

    /// <summary>Moves the handle as a person does: the listeners are told.</summary>
    protected abstract void MoveTo(float place);

    protected virtual void PlaceParts()
    {
        var from = Place * (1 - HandleShare);
        handle.Live()?.Transform.CoverPart(direction, reversed, from, from + HandleShare);
    }

    public override void OnPressed(PointerEvent e)
    {
        base.OnPressed(e);
        if (e.Button != PointerButton.Primary || !IsInteractable) return;
        var from = Place * (1 - HandleShare);
        // what is taken hold of stays where it is under the pointer; a press beside it brings its middle there
        grabbedAt = HandleShare / 2;
        if (handle.Live() is { } held && held.Transform.Contains(e.Position)) grabbedAt = PlaceAt(e.Position) - from;
        // a second press means what the first has meant, which may be something else that was here
        else if (e.ClickCount != 2) Follow(e);
    }

    public void OnDragged(PointerEvent e)
    {
        if (e.Button == PointerButton.Primary && IsInteractable) Follow(e);
    }

    void Follow(PointerEvent e)
    {
        var room = 1 - HandleShare;
        if (room > 0.0001f) MoveTo(Math.Clamp((PlaceAt(e.Position) - grabbedAt) / room, 0, 1));
    }

    float PlaceAt(Vector2 stagePoint)
    {
        var line = (handle.Live()?.Parent ?? Owner).Transform;
        if (line.PlanePoint(stagePoint) is not { } point || line.Length(direction) <= 0) return 0;
        var fromLower = (point - line.LowerLeft) / line.Size;
        var place = direction == Axis.Horizontal ? fromLower.X : fromLower.Y;
        return reversed ? 1 - place : place;
    }

    public bool OnMoved(Vector2 way)
    {
        var along = direction == Axis.Horizontal ? way.X : way.Y;
        if (along == 0 || !IsInteractable) return false;
        MoveTo(Math.Clamp(Place + along * KeyStep * (reversed ? -1 : 1), 0, 1));
        return true;
    }

    public override void Act() => Select();
}

static class PartPlacing
{
    /// <summary>Covers a part of the parent along an axis, given as fractions, and leaves the other axis alone.</summary>
    public static void CoverPart(this Transform part, Axis axis, bool reversed, float from, float to)
    {
        if (reversed) (from, to) = (1 - to, 1 - from);
        var horizontal = axis == Axis.Horizontal;
        part.AnchorMin = horizontal ? part.AnchorMin with { X = from } : part.AnchorMin with { Y = from };
        part.AnchorMax = horizontal ? part.AnchorMax with { X = to } : part.AnchorMax with { Y = to };
    }
}
