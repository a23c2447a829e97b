using System.Globalization;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Velkor.Engine.Desktop;

/// <summary>
/// The window that a run is seen in. It goes after the run, so that the stage can still let go of what lives on the graphics card.
/// </summary>
public sealed unsafe class DesktopWindow : IDisposable
{
    const int SmallestWidth = 240, SmallestHeight = 320;
    const SDL_WindowFlags Flags = SDL_WindowFlags.SDL_WINDOW_HIDDEN | SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY;
    const SDL_WindowFlags Unseen = SDL_WindowFlags.SDL_WINDOW_MINIMIZED | SDL_WindowFlags.SDL_WINDOW_OCCLUDED;

    /// <summary>A stage that stays empty for this many steps is shown all the same.</summary>
    const int LongestHidden = 60;

    /// <summary>After so many steps without another picture the window is at rest; while a caret blinks it is not.</summary>
    const int RestsAfter = 45;

    /// <summary>So many pictures leave enough behind to be tidied away. A clock that ticks makes one in a second.</summary>
    const int WorthTidying = 30;

    /// <summary>A picture that was not drawn for so many milliseconds is most likely on a screen that was left. If not, it is soon back on the graphics card.</summary>
    const int LeftFor = 20_000;

    readonly SDL_Window* window;
    readonly IWindowSurface surface;
    readonly string? whyProcessorDraws;
    GCHandle self;

    // set while a run is shown
    AppRun run = null!;
    StepSchedule steps = null!;
    Painter painter = null!;
    Painter? ahead;
    WindowInput input = null!;
    DesktopHost? host;
    Action draw = null!;
    bool isShown;
    int drawnSinceTidy, drawnIn;
    SKSizeI drawn;

