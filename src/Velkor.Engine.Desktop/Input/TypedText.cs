using System.Numerics;
using System.Text;
using SDL;
using static SDL.SDL3;

namespace Velkor.Engine.Desktop;

/// <summary>
/// Keeps the system's text input on while something on the stage takes text, and the window of its input method beside the text cursor.
/// </summary>
sealed unsafe class TypedText(SDL_Window* window, Stage stage)
{
    /// <summary>Some input methods tell what they had begun once more when they are stopped.</summary>
    const ulong LastWordsNanoseconds = 100_000_000;

    SceneObject? receiver;
    (Vector2, Vector2)? area;
    string begun = "";
    ulong keptAt;

    public void Follow()
    {
        var selection = stage.Input.Selection;
        var wanted = selection.WantsText ? selection.Current : null;
        if (wanted != receiver)
        {
            // what an input method had begun has stayed in the field that was left
            NoteKept();
            if (receiver is not null) SDL_StopTextInput(window);
            if (wanted is not null) SDL_StartTextInput(window);
            receiver = wanted;
            area = null;
        }
        if (receiver is null || selection.TextArea is not { } now || area == now) return;
        area = now;
        Place(now.LowerLeft, now.Size);
    }

    void Place(Vector2 lowerLeft, Vector2 size)
    {
        var scale = stage.PixelScale / SDL_GetWindowPixelDensity(window);
        var place = new SDL_Rect
        {
            x = (int)(lowerLeft.X * scale),
            y = (int)((stage.Size.Y - lowerLeft.Y - size.Y) * scale),
            w = (int)MathF.Ceiling(size.X * scale),
            h = (int)MathF.Ceiling(size.Y * scale),
        };
        SDL_SetTextInputArea(window, &place, 0);
    }

    public void Type(in SDL_TextInputEvent e)
    {
        // they may have been waiting behind the word that the window has lost the keys
        if (keptAt > 0 && e.timestamp < keptAt + LastWordsNanoseconds) return;
        begun = "";
        stage.Input.Text(Read(e.text));
    }

    /// <summary>The window loses the keys, and with them the input method: what that had begun stays.</summary>
    public void Leave()
    {
        if (begun.Length > 0) stage.Input.Text(begun);
        NoteKept();
    }

    void NoteKept()
    {
        if (begun.Length == 0) return;
        (begun, keptAt) = ("", SDL_GetTicksNS());
    }

    /// <summary>
    /// The system tells no text until a field has the keys. Whoever types as soon as they have pressed Tab must not lose the first letter; without a field
    /// it goes nowhere.
    /// </summary>
    public void TypeEarly(in SDL_KeyboardEvent e)
    {
        const SDL_Keymod Shortcut = SDL_Keymod.SDL_KMOD_CTRL | SDL_Keymod.SDL_KMOD_ALT | SDL_Keymod.SDL_KMOD_GUI;
        var key = (uint)SDL_GetKeyFromScancode(e.scancode, e.mod, false);
        // a space has pressed what leads to the field
        if ((e.mod & Shortcut) == 0 && key > ' ' && key != (uint)SDL_Keycode.SDLK_DELETE && Rune.IsValid(key)) stage.Input.Text(new Rune(key).ToString());
    }

    public void Compose(in SDL_TextEditingEvent e)
    {
        begun = Read(e.text);
        stage.Input.Composition(begun, CursorIn(begun, e.start));
    }

    static string Read(byte* text) => System.Runtime.InteropServices.Marshal.PtrToStringUTF8((nint)text) ?? "";

    /// <summary>The system counts whole characters, strings count halves of the rarer ones. A cursor it does not tell is at the end.</summary>
    internal static int CursorIn(string text, int characters)
    {
        if (characters < 0) return text.Length;
        var at = 0;
        foreach (var rune in text.EnumerateRunes())
        {
            if (characters-- == 0) break;
            at += rune.Utf16SequenceLength;
        }
        return at;
    }
}
