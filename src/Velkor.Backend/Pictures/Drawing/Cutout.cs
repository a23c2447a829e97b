using SkiaSharp;

namespace Velkor.Backend.Pictures.Drawing;

/// <summary>The outline of anything drawn, made wider: the white border of stickers, and the light around a figure.</summary>
internal static class Cutout
{
    // Worked out on a small picture: growing a shape costs as much as its pixels times its growth.
    private const float scale = 0.25f;

    public static void Draw(SKCanvas canvas, SKRect area, float growth, SKColor colour, Action<SKCanvas> subject)
    {
        using SKSurface small = SKSurface.Create(new SKImageInfo((int)(area.Width * scale), (int)(area.Height * scale)));
        using (SKImageFilter grow = SKImageFilter.CreateDilate(growth, growth))
        using (var paint = new SKPaint { ImageFilter = grow })
        {
            small.Canvas.Scale(scale);
            small.Canvas.Translate(-area.Left, -area.Top);
            small.Canvas.SaveLayer(paint);
            subject(small.Canvas);
            small.Canvas.Restore();
        }
        using SKImage shape = small.Snapshot();
        // The soft edge of the enlarged picture becomes a hard one again.
        using SKColorFilter edge = SKColorFilter.CreateColorMatrix([0, 0, 0, 0, colour.Red / 255f, 0, 0, 0, 0, colour.Green / 255f, 0, 0, 0, 0, colour.Blue / 255f, 0, 0, 0, 5, -2]);
        using var fill = new SKPaint { ColorFilter = edge, Color = SKColors.White.WithAlpha(colour.Alpha) };
        canvas.DrawImage(shape, area, new SKSamplingOptions(SKCubicResampler.Mitchell), fill);
    }
}
