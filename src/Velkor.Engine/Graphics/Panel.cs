using SkiaSharp;

namespace Velkor.Engine;

/// <summary>A rounded rectangle: plain or fading to a second colour downwards, with a line around it and a soft shadow below if asked for.</summary>
public sealed class Panel : Graphic
{
    float radius, lineWidth, shadow;
    Color? lowerColor;
    Color lineColor = Color.Clear;

    public float Radius { get => radius; set => Set(ref radius, value); }

    /// <summary>The colour at the lower edge, when it is another.</summary>
    public Color? LowerColor { get => lowerColor; set => Set(ref lowerColor, value); }
    public Color LineColor { get => lineColor; set => Set(ref lineColor, value); }
    public float LineWidth { get => lineWidth; set => Set(ref lineWidth, value); }

    /// <summary>How far the panel seems to float above what lies below; zero casts no shadow.</summary>
    public float Shadow { get => shadow; set => Set(ref shadow, value); }

    protected internal override float Bleed => shadow * 2;
    protected internal override bool IsVisible => Color.A > 0 || lineWidth > 0 || shadow > 0;

    protected internal override bool IsOneStroke => lineWidth <= 0 && shadow <= 0;

    protected internal override void Draw(DrawPen pen)
    {
        var box = pen.Box;
        // while a page is unfolding there may be less room than its margins take
        if (box.Width < 0 || box.Height < 0) return;
        var corner = Math.Min(radius, Math.Min(box.Width, box.Height) / 2);
        if (shadow > 0) pen.CastShadow(box, corner, shadow);
        if (Color.A > 0 || lowerColor is not null)
        {
            var fill = pen.Fill(Color);
            using var fade = lowerColor is { } lower ? Fade(pen, lower) : null;
            if (fade is not null)
            {
                pen.Fill(Color.White);
                (fill.Shader, fill.IsDither) = (fade, true);
            }
            pen.Canvas.DrawRoundRect(box, corner, corner, fill);
            fill.Shader = null;
        }
        if (lineWidth <= 0 || lineColor.A <= 0) return;
        var inner = SKRect.Inflate(box, -lineWidth / 2, -lineWidth / 2);
        var innerCorner = Math.Max(0, corner - lineWidth / 2);
        pen.Canvas.DrawRoundRect(inner, innerCorner, innerCorner, pen.Stroke(lineColor, lineWidth));
    }

    SKShader Fade(DrawPen pen, Color lower) => SKShader.CreateLinearGradient(new SKPoint(0, 0), new SKPoint(0, pen.Box.Height),
        [(Color * pen.Tint.WithAlpha(1)).ToSkia(), (lower * pen.Tint.WithAlpha(1)).ToSkia()], SKColorSpace.CreateSrgb(), null, SKShaderTileMode.Clamp);

    protected internal override bool Holds(SKPoint point)
    {
        var size = Transform.Size;
        var corner = Math.Min(radius, Math.Min(size.X, size.Y) / 2);
        var x = Math.Max(0, Math.Max(corner - point.X, point.X - size.X + corner));
        var y = Math.Max(0, Math.Max(corner - point.Y, point.Y - size.Y + corner));
        return x * x + y * y <= corner * corner || corner <= 0;
    }
}
