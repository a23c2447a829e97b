using SkiaSharp;

namespace Velkor.Redemption;

/// <summary>A band of polished metal with pointed ends, for what is rare. Ink can be read on all of it.</summary>
sealed class FoilBand : Graphic
{
    protected override float Bleed => 2;

    protected override void Draw(DrawPen pen)
    {
        var box = pen.Box;
        var notch = box.Height * 0.34f;
        using var builder = new SKPathBuilder();
        builder.MoveTo(0, 0);
        builder.LineTo(box.Width, 0);
        builder.LineTo(box.Width - notch, box.MidY);
        builder.LineTo(box.Width, box.Height);
        builder.LineTo(0, box.Height);
        builder.LineTo(notch, box.MidY);
        builder.Close();
        using var shape = builder.Detach();
        var paint = pen.Fill(Color.White);
        using var metal = SKShader.CreateLinearGradient(new(0, 0), new(box.Width, box.Height * 1.4f),
            [Lit(0.2f), Lit(0.72f), Lit(0.25f), Lit(0.05f), Lit(0.62f), Lit(0.3f), Lit(0.1f), Lit(0.5f)],
            SKColorSpace.CreateSrgb(), [0, 0.16f, 0.3f, 0.44f, 0.6f, 0.74f, 0.86f, 1], SKShaderTileMode.Clamp);
        paint.Shader = metal;
        pen.Canvas.DrawPath(shape, paint);
        paint.Shader = null;
        pen.Canvas.DrawPath(shape, pen.Stroke(Color.White.WithAlpha(0.7f), 2));
    }

    SKColorF Lit(float share) => Color.Lerp(Color, Color.White, share).ToSkia();
}
