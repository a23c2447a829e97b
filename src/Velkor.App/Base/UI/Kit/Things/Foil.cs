using SkiaSharp;

namespace Velkor.UI;

/// <summary>A band of polished metal with notched ends, for what is rare or won. Ink can be read on all of it.</summary>
public sealed class FoilBand : Graphic
{
    static readonly float[] shares = [0.2f, 0.72f, 0.25f, 0.05f, 0.62f, 0.3f, 0.1f, 0.5f], places = [0, 0.16f, 0.3f, 0.44f, 0.6f, 0.74f, 0.86f, 1];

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
        using var metal = Metal.Of(Color, new(box.Width, box.Height * 1.4f), shares, places);
        var paint = pen.Fill(Color.White);
        (paint.Shader, paint.IsDither) = (metal, true);
        pen.Canvas.DrawPath(shape, paint);
        paint.Shader = null;
        pen.Canvas.DrawPath(shape, pen.Stroke(Color.White.WithAlpha(0.7f), 2));
    }
}

/// <summary>A strip of the material that a version is printed on: soft brushed foil, light enough for ink, or dark enough for white.</summary>
public sealed class FoilStrip : Graphic
{
    const float Corner = 9;
    static readonly float[] light = [0.22f, 0.5f, 0.12f, 0.34f], dark = [-0.2f, 0.1f, -0.45f, -0.1f], places = [0, 0.28f, 0.68f, 1];

    /// <summary>Whether white is read on it, and not ink.</summary>
    public bool IsDark => Color.White.ContrastWith(Color) >= Theme.Paper.Text.ContrastWith(Color);

    protected override void Draw(DrawPen pen)
    {
        var box = pen.Box;
        using var metal = Metal.Of(Color, new(box.Width, box.Height), IsDark ? dark : light, places);
        var paint = pen.Fill(Color.White);
        (paint.Shader, paint.IsDither) = (metal, true);
        pen.Canvas.DrawRoundRect(box, Corner, Corner, paint);
        paint.Shader = null;
        pen.Canvas.DrawRoundRect(SKRect.Inflate(box, -1, -1), Corner - 1, Corner - 1, pen.Stroke(Color.White.WithAlpha(0.4f), 2));
    }
}

static class Metal
{
    /// <param name="shares">How much of white, or below zero of black, is in the metal at each place.</param>
    public static SKShader Of(Color color, SKPoint end, float[] shares, float[] places) => SKShader.CreateLinearGradient(new(0, 0), end,
        [.. shares.Select(share => Color.Lerp(color, share > 0 ? Color.White : Color.Black, Math.Abs(share)).ToSkia())], SKColorSpace.CreateSrgb(), places, SKShaderTileMode.Clamp);
}

public static partial class Kit
{
    static readonly Color goldFoil = Color.Parse("#E9A93A");

    /// <summary>A band of foil for a word in ink: gold, unless it is made of another metal.</summary>
    public static SceneObject AddFoilBand(this SceneObject parent, Color? metal = null)
    {
        var item = parent.New("Foil band").Themed(Theme.Paper);
        item.Add(new FoilBand { Color = metal ?? goldFoil });
        return item;
    }

    /// <summary>A strip of the foil that a version is printed on. Words on it are ink, or white where it is dark.</summary>
    public static SceneObject AddFoilStrip(this SceneObject parent, Color metal)
    {
        var item = parent.New("Foil strip");
        var strip = item.Add(new FoilStrip { Color = metal });
        return item.Themed(strip.IsDark ? Theme.Current : Theme.Paper);
    }
}
