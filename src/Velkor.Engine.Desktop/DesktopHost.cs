using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Velkor.Engine.Desktop;

/// <summary>What the desktop does for the app. Called on the scene thread, which is the window's own.</summary>
sealed unsafe class DesktopHost(SDL_Window* window, AppRun run, bool serverIsHere) : IHost, IDisposable
{
    const float OrdinaryDotsPerInch = 96;
    const int OrdinaryRefreshRate = 60;

    readonly Dictionary<CursorShape, nint> cursors = [];
    readonly Network network = new();
    readonly DesktopNotices notices = new(run);
    CursorShape cursor;

    public string Clipboard
    {
        get => SDL_GetClipboardText() ?? "";
        set
        {
            if (!SDL_SetClipboardText(value)) run.Log.Warning($"The clipboard refuses the text: {SDL_GetError()}.");
        }
    }

    public CursorShape Cursor
    {
        set
        {
            if (cursor == value) return;
            cursor = value;
            if (!cursors.TryGetValue(value, out var made)) cursors[value] = made = (nint)SDL_CreateSystemCursor(Translate(value));
            SDL_SetCursor((SDL_Cursor*)made);
        }
    }

    public bool CopyPicture(byte[] file)
    {
        // whoever pastes it asks for the bytes later, so they get memory of their own, behind their number
        var copied = (nint*)NativeMemory.Alloc((nuint)(sizeof(nint) + file.Length));
        *copied = file.Length;
        file.CopyTo(new Span<byte>(copied + 1, file.Length));
        fixed (byte* type = "image/png\0"u8)
        {
            var types = stackalloc byte*[1];
            types[0] = type;
            if (SDL_SetClipboardData(&GiveCopied, &ForgetCopied, (nint)copied, types, 1)) return true;
        }
        run.Log.Warning($"The clipboard refuses the picture: {SDL_GetError()}.");
        return false;
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static nint GiveCopied(nint copied, byte* type, nuint* size)
    {
        *size = (nuint)(*(nint*)copied);
        return copied + sizeof(nint);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void ForgetCopied(nint copied) => NativeMemory.Free((void*)copied);

    public void OpenAddress(Uri address)
    {
        if (!SDL_OpenURL(address.AbsoluteUri)) run.Log.Warning($"The system opens no {address.Scheme} address: {SDL_GetError()}.");
    }

    public string PicturesFolder => Environment.GetFolderPath(Environment.SpecialFolder.MyPictures);

    public float DotsPerInch => OrdinaryDotsPerInch * SDL_GetWindowDisplayScale(window);

    public int RefreshRate
    {
        get
        {
            var mode = SDL_GetCurrentDisplayMode(SDL_GetDisplayForWindow(window));
            return mode is null || mode->refresh_rate <= 0 ? OrdinaryRefreshRate : (int)MathF.Round(mode->refresh_rate);
        }
    }

    public Reachability Reachability => serverIsHere ? Reachability.ReachableViaLocalAreaNetwork : network.Reachability;

    public bool IsFullScreen
    {
        get => (SDL_GetWindowFlags(window) & SDL_WindowFlags.SDL_WINDOW_FULLSCREEN) != 0;
        set
        {
            if (!SDL_SetWindowFullscreen(window, value)) run.Log.Warning($"The window cannot change to or from full screen: {SDL_GetError()}.");
        }
    }

    public Task<bool> Notify(string title, string text, Action pressed) => notices.Show(title, text, pressed);

    public void ComeForward()
    {
        if ((SDL_GetWindowFlags(window) & SDL_WindowFlags.SDL_WINDOW_MINIMIZED) != 0) SDL_RestoreWindow(window);
        if (!SDL_RaiseWindow(window)) run.Log.Warning($"The window stays behind the others: {SDL_GetError()}.");
    }

    static SDL_SystemCursor Translate(CursorShape shape) => shape switch
    {
        CursorShape.Hand => SDL_SystemCursor.SDL_SYSTEM_CURSOR_POINTER,
        CursorShape.Text => SDL_SystemCursor.SDL_SYSTEM_CURSOR_TEXT,
        CursorShape.Wait => SDL_SystemCursor.SDL_SYSTEM_CURSOR_WAIT,
        CursorShape.ResizeHorizontal => SDL_SystemCursor.SDL_SYSTEM_CURSOR_EW_RESIZE,
        CursorShape.ResizeVertical => SDL_SystemCursor.SDL_SYSTEM_CURSOR_NS_RESIZE,
        CursorShape.Move => SDL_SystemCursor.SDL_SYSTEM_CURSOR_MOVE,
        _ => SDL_SystemCursor.SDL_SYSTEM_CURSOR_DEFAULT,
    };

    public void Dispose()
    {
        network.Dispose();
        notices.Dispose();
        foreach (var made in cursors.Values) SDL_DestroyCursor((SDL_Cursor*)made);
    }
}
