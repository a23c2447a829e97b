using SkiaSharp;

namespace Velkor.UI;

/// <summary>Ink that was stamped on by hand lacks a little here and there.</summary>
static class StampInk
{
    const int Side = 160;
    static readonly RunSlot<SKImage> worn = new();

    /// <summary>Takes out of what was drawn there whatever the rubber did not print.</summary>
    public static void Wear(SKCanvas canvas, SKRect area, float size = 1)
    {
        using var holes = worn.Get(Make).ToShader(SKShaderTileMode.Repeat, SKShaderTileMode.Repeat, new SKSamplingOptions(SKFilterMode.Linear), SKMatrix.CreateScale(size, size));
        using var paint = new SKPaint { Shader = holes, BlendMode = SKBlendMode.DstOut };
        canvas.DrawRect(area, paint);
    }

    static SKImage Make()
    {
        using var surface = SKSurface.Create(new SKImageInfo(Side, Side, SKColorType.Rgba8888, SKAlphaType.Premul));
        using var paint = new SKPaint { IsAntialias = true };
        var chance = new Chance(77);
        for (var i = 0; i < 340; i++)
        {
            paint.Color = SKColors.White.WithAlpha((byte)(60 + chance.Next() * 150));
            surface.Canvas.DrawCircle(chance.Next() * Side, chance.Next() * Side, 0.3f + chance.Next() * chance.Next() * 2.4f, paint);
        }
        return surface.Snapshot();
    }
}
