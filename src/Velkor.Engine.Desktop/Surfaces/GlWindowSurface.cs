using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Velkor.Engine.Desktop;

sealed unsafe class GlWindowSurface : IWindowSurface
{
    const int Rgba8 = 0x8058;

    readonly SDL_Window* window;
    readonly GlContext gl;
    GRBackendRenderTarget? target;
    SKSurface? surface;

    public GlWindowSurface(SDL_Window* window, GlContext gl)
    {
        this.window = window;
        this.gl = gl;
        SDL_GL_SetSwapInterval(1);
    }

    public GRContext Gpu => gl.Drawing;

    public SKCanvas Begin(SKSizeI pixels)
    {
        if (surface is not null && target!.Size == pixels) return surface.Canvas;
        surface?.Dispose();
        target?.Dispose();
        target = new GRBackendRenderTarget(pixels.Width, pixels.Height, 0, 8, new GRGlFramebufferInfo(0, Rgba8));
        surface = SKSurface.Create(Gpu, target, GRSurfaceOrigin.BottomLeft, SKColorType.Rgba8888)
            ?? throw new InvalidOperationException($"OpenGL refuses to draw on a window of {pixels.Width} × {pixels.Height} pixels.");
        return surface.Canvas;
    }

    public void Present()
    {
        Gpu.Flush(submit: true, synchronous: false);
        SDL_GL_SwapWindow(window);
    }

    public void Dispose()
    {
        surface?.Dispose();
        target?.Dispose();
        gl.Dispose();
    }
}
