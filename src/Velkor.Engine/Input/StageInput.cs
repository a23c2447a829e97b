/*
 * Collects what the window reports in a concurrent queue and replays it once a frame. The posting
 * methods only append an event, so no listener runs inside them. Dispatch first tells Keyboard and
 * Pointers that a new frame begins, then takes the waiting events in order and routes each by its
 * kind to Pointers, Keyboard or Selection. The static helpers below find and tell the components
 * that listen to an event, climbing from an object through its parents.
 */
using System.Collections.Concurrent;
using System.Numerics;

namespace Velkor.Engine;

enum InputKind { Move, Press, Release, Scroll, Leave, Cancel, KeyDown, KeyUp, Text, Composition }

/// <summary>
/// One shape serves all kinds, and each kind fills only the fields it needs while the rest keep
/// their defaults.
/// </summary>
readonly record struct InputEvent(InputKind Kind, int Pointer = 0, Vector2 Position = default, PointerButton Button = default,
    Vector2 Scroll = default, KeyPress Key = default, string Text = "", int Cursor = 0);

/// <summary>
/// The way in for pointer, touches and keys. The window posts what happens, in pixels from its upper left corner; the next frame hands it on.
/// </summary>
public sealed class StageInput
{
    readonly ConcurrentQueue<InputEvent> queue = new();
    readonly Stage stage;

    internal StageInput(Stage stage)
    {
        this.stage = stage;
        Pointers = new Pointers(stage);
        Selection = new Selection(stage);
    }

    public Keyboard Keyboard { get; } = new();
    public Pointers Pointers { get; }
    public Selection Selection { get; }

    /// <summary>The frame in which somebody last pressed, scrolled or typed.</summary>
    public int LastPress { get; private set; }

    public void Move(int pointer, Vector2 pixels) => queue.Enqueue(new(InputKind.Move, pointer, pixels));
    /// <summary>
    /// The modifiers travel inside a KeyPress with Key.None, because the event has no field of its
    /// own for them; Dispatch reads only the modifiers back.
    /// </summary>
    public void Press(int pointer, Vector2 pixels, PointerButton button = default, KeyModifiers held = default) =>
        queue.Enqueue(new(InputKind.Press, pointer, pixels, button, Key: new KeyPress(Key.None, held)));
    public void Release(int pointer, Vector2 pixels, PointerButton button = default) => queue.Enqueue(new(InputKind.Release, pointer, pixels, button));
    public void Scroll(Vector2 pixels, Vector2 turns) => queue.Enqueue(new(InputKind.Scroll, 0, pixels, Scroll: turns));

    /// <summary>The mouse has left the window.</summary>
    public void Leave(int pointer) => queue.Enqueue(new(InputKind.Leave, pointer));

    /// <summary>The system has taken a touch away: what it began ends without a click.</summary>
    public void Cancel(int pointer) => queue.Enqueue(new(InputKind.Cancel, pointer));
    public void KeyDown(KeyPress key) => queue.Enqueue(new(InputKind.KeyDown, Key: key));
    public void KeyUp(KeyPress key) => queue.Enqueue(new(InputKind.KeyUp, Key: key));
    public void Text(string text) => queue.Enqueue(new(InputKind.Text, Text: text));
    public void Composition(string text, int cursor) => queue.Enqueue(new(InputKind.Composition, Text: text, Cursor: cursor));

    internal void Dispatch()
    {
        Keyboard.NewFrame();
        Pointers.NewFrame();
        // The count is read once, so an event posted by a listener waits for the next frame. With
        // three events queued and one more posted meanwhile, three are handled now and the fourth
        // stays, which also keeps the loop from running on without end.
        for (var left = queue.Count; left > 0 && queue.TryDequeue(out var input); left--)
        {
            // The guard is around each single event, so a failing one is logged and those behind
            // it are still handed on.
            try
            {
                Dispatch(input);
            }
            catch (Exception exception)
            {
                stage.Run.Log.Exception(exception, $"Input ({input.Kind}) failed.");
            }
        }
    }

    void Dispatch(in InputEvent input)
    {
        // Set before the event is handed on, so a listener already sees the current frame here.
        // Moves, releases and compositions do not count.
        if (input.Kind is InputKind.Press or InputKind.Scroll or InputKind.KeyDown or InputKind.Text) LastPress = stage.Time.Frame;
        switch (input.Kind)
        {
            case InputKind.Move: Pointers.Move(input.Pointer, ToStage(input.Position)); break;
            case InputKind.Press: Pointers.Press(input.Pointer, ToStage(input.Position), input.Button, input.Key.Modifiers); break;
            case InputKind.Release: Pointers.Release(input.Pointer, ToStage(input.Position), input.Button); break;
            case InputKind.Scroll: Pointers.Scroll(ToStage(input.Position), input.Scroll); break;
            case InputKind.Leave: Pointers.Leave(input.Pointer); break;
            case InputKind.Cancel: Pointers.Cancel(input.Pointer); break;
            case InputKind.KeyDown:
                Keyboard.Press(input.Key);
                Selection.Key(input.Key);
                break;
            case InputKind.KeyUp: Keyboard.Release(input.Key.Key); break;
            case InputKind.Text: Selection.Type(input.Text); break;
            // Without a text receiver the composition is dropped.
            case InputKind.Composition: Selection.TextReceiver?.OnComposition(input.Text, input.Cursor); break;
        }
    }

    /// <summary>
    /// Window pixels count downwards from the top, stage units upwards from the bottom. With a
    /// pixel scale of 2 and a stage 600 high, pixel (100, 200) becomes (50, 500). Scale and size
    /// are those at dispatch, not at posting.
    /// </summary>
    Vector2 ToStage(Vector2 pixels) => new(pixels.X / stage.PixelScale, stage.Size.Y - pixels.Y / stage.PixelScale);

    /// <summary>Hands an event to the nearest object, from one upwards, whose components listen to its kind. Returns that object.</summary>
    public static SceneObject? Bubble<T>(SceneObject? from, Action<T> tell) where T : class
    {
        var handler = FindHandler<T>(from);
        if (handler is not null) Tell(handler, tell);
        return handler;
    }

    /// <summary>
    /// The search begins with the given object itself. A listener that is not running does not end
    /// it, and null comes back when nobody up to the root listens.
    /// </summary>
    public static SceneObject? FindHandler<T>(SceneObject? from) where T : class
    {
        for (var at = from; at is not null; at = at.Parent)
            foreach (var component in at.ComponentList)
                if (component is T && component.IsRunning) return at;
        return null;
    }

    /// <summary>Tells every listening component of one object.</summary>
    public static void Tell<T>(SceneObject item, Action<T> tell) where T : class
    {
        // The count is read again at every turn, so a listener may add components while this runs.
        // IsRunning is asked just before each call, so one that an earlier listener stopped is
        // passed over.
        for (var i = 0; i < item.ComponentList.Count; i++)
            if (item.ComponentList[i] is T listener && item.ComponentList[i].IsRunning) item.Stage.Life.Guard(listener, tell);
    }
}
