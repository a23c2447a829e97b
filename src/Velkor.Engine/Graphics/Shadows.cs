using SkiaSharp;

namespace Velkor.Engine;

/// <summary>
/// Soft shadows: a blurred square, made once for each roundness and softness, whose edges are drawn as they are and whose middle is stretched.
/// </summary>
sealed class Shadows
{
    static readonly RunSlot<Shadows> ofRun = new();
    const float Strength = 0.32f;

    readonly Dictionary<(int Corner, int Softness), SKImage> masks = [];

    public static void Draw(DrawPen pen, SKRect box, float corner, float softness)
    {
        var key = ((int)MathF.Round(corner / 4) * 4, Math.Max(1, (int)MathF.Round(softness)));
        var held = ofRun.Get(static () => new Shadows());
        SKImage? mask;
        lock (held.masks)
            if (!held.masks.TryGetValue(key, out mask)) held.masks[key] = mask = Make(key.Item1, key.Item2);
        var reach = 2 * key.Item2;
        var middle = mask.Width / 2;
        var target = SKRect.Inflate(box, reach, reach);
        target.Offset(0, softness * 0.5f);
        if (target.Width < mask.Width || target.Height < mask.Height) pen.Canvas.DrawImage(mask, target, new SKSamplingOptions(SKFilterMode.Linear), pen.Fill(Color.White));
        else pen.Canvas.DrawImageNinePatch(mask, new SKRectI(middle, middle, middle + 1, middle + 1), target, SKFilterMode.Linear, pen.Fill(Color.White));
    }

    static SKImage Make(int corner, int softness)
    {
        var reach = 2 * softness;
        var inner = 2 * (corner + reach) + 1;
        var size = inner + 2 * reach;
        using var surface = SKSurface.Create(new SKImageInfo(size, size, SKColorType.Rgba8888, SKAlphaType.Premul));
        using var blur = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, softness * 0.75f);
        using var paint = new SKPaint { IsAntialias = true, MaskFilter = blur, ColorF = new SKColorF(0, 0, 0, Strength) };
        surface.Canvas.DrawRoundRect(new SKRect(reach, reach, reach + inner, reach + inner), corner, corner, paint);
        return surface.Snapshot();
    }
}
