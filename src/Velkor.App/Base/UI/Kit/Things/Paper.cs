using SkiaSharp;

namespace Velkor.UI;

public enum PaperCut
{
    /// <summary>A label: names, prices, notes.</summary>
    Plain,
    /// <summary>Bitten at both ends: times and what is left. It may have a <see cref="Kit.AddFold"/>.</summary>
    Ticket,
    /// <summary>With a hole, as it hangs on a thing.</summary>
    Tag,
    /// <summary>Torn off above and below.</summary>
    Receipt,
    /// <summary>A large leaf under the lamp, on which cards lie. It is drawn once.</summary>
    Sheet,
}

/// <summary>A piece of cream paper with the shape of its use.</summary>
public sealed class Paper : Graphic
{
    const float Tooth = 16, ToothHeight = 7;

    PaperCut cut;
    float shadow;
    (float From, float Width, float Height)? divider;

    public PaperCut Cut { get => cut; set => Set(ref cut, value); }

    /// <summary>How far it is above what it lies on; zero casts no shadow.</summary>
    public float Shadow { get => shadow; set => Set(ref shadow, value); }

    float Corner => cut switch
    {
        PaperCut.Sheet => Space.Corner,
        PaperCut.Receipt => 0,
        PaperCut.Plain => 10,
        _ => 8,
    };

    /// <summary>The tab that stands out above a sheet, by which it is found in a binder. Without a width only its room is left free.</summary>
    public (float From, float Width, float Height)? Divider { get => divider; set => Set(ref divider, value); }

    protected override float Bleed => shadow * 2;
    protected override bool IsOneStroke => shadow <= 0 && cut != PaperCut.Sheet;

    protected override void Draw(DrawPen pen)
    {
        var box = pen.Box;
        if (shadow > 0) pen.CastShadow(box, Corner, shadow);
        if (cut == PaperCut.Plain)
        {
            pen.Canvas.DrawRoundRect(box, Corner, Corner, pen.Fill(Color));
            return;
        }
        using var shape = Shape(box);
        if (cut != PaperCut.Sheet)
        {
            pen.Canvas.DrawPath(shape, pen.Fill(Color));
            return;
        }
        pen.Canvas.ClipPath(shape, antialias: true);
        var lamp = new SKPoint(box.MidX, box.Height * 0.28f);
        pen.Pour(box, SKShader.CreateRadialGradient(lamp, SKPoint.Distance(lamp, new(box.Right, box.Bottom)), [Color.ToSkia(), Color.ToSkia(), PaperTone.Dark.ToSkia()],
            SKColorSpace.CreateSrgb(), [0, 0.3f, 1], SKShaderTileMode.Clamp));
        Grain.Draw(pen, 0.05f);
    }

    SKPath Shape(SKRect box)
    {
        using var builder = new SKPathBuilder();
        if (cut == PaperCut.Receipt) AddTeeth(builder, box);
        else if (divider is not var (from, width, height)) builder.AddRoundRect(box, Corner, Corner, SKPathDirection.Clockwise);
        else
        {
            builder.AddRoundRect(new SKRect(0, height, box.Right, box.Bottom), Corner, Corner, SKPathDirection.Clockwise);
            if (width > 0) builder.AddRoundRect(SKRect.Create(from, 0, width, height + 2 * Corner), Corner, Corner, SKPathDirection.Clockwise);
        }
        var whole = builder.Detach();
        if (cut is not (PaperCut.Ticket or PaperCut.Tag)) return whole;
        using (whole)
        using (var holes = new SKPathBuilder())
        {
            if (cut == PaperCut.Tag) holes.AddCircle(box.MidX, 13, 5.5f, SKPathDirection.Clockwise);
            else
            {
                var bite = Math.Min(11, box.Height * 0.16f);
                holes.AddCircle(0, box.MidY, bite, SKPathDirection.Clockwise);
                holes.AddCircle(box.Width, box.MidY, bite, SKPathDirection.Clockwise);
            }
            using var cutOut = holes.Detach();
            return whole.Op(cutOut, SKPathOp.Difference);
        }
    }

    static void AddTeeth(SKPathBuilder builder, SKRect box)
    {
        var count = Math.Max(1, (int)(box.Width / Tooth));
        var step = box.Width / count;
        builder.MoveTo(0, ToothHeight);
        for (var i = 0; i < count; i++)
        {
            builder.LineTo((i + 0.5f) * step, 0);
            builder.LineTo((i + 1) * step, ToothHeight);
        }
        for (var i = count; i > 0; i--)
        {
            builder.LineTo(i * step, box.Height - ToothHeight);
            builder.LineTo((i - 0.5f) * step, box.Height);
        }
        builder.LineTo(0, box.Height - ToothHeight);
        builder.Close();
    }
}

/// <summary>The dots along which a ticket can be torn.</summary>
sealed class Fold : Graphic
{
    protected override void Draw(DrawPen pen)
    {
        var line = pen.Stroke(Color, 2.5f);
        using var dots = SKPathEffect.CreateDash([3, 8], 0);
        (line.PathEffect, line.StrokeCap) = (dots, SKStrokeCap.Round);
        pen.Canvas.DrawLine(pen.Box.MidX, 12, pen.Box.MidX, pen.Box.Height - 10, line);
        line.PathEffect = null;
    }
}
