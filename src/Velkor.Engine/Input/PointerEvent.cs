using System.Numerics;

namespace Velkor.Engine;

public enum PointerButton { Primary, Secondary, Middle }

/// <summary>One pointer (the mouse is 0, so is the first finger) and what it does. Places are on the stage, y upwards.</summary>
public sealed class PointerEvent
{
    public int Pointer { get; internal set; }
    public PointerButton Button { get; internal set; }
    public Vector2 Position { get; internal set; }

    /// <summary>The way since the last event.</summary>
    public Vector2 Delta { get; internal set; }
    public Vector2 PressPosition { get; internal set; }

    /// <summary>Which way it has gone since it was pressed, mostly.</summary>
    public Axis Way => Vector2.Abs(Position - PressPosition) is var way && way.X > way.Y ? Axis.Horizontal : Axis.Vertical;
    public bool IsPressed { get; internal set; }

    /// <summary>The pointer has moved further than the threshold since it was pressed.</summary>
    public bool IsDragging { get; internal set; }

    /// <summary>The system has taken the touch away: whatever it was about to do is not done.</summary>
    public bool IsCancelled { get; internal set; }

    /// <summary>The keys that were held when it was last pressed.</summary>
    public KeyModifiers Modifiers { get; internal set; }
    /// <summary>How often it was clicked in quick succession.</summary>
    public int ClickCount { get; internal set; }

    /// <summary>Turns of the wheel, up and right positive.</summary>
    public Vector2 Scroll { get; internal set; }

    /// <summary>What lies under the pointer.</summary>
    public SceneObject? Over { get; internal set; }

    /// <summary>What took the press. Setting it to null keeps the release from becoming a click.</summary>
    public SceneObject? PressedObject { get; set; }

    /// <summary>What gets the drag. A handler of the press may hand it on.</summary>
    public SceneObject? DragObject { get; set; }

    /// <summary>When it was last pressed, in unscaled seconds.</summary>
    public double PressTime { get; internal set; }
}

// What a component can be told. An event goes to the nearest object, from the one hit upwards, that listens to its kind.
public interface IPointerEntered { void OnPointerEntered(PointerEvent e); }
public interface IPointerExited { void OnPointerExited(PointerEvent e); }
public interface IPressed { void OnPressed(PointerEvent e); }
public interface IReleased { void OnReleased(PointerEvent e); }
public interface IClicked { void OnClicked(PointerEvent e); }
/// <summary>Told at the press, before it is known whether a drag will follow.</summary>
public interface IDragPrepared { void OnDragPrepared(PointerEvent e); }
public interface IDragBegun { void OnDragBegun(PointerEvent e); }
public interface IDragged { void OnDragged(PointerEvent e); }
public interface IDragEnded { void OnDragEnded(PointerEvent e); }
public interface IScrolled { void OnScrolled(PointerEvent e); }
public interface ISelected { void OnSelected(); }
public interface IDeselected { void OnDeselected(); }
/// <summary>Told of an arrow key while selected; true keeps the selection from moving on.</summary>
public interface IMoved { bool OnMoved(Vector2 direction); }
/// <summary>Told of a key while this object or one below it is selected; true means that it was used.</summary>
public interface IKeyWatcher { bool OnKey(KeyPress key); }
/// <summary>Gets typed text while selected.</summary>
public interface ITextReceiver
{
    void OnText(string text);
    /// <summary>Text that an input method is still putting together, with the cursor in it.</summary>
    void OnComposition(string text, int cursor);
    /// <summary>Where the text cursor is, for the input method's window.</summary>
    (Vector2 LowerLeft, Vector2 Size) TextArea { get; }
}
