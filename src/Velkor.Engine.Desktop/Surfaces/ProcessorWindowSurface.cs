using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Velkor.Engine.Desktop;

/// <summary>Draws without OpenGL, straight into the memory that the system shows.</summary>
sealed unsafe class ProcessorWindowSurface(SDL_Window* window) : IWindowSurface
{
    SKSurface? surface;

    public GRContext? Gpu => null;

    public SKCanvas Begin(SKSizeI pixels)
    {
        // The system may hand out other memory after each change of the window, so it is asked every time.
        var memory = SDL_GetWindowSurface(window);
        if (memory is null) throw new InvalidOperationException($"The window cannot be drawn: {SDL_GetError()}.");
        var colors = memory->format switch
        {
            SDL_PixelFormat.SDL_PIXELFORMAT_XRGB8888 or SDL_PixelFormat.SDL_PIXELFORMAT_ARGB8888 => SKColorType.Bgra8888,
            SDL_PixelFormat.SDL_PIXELFORMAT_XBGR8888 or SDL_PixelFormat.SDL_PIXELFORMAT_ABGR8888 => SKColorType.Rgba8888,
            SDL_PixelFormat.SDL_PIXELFORMAT_RGB565 => SKColorType.Rgb565,
            var other => throw new InvalidOperationException($"The window has pixels of a kind that cannot be drawn: {other}."),
        };
        surface?.Dispose();
        surface = SKSurface.Create(new SKImageInfo(memory->w, memory->h, colors, SKAlphaType.Premul), memory->pixels, memory->pitch);
        return surface.Canvas;
    }

    public void Present()
    {
        surface!.Flush();
        SDL_UpdateWindowSurface(window);
    }

    public void Dispose() => surface?.Dispose();
}
