using SkiaSharp;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Pictures.Drawing;

/// <summary>What printed things are made of: grain, haze and shadow that lie over a whole picture. The textures are made once and tiled.</summary>
internal static class Surfaces
{
    const int tile = 256;

    static readonly Lazy<SKImage> grain = new(() => Noise(1));
    static readonly Lazy<SKImage> haze = new(() => RenderShader(SKShader.CreatePerlinNoiseFractalNoise(0.008f, 0.011f, 4, 7, new SKPointI(tile * 2, tile * 2)), tile * 2));

    /// <summary>Fine paper grain, so that no surface looks like a screen.</summary>
    public static void Grain(SKCanvas canvas, SKRect area, float strength) =>
        canvas.Fill(area, SKShader.CreateImage(grain.Value, SKShaderTileMode.Repeat, SKShaderTileMode.Repeat), SKBlendMode.SoftLight, strength);

    /// <summary>Drifting smoke in one colour.</summary>
    public static void Haze(SKCanvas canvas, SKRect area, SKColor colour, float strength)
    {
        // The red channel of the noise, spread wide, becomes the density.
        using SKColorFilter density = SKColorFilter.CreateColorMatrix([0, 0, 0, 0, colour.Red / 255f, 0, 0, 0, 0, colour.Green / 255f, 0, 0, 0, 0, colour.Blue / 255f, 3.2f, 0, 0, 0, -1.25f]);
        using SKShader noise = SKShader.CreateImage(haze.Value, SKShaderTileMode.Repeat, SKShaderTileMode.Repeat, new SKSamplingOptions(SKFilterMode.Linear), SKMatrix.CreateScale(1.6f, 1.6f));
        canvas.Fill(area, noise.WithColorFilter(density), SKBlendMode.Screen, strength);
    }

    /// <summary>Darkens the corners.</summary>
    public static void Vignette(SKCanvas canvas, SKRect area, float strength)
    {
        float radius = MathF.Sqrt((area.Width * area.Width) + (area.Height * area.Height)) / 2;
        canvas.Fill(area, SKShader.CreateRadialGradient(new(area.MidX, area.MidY), radius, [Colours.Clear, Colours.Clear, SKColors.Black.Fade(strength)], [0, 0.55f, 1], SKShaderTileMode.Clamp));
    }

    static SKImage Noise(int seed)
    {
        using var bitmap = new SKBitmap(tile, tile, SKColorType.Gray8, SKAlphaType.Opaque);
        var dice = new Dice($"grain {seed}");
        Span<byte> pixels = bitmap.GetPixelSpan();
        for (int i = 0; i < pixels.Length; i++)
            pixels[i] = (byte)(128 + ((dice.Next() + dice.Next() - 1) * 110));
        return SKImage.FromBitmap(bitmap);
    }

    static SKImage RenderShader(SKShader shader, int size)
    {
        using SKSurface surface = SKSurface.Create(new SKImageInfo(size, size));
        surface.Canvas.Fill(new SKRect(0, 0, size, size), shader, SKBlendMode.Src);
        return surface.Snapshot();
    }
}
