using SkiaSharp;

namespace Velkor.Backend.Pictures.Drawing;

/// <summary>The outline of anything drawn, made wider: the white border of stickers, and the light around a figure.</summary>
internal static class Cutout
{
    // Worked out on a small picture, since the subject is stamped many times.
    const float scale = 0.25f;
    const int stamps = 20;

    public static void Draw(SKCanvas canvas, SKRect area, float growth, SKColor colour, Action<SKCanvas> subject)
    {
        var size = new SKImageInfo((int)(area.Width * scale), (int)(area.Height * scale));
        using SKSurface surface = SKSurface.Create(size);
        surface.Canvas.Scale(scale);
        surface.Canvas.Translate(-area.Left, -area.Top);
        subject(surface.Canvas);
        using SKImage plain = surface.Snapshot();

        surface.Canvas.ResetMatrix();
        var smooth = new SKSamplingOptions(SKFilterMode.Linear);
        for (int stamp = 0; stamp < stamps; stamp++)
        {
            float angle = stamp * MathF.Tau / stamps;
            surface.Canvas.DrawImage(plain, growth * scale * MathF.Cos(angle), growth * scale * MathF.Sin(angle), smooth);
        }
        using SKImage grown = surface.Snapshot();
        // The soft edge of the enlarged picture becomes a hard one again.
        using SKColorFilter edge = SKColorFilter.CreateColorMatrix([0, 0, 0, 0, colour.Red / 255f, 0, 0, 0, 0, colour.Green / 255f, 0, 0, 0, 0, colour.Blue / 255f, 0, 0, 0, 5, -2]);
        using var fill = new SKPaint { ColorFilter = edge, Color = SKColors.White.WithAlpha(colour.Alpha) };
        canvas.DrawImage(grown, area, smooth, fill);
    }
}
