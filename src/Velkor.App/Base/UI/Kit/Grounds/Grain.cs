using SkiaSharp;

namespace Velkor.UI;

/// <summary>The grain of printed paper, which keeps large areas from looking like a screen.</summary>
static class Grain
{
    const int Side = 256;
    static readonly RunSlot<SKImage> tile = new();

    public static void Draw(DrawPen pen, float strength)
    {
        var paint = pen.Fill(Color.White.WithAlpha(strength));
        using var tiles = tile.Get(Make).ToShader(SKShaderTileMode.Repeat, SKShaderTileMode.Repeat);
        (paint.Shader, paint.BlendMode) = (tiles, SKBlendMode.Overlay);
        pen.Canvas.DrawRect(pen.Box, paint);
        paint.Shader = null;
    }

    static SKImage Make()
    {
        using var bitmap = new SKBitmap(Side, Side, SKColorType.Gray8, SKAlphaType.Opaque);
        var chance = new Chance(12345);
        foreach (ref var pixel in bitmap.GetPixelSpan()) pixel = (byte)(255 * (chance.Next() + chance.Next()) / 2);
        return SKImage.FromBitmap(bitmap);
    }
}

/// <summary>Numbers from 0 to 1 that look random and are the same each time, so that a ground drawn anew does not change.</summary>
struct Chance(uint seed)
{
    uint state = seed;

    public float Next()
    {
        state = state * 1664525 + 1013904223;
        return (state >> 8) / (float)(1 << 24);
    }
}
