using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Velkor.Engine.Desktop;

/// <summary>
/// Real OpenGL without any display, for pictures that must look as people see them. Everything of it belongs to the thread that made it, and a
/// process needs only one.
/// </summary>
public sealed unsafe class OffscreenGl : IDisposable
{
    readonly SDL_Window* window;
    readonly GlContext gl;

    /// <summary>Answers null, and why, where there is no OpenGL.</summary>
    public static OffscreenGl? TryCreate(out string? lack)
    {
        try
        {
            lack = null;
            return new OffscreenGl();
        }
        catch (DesktopException exception)
        {
            lack = exception.Message;
            return null;
        }
    }

    OffscreenGl()
    {
        SDL_SetHintWithPriority(SDL_HINT_VIDEO_DRIVER, "offscreen", SDL_HintPriority.SDL_HINT_OVERRIDE);
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO)) throw Failed(SDL_GetError());
        GlContext.PrepareWindow();
        window = SDL_CreateWindow("offscreen", 16, 16, SDL_WindowFlags.SDL_WINDOW_OPENGL | SDL_WindowFlags.SDL_WINDOW_HIDDEN);
        var reason = SDL_GetError();
        if (window is not null && GlContext.TryCreate(window, out reason) is { } made)
        {
            gl = made;
            return;
        }
        if (window is not null) SDL_DestroyWindow(window);
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
        throw Failed(reason);
    }

    /// <summary>Hand this to a <see cref="Painter"/> that draws on <see cref="NewSurface"/>.</summary>
    public GRContext Context => gl.Drawing;

    /// <summary>A surface on the graphics card, or on the driver that stands in for one. <see cref="SKSurface.Snapshot()"/> reads it.</summary>
    public SKSurface NewSurface(int width, int height) =>
        SKSurface.Create(Context, false, new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul))
        ?? throw new DesktopException($"OpenGL has no room for a surface of {width} × {height} pixels.");

    public void Dispose()
    {
        gl.Dispose();
        SDL_DestroyWindow(window);
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
    }

    static DesktopException Failed(string? reason) => new($"OpenGL cannot be used without a display here: {reason}.");
}
