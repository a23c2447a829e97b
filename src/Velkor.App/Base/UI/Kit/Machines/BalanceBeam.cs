using SkiaSharp;

namespace Velkor.UI;

/// <summary>The post and the beam of a <see cref="Balance"/>.</summary>
sealed class BalanceBeam : Graphic
{
    /// <summary>How far the beam's axle is below the upper edge.</summary>
    public const float Axle = 26;

    float lean;

    public float Lean { get => lean; set => Set(ref lean, value); }
    public required float Reach { get; init; }

    protected override float Bleed => 40;

    protected override void Draw(DrawPen pen)
    {
        var (x, foot) = (pen.Box.MidX, pen.Box.Height - 8);
        pen.CastShadow(SKRect.Create(x - 62, foot - 10, 124, 16), 8, 6);
        DrawRod(pen, new SKRect(x - 60, foot - 12, x + 60, foot + 4), 8);
        DrawRod(pen, new SKRect(x - 7, Axle, x + 7, foot - 8), 5);
        DrawBeam(pen, x);
        Brass.DrawKnob(pen, x, Axle, 17);
        var (sin, cos) = MathF.SinCos(lean * MathF.PI / 180);
        for (var side = -1; side <= 1; side += 2)
        {
            var end = new SKPoint(x + side * Reach * cos, Axle - side * Reach * sin);
            pen.Canvas.DrawLine(end, new(end.X, end.Y + 32), pen.Stroke(Brass.Dark, 3));
            Brass.DrawKnob(pen, end.X, end.Y, 9);
        }
    }

    void DrawBeam(DrawPen pen, float x)
    {
        using var builder = new SKPathBuilder();
        builder.MoveTo(x - Reach - 6, Axle - 4);
        builder.QuadTo(x, Axle - 18, x + Reach + 6, Axle - 4);
        builder.LineTo(x + Reach + 6, Axle + 4);
        builder.QuadTo(x, Axle + 12, x - Reach - 6, Axle + 4);
        builder.Close();
        using var beam = builder.Detach();
        var save = pen.Canvas.Save();
        pen.Canvas.RotateDegrees(-lean, x, Axle);
        pen.Canvas.Translate(0, 9);
        pen.Canvas.DrawPath(beam, pen.Fill(Color.Black.WithAlpha(0.28f)));
        pen.Canvas.Translate(0, -9);
        using var metal = Brass.Rod(new(0, Axle - 16), new(0, Axle + 10));
        var paint = pen.Fill(Color.White);
        paint.Shader = metal;
        pen.Canvas.DrawPath(beam, paint);
        paint.Shader = null;
        pen.Canvas.RestoreToCount(save);
    }

    static void DrawRod(DrawPen pen, SKRect box, float corner)
    {
        using var metal = Brass.Rod(new(box.Left, 0), new(box.Right, 0));
        var paint = pen.Fill(Color.White);
        paint.Shader = metal;
        pen.Canvas.DrawRoundRect(box, corner, corner, paint);
        paint.Shader = null;
    }
}
