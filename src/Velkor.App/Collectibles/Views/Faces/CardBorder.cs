using System.Numerics;
using SkiaSharp;

namespace Velkor.Collectibles;

/// <summary>A band of metal or enamel along the edge of a card, with lights that run along it as the card leans.</summary>
sealed class CardBorder : Graphic
{
    const float Width = 26;

    readonly SKColor[] colors;
    Vector2 lean;

    /// <param name="lights">How many lights there are: few on smooth metal, many on cut one.</param>
    public CardBorder(Color light, Color deep, int lights)
    {
        var (bright, dark) = (Byte(Color.Lerp(light, Color.White, 0.6f)), Byte(deep));
        colors = [.. Enumerable.Repeat(new[] { dark, Byte(Color.Lerp(deep, light, 0.7f)), bright, Byte(light) }, lights).SelectMany(static one => one), dark];

        static SKColor Byte(Color color) => new((byte)(color.R * 255), (byte)(color.G * 255), (byte)(color.B * 255));
    }

    public Vector2 Lean { get => lean; set => Set(ref lean, value); }

    protected override void Draw(DrawPen pen)
    {
        var box = SKRect.Inflate(pen.Box, -Width / 2, -Width / 2);
        var middle = new SKPoint(box.MidX, box.MidY);
        using var metal = SKShader.CreateSweepGradient(middle, colors, null, SKMatrix.CreateRotationDegrees(lean.X * 70 - lean.Y * 55, middle.X, middle.Y));
        var corner = CollectibleFactory.FaceCorner - Width / 2;
        var stroke = pen.Stroke(Color, Width);
        (stroke.Shader, stroke.IsDither) = (metal, true);
        pen.Canvas.DrawRoundRect(box, corner, corner, stroke);
        stroke.Shader = null;
        // the band is raised: its outer edge catches light, its inner one casts a shadow
        pen.Canvas.DrawRoundRect(SKRect.Inflate(pen.Box, -2, -2), CollectibleFactory.FaceCorner - 2, CollectibleFactory.FaceCorner - 2, pen.Stroke(Color.White.WithAlpha(0.45f), 2));
        pen.Canvas.DrawRoundRect(SKRect.Inflate(pen.Box, -Width - 1, -Width - 1), corner, corner, pen.Stroke(Color.Black.WithAlpha(0.4f), 3));
    }
}
