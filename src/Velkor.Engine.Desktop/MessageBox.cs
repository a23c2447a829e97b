using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Velkor.Engine.Desktop;

/// <summary>The system's own box, for what must be said where the app has no window of its own.</summary>
public static unsafe class MessageBox
{
    /// <summary>Waits for the person and gives the number of the button that they pressed, or -1 when the box was closed or cannot be shown.</summary>
    /// <param name="buttons">The first one is the answer of the Enter key, the last one of Escape.</param>
    public static int Show(string title, string text, params IReadOnlyList<string> buttons)
    {
        var words = new List<nint>();
        byte* Word(string word)
        {
            words.Add(Marshal.StringToCoTaskMemUTF8(word));
            return (byte*)words[^1];
        }
        var shown = stackalloc SDL_MessageBoxButtonData[buttons.Count];
        for (var number = 0; number < buttons.Count; number++)
        {
            shown[number] = new SDL_MessageBoxButtonData { buttonID = number, text = Word(buttons[number]) };
            if (number == 0) shown[number].flags |= SDL_MessageBoxButtonFlags.SDL_MESSAGEBOX_BUTTON_RETURNKEY_DEFAULT;
            if (number == buttons.Count - 1) shown[number].flags |= SDL_MessageBoxButtonFlags.SDL_MESSAGEBOX_BUTTON_ESCAPEKEY_DEFAULT;
        }
        var box = new SDL_MessageBoxData
        {
            flags = SDL_MessageBoxFlags.SDL_MESSAGEBOX_ERROR,
            title = Word(title),
            message = Word(text),
            numbuttons = buttons.Count,
            buttons = shown,
        };
        var pressed = -1;
        var isShown = SDL_ShowMessageBox(&box, &pressed);
        foreach (var word in words) Marshal.FreeCoTaskMem(word);
        return isShown ? pressed : -1;
    }
}
