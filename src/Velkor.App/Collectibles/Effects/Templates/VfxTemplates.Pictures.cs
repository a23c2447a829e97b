using SkiaSharp;

namespace Velkor.Collectibles;

// What sparks look like. Each is drawn once.
static partial class VfxTemplates
{
    static readonly RunSlot<Picture> white = new(), star = new(), glow = new(), flake = new(), disc = new();

    /// <summary>A point of light with four rays.</summary>
    static Picture MakeStar() => Picture.Draw(96, 96, static canvas =>
    {
        Dot(canvas, 48, 48, 16, 255);
        foreach (var (width, height) in new[] { (47f, 3.4f), (3.4f, 47f) })
        {
            canvas.Save();
            canvas.Translate(48, 48);
            canvas.Scale(width / 48, height / 48);
            canvas.Translate(-48, -48);
            Dot(canvas, 48, 48, 48, 255);
            canvas.Restore();
        }
    });

    static Picture MakeGlow() => Picture.Draw(96, 96, static canvas => Dot(canvas, 48, 48, 48, 120));

    /// <summary>A scrap of foil.</summary>
    static Picture MakeFlake() => Picture.Draw(32, 32, static canvas =>
    {
        using var light = SKShader.CreateLinearGradient(new SKPoint(4, 0), new SKPoint(28, 32), [SKColors.White, new SKColor(170, 170, 190), SKColors.White], SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = light, IsAntialias = true };
        using var path = SKPath.ParseSvgPathData("M16 1 L28 13 L17 31 L5 17 Z");
        canvas.DrawPath(path, paint);
    });

    /// <summary>A silver seal with a scalloped rim and a star, and room below for a year.</summary>
    static Picture MakeDisc() => Picture.Draw(192, 192, static canvas =>
    {
        canvas.Translate(96, 96);
        using var paint = new SKPaint { IsAntialias = true, Color = new SKColor(0xB4, 0xB8, 0xC6) };
        for (var i = 0; i < 28; i++) canvas.DrawCircle(84 * MathF.Cos(i * MathF.Tau / 28), 84 * MathF.Sin(i * MathF.Tau / 28), 11, paint);
        canvas.DrawCircle(0, 0, 86, paint);
        paint.Color = new SKColor(0xF2, 0xF4, 0xFA);
        canvas.DrawCircle(0, 0, 78, paint);
        (paint.Style, paint.StrokeWidth, paint.Color) = (SKPaintStyle.Stroke, 3, new SKColor(0x8E, 0x92, 0xA6));
        canvas.DrawCircle(0, 0, 68, paint);
        (paint.Style, paint.Color) = (SKPaintStyle.Fill, new SKColor(0x5A, 0x5E, 0x78));
        var corners = Enumerable.Range(0, 10).Select(static i => (Length: i % 2 == 0 ? 34 : 14, Turn: i * MathF.Tau / 10))
            .Select(static corner => FormattableString.Invariant($"{corner.Length * MathF.Sin(corner.Turn)} {-18 - corner.Length * MathF.Cos(corner.Turn)}"));
        using var star = SKPath.ParseSvgPathData($"M{string.Join('L', corners)}Z");
        canvas.DrawPath(star, paint);
    });

    static void Dot(SKCanvas canvas, float x, float y, float radius, byte strength)
    {
        var full = SKColors.White.WithAlpha(strength);
        using var light = SKShader.CreateRadialGradient(new SKPoint(x, y), radius, [full, full.WithAlpha((byte)(strength / 3)), full.WithAlpha(0)], [0, 0.35f, 1], SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = light };
        canvas.DrawCircle(x, y, radius, paint);
    }
}
