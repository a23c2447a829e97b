using SkiaSharp;
using Velkor.Engine;

namespace Velkor.Benchmarks;

static class SamplePicture
{
    /// <summary>A square that fades from one colour to another.</summary>
    public static Picture Make(int size)
    {
        using var surface = SKSurface.Create(new SKImageInfo(size, size));
        using var fade = SKShader.CreateLinearGradient(new SKPoint(0, 0), new SKPoint(size, size), [SKColors.SteelBlue, SKColors.Bisque], SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = fade };
        surface.Canvas.DrawPaint(paint);
        return new Picture(surface.Snapshot());
    }
}
