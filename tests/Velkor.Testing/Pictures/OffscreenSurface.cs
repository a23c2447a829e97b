using SkiaSharp;
using Velkor.Engine.Desktop;

namespace Velkor.Testing;

public static class OffscreenSurface
{
    /// <summary>A surface to draw a stage on: OpenGL's, or the processor's where there is no OpenGL.</summary>
    public static SKSurface MakeSurface(this OffscreenGl? gl, int width, int height) =>
        gl?.NewSurface(width, height) ?? SKSurface.Create(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
}
