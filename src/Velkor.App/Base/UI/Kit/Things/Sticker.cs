using SkiaSharp;

namespace Velkor.UI;

/// <summary>A jagged disc with a white border, as it is stuck onto packs.</summary>
public sealed class Sticker : Graphic
{
    public static readonly Color Red = Color.Parse("#C9301E");
    const int Points = 18;
    const float Depth = 0.1f, Height = 8;

    public Sticker() => Color = Red;

    protected override float Bleed => Height * 2;

    protected override void Draw(DrawPen pen)
    {
        using var outer = Star(pen.Box, 1);
        using var inner = Star(pen.Box, 0.9f);
        var round = SKRect.Inflate(pen.Box, pen.Box.Width * -0.05f, pen.Box.Height * -0.05f);
        pen.CastShadow(round, round.Width / 2, Height);
        pen.Canvas.DrawPath(outer, pen.Fill(Color.White));
        pen.Canvas.DrawPath(inner, pen.Fill(Color));
    }

    static SKPath Star(SKRect box, float share)
    {
        using var builder = new SKPathBuilder();
        for (var i = 0; i < Points * 2; i++)
        {
            var reach = share * (i % 2 == 0 ? 1 : 1 - Depth) / 2;
            var (sin, cos) = MathF.SinCos(i * MathF.PI / Points);
            var at = new SKPoint(box.MidX + box.Width * reach * cos, box.MidY + box.Height * reach * sin);
            if (i == 0) builder.MoveTo(at);
            else builder.LineTo(at);
        }
        builder.Close();
        return builder.Detach();
    }
}
