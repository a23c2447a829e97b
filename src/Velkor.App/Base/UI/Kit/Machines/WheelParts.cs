using SkiaSharp;

namespace Velkor.UI;

static class WheelWood
{
    public static readonly Color Dark = Color.Parse("#3A1030");
}

/// <summary>The rim with its lamps, which are lit up from both sides.</summary>
sealed class WheelRing : Graphic
{
    const int Lamps = 24;
    static readonly Color burning = Color.Parse("#FFF3C4"), dead = Color.Parse("#7A5A35");

    int lit = Lamps;

    /// <summary>How much of the lamps is lit. They go on in pairs, so that few frames draw the rim anew.</summary>
    public float Lit { get => lit / (float)Lamps; set => Set(ref lit, (int)(Math.Clamp(value, 0, 1) * Lamps / 2) * 2); }

    protected override float Bleed => 60;

    protected override void Draw(DrawPen pen)
    {
        var reach = pen.Box.Width / 2;
        pen.CastShadow(pen.Box, reach, 26);
        pen.Canvas.DrawCircle(pen.Box.MidX, pen.Box.MidY, reach - 2, pen.Fill(WheelWood.Dark));
        Brass.DrawRing(pen, reach, reach * 0.035f);
        Brass.DrawRing(pen, reach * 0.9f, reach * 0.03f);
        for (var i = 0; i < Lamps; i++) DrawLamp(pen, reach, i, Math.Abs(2 * i + 1 - Lamps) < lit);
    }

    static void DrawLamp(DrawPen pen, float reach, int index, bool isLit)
    {
        // the first and the last one are beside the tongue
        var (sin, cos) = MathF.SinCos(((index + 0.5f) / Lamps - 0.25f) * MathF.Tau);
        var at = new SKPoint(pen.Box.MidX + cos * reach * 0.932f, pen.Box.MidY + sin * reach * 0.932f);
        if (isLit)
        {
            using var glow = SKShader.CreateRadialGradient(at, reach * 0.075f, [Kit.LampLight.ToSkia(0.85f), Kit.LampLight.ToSkia(0)], SKColorSpace.CreateSrgb(), null, SKShaderTileMode.Clamp);
            var paint = pen.Fill(Color.White);
            paint.Shader = glow;
            pen.Canvas.DrawCircle(at, reach * 0.075f, paint);
            paint.Shader = null;
        }
        pen.Canvas.DrawCircle(at, reach * 0.022f, pen.Fill(isLit ? burning : dead));
    }
}

/// <summary>The painted fields with their pegs.</summary>
sealed class WheelFace : Graphic
{
    static readonly Color cream = Color.Parse("#F6EFE0"), hole = Color.Parse("#1C0A1A");
    static readonly Color[] bright = [Color.Parse("#E5533D"), Color.Parse("#1E8F82"), Color.Parse("#6C45E6"), Color.Parse("#2F6FC4")];

    int taken;

    public required int Count { get; init; }

    /// <summary>One bit for each field whose prize is gone.</summary>
    public int Taken { get => taken; set => Set(ref taken, value); }

    protected override void Draw(DrawPen pen)
    {
        var (reach, width) = (pen.Box.Width / 2, 360f / Count);
        for (var i = 0; i < Count; i++) DrawField(pen, reach, (i - 0.5f) * width - 90, width, (taken >> i & 1) == 1 ? hole : i % 2 == 1 ? cream : bright[i / 2 % bright.Length]);
        for (var i = 0; i < Count; i++)
        {
            var (sin, cos) = MathF.SinCos(((i + 0.5f) / Count - 0.25f) * MathF.Tau);
            Brass.DrawKnob(pen, pen.Box.MidX + cos * reach * 0.945f, pen.Box.MidY + sin * reach * 0.945f, reach * 0.034f);
        }
    }

    static void DrawField(DrawPen pen, float reach, float from, float width, Color color)
    {
        var middle = new SKPoint(pen.Box.MidX, pen.Box.MidY);
        using var builder = new SKPathBuilder();
        builder.MoveTo(middle);
        builder.ArcTo(SKRect.Inflate(pen.Box, -3, -3), from, width, false);
        builder.Close();
        using var wedge = builder.Detach();
        using var light = SKShader.CreateRadialGradient(middle, reach, [Color.Lerp(color, Color.Black, 0.38f).ToSkia(), color.ToSkia(), Color.Lerp(color, color == hole ? Color.Black : Color.White, 0.16f).ToSkia()],
            SKColorSpace.CreateSrgb(), [0.1f, 0.55f, 1], SKShaderTileMode.Clamp);
        var paint = pen.Fill(Color.White);
        (paint.Shader, paint.IsDither) = (light, true);
        pen.Canvas.DrawPath(wedge, paint);
        paint.Shader = null;
        pen.Canvas.DrawPath(wedge, pen.Stroke(Brass.Plain, 4));
    }
}

sealed class WheelHub : Graphic
{
    protected override float Bleed => 20;

    protected override void Draw(DrawPen pen)
    {
        var (reach, x, y) = (pen.Box.Width / 2, pen.Box.MidX, pen.Box.MidY);
        pen.CastShadow(pen.Box, reach, 9);
        pen.Canvas.DrawCircle(x, y, reach, pen.Fill(WheelWood.Dark));
        for (var at = reach; at > reach * 0.2f; at -= reach * 0.24f) Brass.DrawRing(pen, at, reach * 0.25f, at == reach ? 0 : 0.12f);
        pen.Canvas.DrawCircle(x, y, reach * 0.3f, pen.Fill(WheelWood.Dark));
        pen.Canvas.DrawCircle(x, y, reach * 0.24f, pen.Fill(Sticker.Red));
        pen.Canvas.DrawCircle(x - reach * 0.08f, y - reach * 0.09f, reach * 0.07f, pen.Fill(Color.White.WithAlpha(0.7f)));
    }
}

/// <summary>A tongue of red leather with a brass rivet.</summary>
sealed class WheelTongue : Graphic
{
    protected override float Bleed => 20;

    protected override void Draw(DrawPen pen)
    {
        var box = pen.Box;
        using var builder = new SKPathBuilder();
        builder.MoveTo(0, 4);
        builder.LineTo(box.Width, 4);
        builder.LineTo(box.MidX + box.Width * 0.14f, box.Height);
        builder.LineTo(box.MidX - box.Width * 0.14f, box.Height);
        builder.Close();
        using var leather = builder.Detach();
        pen.Canvas.Translate(5, 9);
        pen.Canvas.DrawPath(leather, pen.Fill(Color.Black.WithAlpha(0.35f)));
        pen.Canvas.Translate(-5, -9);
        pen.Canvas.DrawPath(leather, pen.Fill(Sticker.Red));
        pen.Canvas.DrawPath(leather, pen.Stroke(Theme.Paper.Background, 5));
        Brass.DrawKnob(pen, box.MidX, box.Height * 0.12f, box.Width * 0.24f);
    }
}
