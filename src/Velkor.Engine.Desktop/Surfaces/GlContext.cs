using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Velkor.Engine.Desktop;

/// <summary>
/// OpenGL on a window of SDL, made ready for drawing. It belongs to the thread that made it, and one process should not have two threads with a
/// context each: some drivers crash.
/// </summary>
sealed unsafe class GlContext : IDisposable
{
    readonly SDL_GLContextState* context;

    GlContext(SDL_GLContextState* context, GRContext drawing)
    {
        this.context = context;
        Drawing = drawing;
    }

    public GRContext Drawing { get; }

    /// <summary>What the window's pixel format needs; to be set before the window is created.</summary>
    public static void PrepareWindow()
    {
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_STENCIL_SIZE, 8);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DEPTH_SIZE, 0);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DOUBLEBUFFER, 1);
    }

    /// <summary>Returns null, with the reason, where there is no usable OpenGL.</summary>
    public static GlContext? TryCreate(SDL_Window* window, out string reason)
    {
        var context = SDL_GL_CreateContext(window);
        if (context is null || !SDL_GL_MakeCurrent(window, context))
        {
            reason = SDL_GetError() ?? "";
            if (context is not null) SDL_GL_DestroyContext(context);
            return null;
        }
        using var functions = GRGlInterface.CreateOpenGl(FindFunction);
        if (functions is not null && GRContext.CreateGl(functions) is { } drawing)
        {
            reason = "";
            return new GlContext(context, drawing);
        }
        reason = "The OpenGL version is too old";
        SDL_GL_DestroyContext(context);
        return null;
    }

    // Asking for a function of EGL ends the process on X11, where the context comes from GLX.
    static nint FindFunction(string name) => name.StartsWith("egl", StringComparison.Ordinal) ? 0 : (nint)SDL_GL_GetProcAddress(name);

    public void Dispose()
    {
        Drawing.Dispose();
        SDL_GL_DestroyContext(context);
    }
}
