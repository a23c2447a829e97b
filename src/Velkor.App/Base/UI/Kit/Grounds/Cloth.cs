using SkiaSharp;

namespace Velkor.UI;

/// <summary>A woven cloth with a stitched seam. Lists show many of one size, so each look is drawn once for all of them.</summary>
sealed class Cloth : Graphic
{
    public const float Corner = 28;
    const float Seam = 14;
    const int Thread = 4;
    static readonly RunSlot<SKImage> weave = new();
    static readonly RunSlot<LookCache<Color>> looks = new();

    /// <summary>How far it is above what it lies on.</summary>
    public required float Shadow { get; init; }

    protected override float Bleed => Shadow * 2;

    protected override void Draw(DrawPen pen)
    {
        if (Shadow > 0) pen.CastShadow(pen.Box, Corner, Shadow);
        looks.Get(static () => new()).Draw(pen, pen.Box, Color, Draw);
    }

    void Draw(SKCanvas canvas, SKSize size)
    {
        var box = SKRect.Create(size);
        using var paint = new SKPaint { IsAntialias = true, IsDither = true };
        using (var light = SKShader.CreateRadialGradient(new(size.Width * 0.6f, size.Height * 0.2f), Math.Max(size.Width, size.Height),
            [Color.Lerp(Color, Color.White, 0.07f).ToSkia(), Color.ToSkia(), Color.Lerp(Color, Color.Black, 0.5f).ToSkia()], SKColorSpace.CreateSrgb(), [0, 0.4f, 1], SKShaderTileMode.Clamp))
        using (var threads = weave.Get(Weave).ToShader(SKShaderTileMode.Repeat, SKShaderTileMode.Repeat))
        {
            foreach (var shader in new[] { light, threads })
            {
                paint.Shader = shader;
                canvas.DrawRoundRect(box, Corner, Corner, paint);
            }
            paint.Shader = null;
        }
        using var stitches = SKPathEffect.CreateDash([13, 9], 0);
        (paint.Style, paint.StrokeWidth, paint.StrokeCap, paint.PathEffect, paint.ColorF) = (SKPaintStyle.Stroke, 3, SKStrokeCap.Round, stitches, Color.White.ToSkia(0.34f));
        canvas.DrawRoundRect(SKRect.Inflate(box, -Seam, -Seam), Corner - Seam / 2, Corner - Seam / 2, paint);
    }

    // threads that go over and under each other
    static SKImage Weave()
    {
        using var surface = SKSurface.Create(new SKImageInfo(2 * Thread, 2 * Thread, SKColorType.Rgba8888, SKAlphaType.Premul));
        using var paint = new SKPaint { Color = new SKColor(0, 0, 0, 26) };
        surface.Canvas.DrawRect(0, 0, Thread, Thread, paint);
        surface.Canvas.DrawRect(Thread, Thread, Thread, Thread, paint);
        paint.Color = new SKColor(255, 255, 255, 12);
        surface.Canvas.DrawRect(Thread, 0, Thread, 1, paint);
        surface.Canvas.DrawRect(0, Thread, Thread, 1, paint);
        return surface.Snapshot();
    }
}

public static partial class Kit
{
    /// <summary>A cloth in the colour of its place, on which things are laid out for others to see.</summary>
    public static SceneObject AddCloth(this SceneObject parent, Color color, float above = 10)
    {
        var item = parent.New("Cloth").Themed(Theme.Painted);
        item.Add(new Cloth { Color = color, Shadow = above });
        return item;
    }
}