    public DesktopWindow(string title)
    {
        SDL_SetAppMetadata(title, null, title.ToLowerInvariant());
        SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1"u8);
        SDL_SetHint(SDL_HINT_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR, "0"u8);
        // Windows lets a window come forward by itself only then; without it a second start seems to do nothing.
        SDL_SetHint(SDL_HINT_FORCE_RAISEWINDOW, "1"u8);
        // the press that brings the window to the front counts, too
        SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1"u8);
        // fields show what an input method is putting together
        SDL_SetHint(SDL_HINT_IME_IMPLEMENTED_UI, "composition"u8);
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO)) throw new DesktopException($"{title} needs a display, and there is none here ({SDL_GetError()}).");
        var (width, height) = WindowPlace.FirstSize();
        GlContext.PrepareWindow();
        window = SDL_CreateWindow(title, width, height, Flags | SDL_WindowFlags.SDL_WINDOW_OPENGL);
        whyProcessorDraws = SDL_GetError();
        if (window is not null && GlContext.TryCreate(window, out whyProcessorDraws) is { } gl)
        {
            surface = new GlWindowSurface(window, gl);
            whyProcessorDraws = null;
        }
        else
        {
            if (window is not null) SDL_DestroyWindow(window);
            window = SDL_CreateWindow(title, width, height, Flags);
            if (window is null) throw new DesktopException($"{title} cannot open a window here: {SDL_GetError()}.");
            surface = new ProcessorWindowSurface(window);
        }
        SDL_SetWindowMinimumSize(window, SmallestWidth, SmallestHeight);
    }

    /// <summary>The app's server runs on this machine, so that it is reached without any network.</summary>
    public bool ServerIsHere { get; init; }

    /// <summary>Shows a run until it quits. The calling thread must be the process's first and the run's scene thread.</summary>
    public void Show(AppRun shown)
    {
        run = shown;
        if (whyProcessorDraws is not null) run.Log.Info($"OpenGL cannot be used ({whyProcessorDraws}), so the processor draws.");
        steps = new StepSchedule(run.Clock);
        input = new WindowInput(window, run.Stage);
        draw = Draw;
        // the processor has no programs to make
        if (surface.Gpu is not null) run.Stage.DrawAhead = DrawAhead;
        run.Stage.Host = host = new DesktopHost(window, run, ServerIsHere);
        using (painter = new Painter(run.Stage, surface.Gpu))
        {
            self = GCHandle.Alloc(this);
            SDL_AddEventWatch(&DuringResize, GCHandle.ToIntPtr(self));
            FollowSize();
            while (!run.IsQuitting)
            {
                input.Text.Follow();
                Step();
                SDL_Event e;
                for (bool any = SDL_WaitEventTimeout(&e, steps.MillisecondsLeft); any; any = SDL_PollEvent(&e)) Take(e);
            }
            ahead?.Dispose();
            SDL_RemoveEventWatch(&DuringResize, GCHandle.ToIntPtr(self));
            self.Free();
        }
        (run.Stage.Draw, run.Stage.DrawAhead) = (null, null);
        SDL_HideWindow(window);
    }

    void Step()
    {
        for (var due = steps.Take(); due > 0; due--)
        {
            // of several steps that are caught up, only the last is worth drawing
            run.Stage.Draw = due == 1 && (SDL_GetWindowFlags(window) & Unseen) == 0 ? draw : null;
            run.Stage.Step();
        }
        ForgetAhead();
        if (drawnSinceTidy >= WorthTidying && run.Stage.Time.Frame - drawnIn >= RestsAfter) Tidy();
        if (!isShown && (!run.Stage.Drawing.IsEmpty || run.Stage.Time.Frame > LongestHidden)) Appear();
    }

    // The window appears with its first picture in it, never empty.
    void Appear()
    {
        isShown = true;
        SDL_ShowWindow(window);
        run.Stage.Drawing.MarkAll();
        Draw();
        run.Log.Info(string.Create(CultureInfo.InvariantCulture, $"The window is seen after {run.Stage.Time.RealSeconds:F3} s."));
    }

    void Draw()
    {
        var pixels = run.Stage.PixelSize;
        if (painter.Paint(surface.Begin(pixels), pixels))
        {
            surface.Present();
            drawnIn = run.Stage.Time.Frame;
            drawnSinceTidy++;
        }
        // some drivers learn of a new size only when a picture is shown, and put that one in the wrong place
        if (!drawn.IsEmpty && drawn != pixels) run.Stage.Drawing.MarkAll();
        drawn = pixels;
    }

    // into the picture that comes next, and is drawn over before it is shown
    bool DrawAhead() => (ahead ??= new Painter(run.Stage, surface.Gpu)).PaintAhead(surface.Begin(run.Stage.PixelSize), run.Stage.PixelSize);

    void ForgetAhead()
    {
        if (ahead is null || run.Stage.Ahead is not null) return;
        ahead.Dispose();
        ahead = null;
        // all else may be wanted soon, until nothing is left to be drawn ahead
        surface.Gpu!.PurgeUnlockedResources(scratchResourcesOnly: run.Stage.DrawAhead is not null);
    }

    // Whatever moves leaves textures of many sizes behind, and each screen those of its pictures: Skia would keep 256 MB of them. At rest nobody waits
    // while they go.
    void Tidy()
    {
        surface.Gpu?.PurgeUnlockedResources(scratchResourcesOnly: true);
        surface.Gpu?.PurgeUnusedResources(LeftFor);
        LibraryMemory.GiveBack();
        drawnSinceTidy = 0;
    }

    void Take(in SDL_Event e)
    {
        var notices = run.Stage.Notices;
        switch (e.Type)
        {
            case SDL_EventType.SDL_EVENT_QUIT: notices.AskToQuit(); break;
            case SDL_EventType.SDL_EVENT_LOW_MEMORY:
                surface.Gpu?.PurgeResources();
                notices.ReportLowMemory();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_PIXEL_SIZE_CHANGED: FollowSize(); break;
            case SDL_EventType.SDL_EVENT_WINDOW_EXPOSED: run.Stage.Drawing.MarkAll(); break;
            case SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED:
                notices.SetPaused(true);
                input.Cancel();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_RESTORED or SDL_EventType.SDL_EVENT_WINDOW_MAXIMIZED: notices.SetPaused(false); break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED: notices.SetFocus(true); break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST:
                input.Text.Leave();
                notices.SetFocus(false);
                break;
            case SDL_EventType.SDL_EVENT_KEY_DOWN when e.key.key == SDL_Keycode.SDLK_F11 && !e.key.repeat:
                run.Stage.Host.IsFullScreen = !run.Stage.Host.IsFullScreen;
                break;
            default: input.Take(e); break;
        }
    }

    void FollowSize()
    {
        int width, height;
        if (SDL_GetWindowSizeInPixels(window, &width, &height) && run.Stage.PixelSize != new SKSizeI(width, height)) run.Stage.Resize(width, height);
    }

    // Some systems hold the loop while an edge of the window is dragged, and call only this.
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static SDLBool DuringResize(nint userData, SDL_Event* e)
    {
        const int whileDragged = 1;
        if (e->Type != SDL_EventType.SDL_EVENT_WINDOW_EXPOSED || e->window.data1 != whileDragged) return true;
        var window = (DesktopWindow)GCHandle.FromIntPtr(userData).Target!;
        try
        {
            window.FollowSize();
            window.run.Stage.Drawing.MarkAll();
            window.Step();
        }
        catch (Exception exception)
        {
            // nothing may pass through the system's own code
            window.run.Log.Exception(exception, "The window could not follow its new size.");
        }
        return true;
    }

    public void Dispose()
    {
        host?.Dispose();
        surface.Dispose();
        SDL_DestroyWindow(window);
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
    }
}
