using SkiaSharp;

namespace Velkor.Engine.Desktop;

/// <summary>What a window is drawn on. All of it belongs to the thread that made the window.</summary>
interface IWindowSurface : IDisposable
{
    /// <summary>The context for surfaces that live on the graphics card; none when the processor draws.</summary>
    GRContext? Gpu { get; }

    /// <summary>The canvas for the next picture, in the size that the window has now. What it held before is lost.</summary>
    SKCanvas Begin(SKSizeI pixels);

    /// <summary>Shows what was drawn.</summary>
    void Present();
}
