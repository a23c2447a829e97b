namespace Velkor.Engine;

public enum Key
{
    None, Escape, Enter, Tab, Backspace, Delete, Left, Right, Up, Down, Home, End, PageUp, PageDown, Space,
    A, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z,
    F1, F2, F3, F4, F5, F6, F7, F8, F9, F10, F11, F12,
}

[Flags]
public enum KeyModifiers { None = 0, Shift = 1, Control = 2, Alt = 4, System = 8 }

public readonly record struct KeyPress(Key Key, KeyModifiers Modifiers = KeyModifiers.None, bool IsRepeat = false)
{
    /// <summary>Presses the selected control, as a click would.</summary>
    public bool IsActivation => Key is Key.Enter or Key.Space && Modifiers == KeyModifiers.None;
    public bool Shift => Modifiers.HasFlag(KeyModifiers.Shift);

    /// <summary>Arrows and deleting go by words: Option on a Mac, Control elsewhere.</summary>
    public bool ByWord => Modifiers.HasFlag(OperatingSystem.IsMacOS() ? KeyModifiers.Alt : KeyModifiers.Control);

    /// <summary>The modifier of shortcuts: Command on a Mac, Control elsewhere.</summary>
    public bool Shortcut => Modifiers.HasFlag(OperatingSystem.IsMacOS() ? KeyModifiers.System : KeyModifiers.Control);
}

/// <summary>Which keys are held, and which went down in this frame.</summary>
public sealed class Keyboard
{
    readonly HashSet<Key> down = [], wentDown = [];

    public bool IsDown(Key key) => down.Contains(key);
    public bool WentDown(Key key) => wentDown.Contains(key);

    internal void NewFrame() => wentDown.Clear();

    internal void Press(KeyPress press)
    {
        if (down.Add(press.Key)) wentDown.Add(press.Key);
    }

    internal void Release(Key key) => down.Remove(key);
}
