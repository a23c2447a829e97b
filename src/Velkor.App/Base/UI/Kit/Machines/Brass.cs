using SkiaSharp;

namespace Velkor.UI;

/// <summary>What the moving parts of machines are made of.</summary>
static class Brass
{
    public static readonly Color Plain = Color.Parse("#E0A036"), Dark = Color.Parse("#7A4E12"), Light = Color.Parse("#FFE7A6");
    static readonly float[] turned = [0.5f, 0.05f, -0.35f, 0.3f, -0.1f, 0.55f, -0.3f, 0.1f, 0.5f], places = [0, 0.12f, 0.26f, 0.4f, 0.52f, 0.64f, 0.78f, 0.9f, 1];

    /// <summary>A round head, lit from the upper left.</summary>
    public static void DrawKnob(DrawPen pen, float x, float y, float radius)
    {
        var paint = pen.Fill(Color.White);
        using var shine = SKShader.CreateRadialGradient(new(x - radius * 0.35f, y - radius * 0.4f), radius * 1.5f, [Light.ToSkia(), Plain.ToSkia(), Dark.ToSkia()],
            SKColorSpace.CreateSrgb(), [0, 0.45f, 1], SKShaderTileMode.Clamp);
        paint.Shader = shine;
        pen.Canvas.DrawCircle(x, y, radius, paint);
        paint.Shader = null;
    }

    /// <summary>A ring that was turned on a lathe: it shines in wedges.</summary>
    public static void DrawRing(DrawPen pen, float reach, float width, float light = 0)
    {
        var (x, y) = (pen.Box.MidX, pen.Box.MidY);
        var metal = Color.Lerp(Plain, Color.White, light);
        using var shine = SKShader.CreateSweepGradient(new(x, y), [.. turned.Select(share => Color.Lerp(metal, share > 0 ? Color.White : Color.Black, Math.Abs(share)).ToSkia())], SKColorSpace.CreateSrgb(), places);
        var paint = pen.Stroke(Color.White, width);
        (paint.Shader, paint.IsDither) = (shine, true);
        pen.Canvas.DrawCircle(x, y, reach - width / 2, paint);
        paint.Shader = null;
    }

    /// <summary>The colours of a rod, across it.</summary>
    public static SKShader Rod(SKPoint from, SKPoint to) =>
        SKShader.CreateLinearGradient(from, to, [Dark.ToSkia(), Light.ToSkia(), Plain.ToSkia(), Dark.ToSkia()], SKColorSpace.CreateSrgb(), [0, 0.3f, 0.6f, 1], SKShaderTileMode.Clamp);
}
