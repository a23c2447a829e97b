using System.Numerics;
using SkiaSharp;

namespace Velkor.UI;

/// <summary>A table of dark boards under a lamp.</summary>
public sealed class Wood : Graphic
{
    const float Board = 166, Step = 190;
    const int Boards = 5, Steps = 5;

    [SharedByAllRuns("the same picture for everybody, safe on any thread")]
    static readonly Lazy<SKImage> grain = new(DrawGrain);

    static readonly Color upper = Color.Parse("#5E3228"), lower = Color.Parse("#361B24"), night = new(0.05f, 0.02f, 0.08f);

    Vector2 lampAt = new(0.7f, 0.2f);

    /// <summary>Where the light falls, as fractions from the upper left.</summary>
    public Vector2 LampAt { get => lampAt; set => Set(ref lampAt, value); }

    /// <summary>Draws the grain beside other work, since the first picture would wait for it.</summary>
    public static void Preload() => _ = grain.Value;

    protected override void Draw(DrawPen pen)
    {
        var box = pen.Box;
        pen.Pour(box, SKShader.CreateLinearGradient(new(0, 0), new(0, box.Height), [upper.ToSkia(), Color.Lerp(upper, lower, 0.72f).ToSkia(), lower.ToSkia()],
            SKColorSpace.CreateSrgb(), [0, 0.5f, 1], SKShaderTileMode.Clamp));
        var chance = new Chance(7);
        // each board has a tone of its own, and an edge that catches the light
        for (var y = 0f; y < box.Height; y += Board)
        {
            pen.Canvas.DrawRect(new SKRect(0, y, box.Width, y + Board), pen.Fill(new Color(0, 0, 0.02f, chance.Next() * 0.16f)));
            pen.Canvas.DrawRect(new SKRect(0, y, box.Width, y + 3), pen.Fill(new Color(0.05f, 0, 0.03f, 0.55f)));
            pen.Canvas.DrawRect(new SKRect(0, y + 3, box.Width, y + 5), pen.Fill(new Color(1, 0.75f, 0.5f, 0.1f)));
        }
        var lines = grain.Value;
        for (var y = 0; y < box.Height; y += lines.Height)
            for (var x = 0; x < box.Width; x += lines.Width)
                pen.Canvas.DrawImage(lines, x, y, new SKSamplingOptions(SKFilterMode.Linear), pen.Fill(Color.White));
        var at = new SKPoint(box.Width * lampAt.X, box.Height * lampAt.Y);
        Shine(pen, at, 0.46f, Kit.LampLight, [0.13f, 0.07f, 0]);
        Shine(pen, at, 0.95f, night, [0, 0.35f, 0.5f]);
    }

    // a picture of some boards, which is repeated: hundreds of fine lines would take the graphics card long
    static SKImage DrawGrain()
    {
        using var surface = SKSurface.Create(new SKImageInfo((int)(Steps * Step), (int)(Boards * Board), SKColorType.Rgba8888, SKAlphaType.Premul));
        using var paint = new SKPaint { Style = SKPaintStyle.Stroke, IsAntialias = true };
        var chance = new Chance(7);
        for (var line = 0; line < Boards * 13; line++)
        {
            var at = line / 13 * Board + 8 + chance.Next() * (Board - 16);
            using var builder = new SKPathBuilder();
            builder.MoveTo(0, at);
            for (var step = 1; step <= Steps; step++)
            {
                // it ends where it begins
                var end = step == Steps ? at : at + (chance.Next() - 0.5f) * 7;
                builder.CubicTo((step - 0.7f) * Step, at + (chance.Next() - 0.5f) * 15, (step - 0.3f) * Step, at + (chance.Next() - 0.5f) * 15, step * Step, end);
            }
            using var way = builder.Detach();
            (paint.ColorF, paint.StrokeWidth) = (new SKColorF(0.08f, 0, 0.02f, 0.1f + chance.Next() * 0.14f), 1 + chance.Next() * 2.5f);
            surface.Canvas.DrawPath(way, paint);
        }
        return surface.Snapshot();
    }

    static void Shine(DrawPen pen, SKPoint at, float reach, Color color, float[] strengths) =>
        pen.Pour(pen.Box, SKShader.CreateRadialGradient(at, pen.Box.Height * reach, [.. strengths.Select(strength => color.ToSkia(strength))],
            SKColorSpace.CreateSrgb(), [0, 0.5f, 1], SKShaderTileMode.Clamp));
}
