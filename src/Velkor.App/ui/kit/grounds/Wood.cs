using System.Numerics;
using SkiaSharp;

namespace Velkor.UI;

/// <summary>A table of dark boards under a lamp.</summary>
public sealed class Wood : Graphic
{
    const float Board = 166;
    static readonly Color upper = Color.Parse("#6C382C"), lower = Color.Parse("#25131F"), lamp = Color.Parse("#FFB25E"), night = new(0.05f, 0.02f, 0.08f);

    Vector2 lampAt = new(0.7f, 0.2f);

    /// <summary>Where the light falls, as fractions from the upper left.</summary>
    public Vector2 LampAt { get => lampAt; set => Set(ref lampAt, value); }

    protected override void Draw(DrawPen pen)
    {
        var box = pen.Box;
        pen.Pour(box, SKShader.CreateLinearGradient(new(0, 0), new(0, box.Height), [upper.ToSkia(), Color.Lerp(upper, lower, 0.72f).ToSkia(), lower.ToSkia()],
            SKColorSpace.CreateSrgb(), [0, 0.5f, 1], SKShaderTileMode.Clamp));
        var chance = new Chance(7);
        for (var y = 0f; y < box.Height; y += Board) DrawBoard(pen, y, ref chance);
        var at = new SKPoint(box.Width * lampAt.X, box.Height * lampAt.Y);
        Shine(pen, at, 0.5f, SKBlendMode.SoftLight, lamp, [0.36f, 0.1f, 0]);
        Shine(pen, at, 0.42f, SKBlendMode.Screen, lamp, [0.15f, 0.07f, 0]);
        Shine(pen, at, 0.95f, SKBlendMode.SrcOver, night, [0, 0.35f, 0.78f]);
    }

    // each board has a tone and a grain of its own
    static void DrawBoard(DrawPen pen, float y, ref Chance chance)
    {
        var (canvas, width) = (pen.Canvas, pen.Box.Width);
        canvas.DrawRect(new SKRect(0, y, width, y + Board), pen.Fill(new Color(0, 0, 0.02f, chance.Next() * 0.16f)));
        for (var line = 0; line < 13; line++)
        {
            var at = y + 8 + chance.Next() * (Board - 16);
            using var builder = new SKPathBuilder();
            builder.MoveTo(-10, at);
            for (var x = 0f; x < width; x += 190)
                builder.CubicTo(x + 60, at + (chance.Next() - 0.5f) * 15, x + 130, at + (chance.Next() - 0.5f) * 15, x + 190, at + (chance.Next() - 0.5f) * 7);
            using var grain = builder.Detach();
            canvas.DrawPath(grain, pen.Stroke(new Color(0.08f, 0, 0.02f, 0.1f + chance.Next() * 0.14f), 1 + chance.Next() * 2.5f));
        }
        canvas.DrawRect(new SKRect(0, y, width, y + 3), pen.Fill(new Color(0.05f, 0, 0.03f, 0.55f)));
        canvas.DrawRect(new SKRect(0, y + 3, width, y + 5), pen.Fill(new Color(1, 0.75f, 0.5f, 0.1f)));
    }

    static void Shine(DrawPen pen, SKPoint at, float reach, SKBlendMode blend, Color color, float[] strengths) =>
        pen.Pour(pen.Box, SKShader.CreateRadialGradient(at, pen.Box.Height * reach, [.. strengths.Select(strength => color.ToSkia(strength))],
            SKColorSpace.CreateSrgb(), [0, 0.5f, 1], SKShaderTileMode.Clamp), blend);
}
