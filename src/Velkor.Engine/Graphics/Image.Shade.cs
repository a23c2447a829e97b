using SkiaSharp;

namespace Velkor.Engine;

public sealed partial class Image
{
    // a shadow is soft: a quarter of the detail is enough
    const float ShadeDetail = 0.25f;

    float shadow, grey;
    SKImage? shade;
    (object? Of, SKRect Part, SKSize Size, float Height) shadeFor;

    /// <summary>How far the picture seems to float above what lies below; its shadow has its own shape. Zero casts none.</summary>
    public float Shadow { get => shadow; set => Set(ref shadow, value); }

    /// <summary>How much of its colours are taken out, from 0 to 1.</summary>
    public float Grey { get => grey; set => Set(ref grey, value); }

    protected internal override float Bleed => shadow * 4;

    void DrawShadow(DrawPen pen, SKImage image, SKRect source, SKRect target)
    {
        var wanted = (picture!.Identity, source, target.Size, shadow);
        if (shade is null || shadeFor != wanted)
        {
            shade?.Dispose();
            (shade, shadeFor) = (MakeShade(image, source, target.Size, shadow), wanted);
        }
        var under = SKRect.Inflate(target, shadow * 3, shadow * 3);
        under.Offset(shadow * 0.25f, shadow * 0.9f);
        pen.Canvas.DrawImage(shade, under, new SKSamplingOptions(SKFilterMode.Linear), pen.Fill(Color.White.WithAlpha(Color.A)));
    }

    static SKImage MakeShade(SKImage image, SKRect source, SKSize size, float height)
    {
        var reach = height * 3;
        var info = new SKImageInfo((int)MathF.Ceiling((size.Width + 2 * reach) * ShadeDetail), (int)MathF.Ceiling((size.Height + 2 * reach) * ShadeDetail),
            SKColorType.Rgba8888, SKAlphaType.Premul);
        using var surface = SKSurface.Create(info);
        using var dark = SKColorFilter.CreateColorMatrix([0, 0, 0, 0, 0.02f, 0, 0, 0, 0, 0.01f, 0, 0, 0, 0, 0.05f, 0, 0, 0, 0.62f, 0]);
        using var blur = SKImageFilter.CreateBlur(height * 0.9f, height * 0.9f);
        using var paint = new SKPaint { ColorFilter = dark, ImageFilter = blur };
        surface.Canvas.Scale(info.Width / (size.Width + 2 * reach), info.Height / (size.Height + 2 * reach));
        // blurred anyway: smaller copies of the picture would take longer than all else
        surface.Canvas.DrawImage(image, source, SKRect.Create(reach, reach, size.Width, size.Height), new SKSamplingOptions(SKFilterMode.Linear), paint);
        return surface.Snapshot();
    }
}
