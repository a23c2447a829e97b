using SkiaSharp;
using Velkor.Backend.Pictures.Drawing;

namespace Velkor.Backend.Pictures.Items;

/// <summary>Grey masks that say where an effect shows on a card, and colour ramps that say how it looks.</summary>
internal static class EffectTextures
{
    static readonly SKRect mask = new(0, 0, 368, 512), ramp = new(0, 0, 256, 256);

    public static Sketch? Find(string name) => name switch
    {
        "mask-full.jpg" => Mask(canvas => canvas.Clear(SKColors.White)),
        "mask-frame.jpg" => Mask(canvas => canvas.Stroke(Shapes.Rounded(mask, 17), SKColors.White, 40)),
        "mask-rim.jpg" => Mask(canvas =>
        {
            using var glow = new SKPaint { Style = SKPaintStyle.Stroke, StrokeWidth = 22, Color = SKColors.White.Fade(0.5f), MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 8) };
            using var edge = Shapes.Rounded(mask, 17);
            canvas.DrawPath(edge, glow);
            canvas.Stroke(edge, SKColors.White, 12);
        }),
        "mask-diamonds.jpg" => Mask(canvas =>
        {
            canvas.Fill(Patterns.Stripes(mask, 46, 23, 300), SKColors.White.Fade(0.5f));
            canvas.Fill(Patterns.Stripes(mask, 46, 23, -300), SKColors.White.Fade(0.5f));
        }),
        "mask-waves.jpg" => Mask(canvas => canvas.Stroke(Patterns.Scales(mask, 34, 3), SKColors.White, 5)),
        "mask-stars.jpg" => Mask(canvas =>
        {
            var dice = new Worlds.Dice(name);
            for (int i = 0; i < 60; i++)
                canvas.Fill(Shapes.Star(dice.Between(0, 368), dice.Between(0, 512), dice.Between(6, 26), dice.Between(2, 7), 4), SKColors.White);
        }),
        "sampler-ramp.jpg" => Ramp(Colours.Ink, SKColors.White),
        "sampler-rainbow.jpg" => Ramp([.. Enumerable.Range(0, 7).Select(step => SKColor.FromHsl(step * 60, 90, 65))]),
        "sampler-gold.jpg" => Ramp(new(0xFF5E3A06), new(0xFFE0A72E), new(0xFFFFF3C4), new(0xFFE0A72E)),
        "sampler-silver.jpg" => Ramp(new(0xFF8E9BB5), SKColors.White, new(0xFFB9C3D6), new(0xFFF4F8FF), new(0xFF8E9BB5)),
        "sampler-ice.jpg" => Ramp(new(0xFF0A2A5C), new(0xFF4FC3F7), SKColors.White),
        "sampler-fire.jpg" => Ramp(new(0xFF3A0505), new(0xFFF2542D), new(0xFFFFD34D), SKColors.White),
        _ => null,
    };

    static Sketch Mask(Action<SKCanvas> draw) => new(368, 512, SKEncodedImageFormat.Jpeg, canvas =>
    {
        canvas.Clear(SKColors.Black);
        draw(canvas);
    });

    static Sketch Ramp(params SKColor[] colours) => new(256, 256, SKEncodedImageFormat.Jpeg,
        canvas => canvas.Fill(ramp, SKShader.CreateLinearGradient(new(0, 0), new(256, 0), colours, SKShaderTileMode.Clamp)));
}
