using SkiaSharp;

namespace Velkor.UI;

/// <summary>A field for each thing to do; what is done is stamped. They are as large as there is room for.</summary>
public sealed class Stamps : Graphic
{
    /// <summary>More than this are told better by a number.</summary>
    public const int Most = 12;

    internal const float FallsIn = 0.16f;
    const float Largest = 88, Gap = 8, FallsFrom = 1.8f;
    static readonly RunSlot<LookCache<Color>> looks = new();
    static readonly MotionProperty<Stamps, float> fall = new(static stamps => stamps.fallen, static (stamps, fallen) => stamps.Set(ref stamps.fallen, fallen));

    int count, done;
    float fallen = 1;

    public int Count => count;
    public int Done => done;

    public void Show(int stamped, int fields)
    {
        Set(ref count, fields);
        Set(ref done, Math.Min(stamped, fields));
        Set(ref fallen, 1);
    }

    /// <summary>One more field is stamped before one's eyes.</summary>
    public void Stamp()
    {
        if (done >= count) return;
        Set(ref done, done + 1);
        Sounds.Play(Sound.Stamp);
        if (Kit.WantsCalm) return;
        fallen = 0;
        Owner.GetOrAdd<Motions>().Start(this, fall, 1f, FallsIn, Easing.QuadraticIn);
    }

    // a stamp that falls is seen around its field
    protected override float Bleed => fallen < 1 ? Largest : 4;

    protected override void Draw(DrawPen pen)
    {
        if (count == 0) return;
        var (rows, side) = FindSize(pen.Box);
        var columns = (count + rows - 1) / rows;
        var top = (pen.Box.Height - rows * side - (rows - 1) * Gap) / 2;
        for (var i = 0; i < count; i++)
        {
            var middle = new SKPoint((i % columns + 0.5f) * side + i % columns * Gap, top + (i / columns + 0.5f) * side + i / columns * Gap);
            if (i >= done || i == done - 1 && fallen < 1) pen.Canvas.DrawCircle(middle, side / 2 - 2, pen.Stroke(Theme.Paper.Line.WithAlpha(0.45f), 3));
            if (i < done) DrawStamp(pen, i, middle, i == done - 1 ? side * (FallsFrom + (1 - FallsFrom) * fallen) : side);
        }
    }

    // in one row or in two, whatever lets them be larger
    (int Rows, float Side) FindSize(SKRect box)
    {
        float SideIn(int rows)
        {
            var columns = (count + rows - 1) / rows;
            return Math.Min(Largest, Math.Min((box.Width - (columns - 1) * Gap) / columns, (box.Height - (rows - 1) * Gap) / rows));
        }
        return SideIn(2) > SideIn(1) ? (2, SideIn(2)) : (1, SideIn(1));
    }

    static void DrawStamp(DrawPen pen, int index, SKPoint middle, float side)
    {
        var chance = new Chance((uint)index * 7919 + 3);
        // nobody hits the field exactly
        var save = pen.Canvas.Save();
        pen.Canvas.Translate(middle.X + (chance.Next() - 0.5f) * 5, middle.Y + (chance.Next() - 0.5f) * 5);
        pen.Canvas.RotateDegrees((chance.Next() - 0.5f) * 40);
        looks.Get(static () => new()).Draw(pen, SKRect.Create(-side / 2, -side / 2, side, side), Sticker.Red, DrawStar);
        pen.Canvas.RestoreToCount(save);
    }

    static void DrawStar(SKCanvas canvas, SKSize size)
    {
        var (side, middle) = (size.Width, size.Width / 2);
        using var builder = new SKPathBuilder();
        for (var i = 0; i < 10; i++)
        {
            var (sin, cos) = MathF.SinCos((i / 10f - 0.25f) * MathF.Tau);
            var reach = side * (i % 2 == 0 ? 0.345f : 0.148f);
            var point = new SKPoint(middle + cos * reach, middle + sin * reach);
            if (i == 0) builder.MoveTo(point);
            else builder.LineTo(point);
        }
        builder.Close();
        using var star = builder.Detach();
        using var paint = new SKPaint { IsAntialias = true, ColorF = Sticker.Red.ToSkia() };
        canvas.DrawPath(star, paint);
        (paint.Style, paint.StrokeWidth) = (SKPaintStyle.Stroke, side * 0.085f);
        canvas.DrawCircle(middle, middle, side * 0.435f, paint);
        StampInk.Wear(canvas, new SKRect(0, 0, side, side), side / 90);
    }
}
