using SkiaSharp;

namespace Velkor.UI;

/// <summary>The paper of a <see cref="Map"/>: a coast, its folds, and the way as far as somebody has come.</summary>
sealed class MapLook : Graphic
{
    public const float Corner = 8;
    const int Folds = 4;
    static readonly Color land = Color.Parse("#E9DDC2"), water = Color.Parse("#BFDCD6"), deep = Color.Parse("#9CC7C2");

    float reached;

    public required int Stations { get; init; }

    /// <summary>How far along the way somebody is, counted in stations.</summary>
    public float Reached { get => reached; set => Set(ref reached, value); }

    /// <summary>Where a station stands, as a fraction from the upper left.</summary>
    public (float X, float Y) At(int station) => (Stations < 2 ? 0.5f : 0.13f + 0.74f * station / (Stations - 1), 0.72f + 0.06f * (station % 2 == 0 ? 1 : -1));

    protected override void Draw(DrawPen pen)
    {
        var box = pen.Box;
        using var sheet = new SKRoundRect(box, Corner);
        pen.Canvas.ClipRoundRect(sheet, antialias: true);
        pen.Canvas.DrawRect(box, pen.Fill(Theme.Paper.Background * Color));
        DrawCoast(pen, 0.62f, land, 0);
        DrawCoast(pen, 0.78f, water, 2);
        DrawCoast(pen, 0.9f, deep, 4);
        for (var i = 0; i < Folds; i++)
        {
            var fold = SKRect.Create(i * box.Width / Folds, 0, box.Width / Folds, box.Height);
            pen.Pour(fold, SKShader.CreateLinearGradient(new(fold.Left, 0), new(fold.Right, 0),
                i % 2 == 0 ? [Color.White.ToSkia(0.3f), Color.Black.ToSkia(0.1f)] : [Color.Black.ToSkia(0.14f), Color.White.ToSkia(0.12f)], SKColorSpace.CreateSrgb(), null, SKShaderTileMode.Clamp));
        }
        Grain.Draw(pen, 0.08f);
        DrawWay(pen);
    }

    void DrawCoast(DrawPen pen, float height, Color color, float phase)
    {
        const int steps = 40;
        using var builder = new SKPathBuilder();
        builder.MoveTo(0, pen.Box.Height);
        for (var i = 0; i <= steps; i++)
            builder.LineTo(pen.Box.Width * i / steps, pen.Box.Height * (height + 0.06f * MathF.Sin(i * 0.42f + phase) + 0.025f * MathF.Sin(i * 1.3f + phase * 2)));
        builder.LineTo(pen.Box.Width, pen.Box.Height);
        builder.Close();
        using var coast = builder.Detach();
        pen.Canvas.DrawPath(coast, pen.Fill(color * Color));
    }

    void DrawWay(DrawPen pen)
    {
        using var builder = new SKPathBuilder();
        builder.MoveTo(Spot(0));
        for (var i = 1; i < Stations; i++)
        {
            var (from, to) = (Spot(i - 1), Spot(i));
            var middle = (from.X + to.X) / 2;
            builder.CubicTo(new(middle, from.Y + 26), new(middle, to.Y - 26), to);
        }
        using var way = builder.Detach();
        Dash(pen, way, Theme.Paper.Line.WithAlpha(0.5f));
        var end = Spot(0).X + (Spot(Stations - 1).X - Spot(0).X) * Math.Clamp(reached / Math.Max(1, Stations - 1), 0, 1);
        pen.Canvas.ClipRect(SKRect.Create(0, 0, end, pen.Box.Height));
        Dash(pen, way, Sticker.Red);

        SKPoint Spot(int station) => new(pen.Box.Width * At(station).X, pen.Box.Height * At(station).Y);
    }

    static void Dash(DrawPen pen, SKPath way, Color color)
    {
        using var dashes = SKPathEffect.CreateDash([14, 15], 0);
        var line = pen.Stroke(color, 8);
        (line.PathEffect, line.StrokeCap) = (dashes, SKStrokeCap.Round);
        pen.Canvas.DrawPath(way, line);
        line.PathEffect = null;
    }
}
