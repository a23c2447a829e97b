using System.Numerics;
using SDL;
using static SDL.SDL3;

namespace Velkor.Engine.Desktop;

/// <summary>Hands pointer, touches, keys and text from the window to the stage.</summary>
sealed unsafe class WindowInput(SDL_Window* window, Stage stage)
{
    /// <summary>Nobody lifts a button and presses it again as fast as this.</summary>
    const ulong FastestClickNanoseconds = 20_000_000;

    readonly Fingers fingers = new();
    ulong mouseReleasedAt;

    public TypedText Text { get; } = new(window, stage);

    public void Take(in SDL_Event e)
    {
        switch (e.Type)
        {
            case SDL_EventType.SDL_EVENT_MOUSE_MOTION:
                if (IsMouse(e.motion.which)) stage.Input.Move(0, ToPixels(e.motion.x, e.motion.y));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN:
                if (IsMouse(e.button.which) && !IsEcho(e.button) && ButtonOf(e.button) is { } pressed)
                {
                    fingers.Touch(Fingers.Mouse);
                    stage.Input.Press(0, ToPixels(e.button.x, e.button.y), pressed, Keys.Held);
                }
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP:
                mouseReleasedAt = e.button.timestamp;
                if (IsMouse(e.button.which) && ButtonOf(e.button) is { } released)
                {
                    fingers.Lift(Fingers.Mouse);
                    stage.Input.Release(0, ToPixels(e.button.x, e.button.y), released);
                }
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_WHEEL:
                stage.Input.Scroll(ToPixels(e.wheel.mouse_x, e.wheel.mouse_y), TurnsOf(e.wheel));
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_MOUSE_LEAVE: stage.Input.Leave(0); break;
            case SDL_EventType.SDL_EVENT_FINGER_DOWN: stage.Input.Press(fingers.Touch(e.tfinger.fingerID), PlaceOf(e.tfinger)); break;
            case SDL_EventType.SDL_EVENT_FINGER_MOTION: stage.Input.Move(fingers.Touch(e.tfinger.fingerID), PlaceOf(e.tfinger)); break;
            case SDL_EventType.SDL_EVENT_FINGER_UP: Lift(e.tfinger); break;
            case SDL_EventType.SDL_EVENT_FINGER_CANCELED: stage.Input.Cancel(fingers.Lift(e.tfinger.fingerID)); break;
            case SDL_EventType.SDL_EVENT_KEY_DOWN:
                if (Keys.Read(e.key) is { Key: not Key.None } down) stage.Input.KeyDown(down);
                if (!SDL_TextInputActive(window)) Text.TypeEarly(e.key);
                break;
            // The system lifts all keys by itself when the window loses the focus.
            case SDL_EventType.SDL_EVENT_KEY_UP:
                if (Keys.Read(e.key) is { Key: not Key.None } up) stage.Input.KeyUp(up);
                break;
            case SDL_EventType.SDL_EVENT_TEXT_INPUT: Text.Type(e.text); break;
            case SDL_EventType.SDL_EVENT_TEXT_EDITING: Text.Compose(e.edit); break;
        }
    }

    /// <summary>Nobody tells when the mouse or a finger is let go outside.</summary>
    public void Cancel()
    {
        // the mouse may be there without a press
        for (var pointer = fingers.LiftAll(); pointer >= 0; pointer--) stage.Input.Cancel(pointer);
    }

    void Lift(in SDL_TouchFingerEvent finger)
    {
        var pointer = fingers.Lift(finger.fingerID);
        stage.Input.Release(pointer, PlaceOf(finger));
        // a finger that has gone hovers over nothing
        stage.Input.Leave(pointer);
    }

    // Touches are also reported as the movements of a mouse, which must not count twice.
    static bool IsMouse(SDL_MouseID source) => source != SDL_TOUCH_MOUSEID;

    // A very short tap comes twice on X11 when the window manager looks at clicks first. It must not become a double click.
    bool IsEcho(in SDL_MouseButtonEvent press) => mouseReleasedAt > 0 && press.timestamp - mouseReleasedAt < FastestClickNanoseconds;

    static PointerButton? ButtonOf(in SDL_MouseButtonEvent e) => e.Button switch
    {
        SDLButton.SDL_BUTTON_LEFT => PointerButton.Primary,
        SDLButton.SDL_BUTTON_RIGHT => PointerButton.Secondary,
        SDLButton.SDL_BUTTON_MIDDLE => PointerButton.Middle,
        _ => null,
    };

    // Shift turns a wheel that goes one way only sideways. A Mac does so by itself.
    static Vector2 TurnsOf(in SDL_MouseWheelEvent e) => e.x == 0 && Keys.Held == KeyModifiers.Shift ? new(-e.y, 0) : new(e.x, e.y);

    Vector2 ToPixels(float x, float y) => new Vector2(x, y) * SDL_GetWindowPixelDensity(window);

    Vector2 PlaceOf(in SDL_TouchFingerEvent finger) => new(finger.x * stage.PixelSize.Width, finger.y * stage.PixelSize.Height);
}
