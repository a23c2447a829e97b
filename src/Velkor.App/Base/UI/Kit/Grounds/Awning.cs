using SkiaSharp;

namespace Velkor.UI;

/// <summary>Striped cloth over a front, with its shadow on the wall below.</summary>
public sealed class Awning : Graphic
{
    /// <summary>How high it hangs.</summary>
    public const float Height = 86;
    const float Stripe = 75;

    /// <summary>How far it reaches over the edge from which it hangs.</summary>
    const float Over = 2;
    static readonly Color red = Color.Parse("#C93F2D"), shade = new(0.1f, 0, 0.05f);

    protected override float Bleed => 40;

    protected override void Draw(DrawPen pen)
    {
        var (canvas, box) = (pen.Canvas, pen.Box);
        // an odd number, so that both ends are alike
        var count = Math.Max(1, (int)(box.Width / Stripe / 2)) * 2 + 1;
        var width = box.Width / count;
        var edge = box.Height - width / 2;
        pen.CastShadow(new SKRect(0, 0, box.Width, edge + width / 4), 0, 18);
        // two edges that share a pixel would let through what scrolls behind them
        canvas.DrawRect(new SKRect(0, -Over, box.Width, edge), pen.Fill(red));
        for (var i = 0; i < count; i++)
        {
            using var builder = new SKPathBuilder();
            builder.MoveTo(i * width, -Over);
            builder.LineTo((i + 1) * width + 0.5f, -Over);
            builder.LineTo((i + 1) * width + 0.5f, edge);
            builder.ArcTo(SKRect.Create(i * width, edge - width / 2, width, width), 0, 180, false);
            builder.Close();
            using var strip = builder.Detach();
            canvas.DrawPath(strip, pen.Fill(i % 2 == 0 ? red : Theme.Paper.Background));
        }
        pen.Pour(new SKRect(0, -Over, box.Width, edge), SKShader.CreateLinearGradient(new(0, 0), new(0, edge), [shade.ToSkia(0.42f), shade.ToSkia(0.06f), shade.ToSkia(0)],
            SKColorSpace.CreateSrgb(), [0, 0.45f, 1], SKShaderTileMode.Clamp));
    }
}
