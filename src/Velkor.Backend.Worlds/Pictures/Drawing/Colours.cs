using SkiaSharp;

namespace Velkor.Backend.Pictures.Drawing;

internal static class Colours
{
    public static readonly SKColor Ink = new(0xFF14141A);
    public static readonly SKColor Cream = new(0xFFF6EFE0);

    /// <summary>Nothing, for gradients that end in the dark. The library's own transparent colour is white and leaves a mist.</summary>
    public static readonly SKColor Clear = new(0x00000000);

    public static SKColor Of(uint rgb) => new(0xFF000000 | rgb);

    /// <summary>Mixed as light, not as numbers, so that a blend of two strong colours does not go muddy.</summary>
    public static SKColor Mix(this SKColor from, SKColor to, float share)
    {
        share = Math.Clamp(share, 0, 1);
        byte Channel(byte a, byte b) => (byte)MathF.Sqrt((a * a * (1 - share)) + (b * b * share));
        return new(Channel(from.Red, to.Red), Channel(from.Green, to.Green), Channel(from.Blue, to.Blue), (byte)(from.Alpha + ((to.Alpha - from.Alpha) * share)));
    }

    public static SKColor Lighter(this SKColor colour, float share) => colour.Mix(SKColors.White, share);

    /// <summary>Darker, and a little towards blue, as shadows are.</summary>
    public static SKColor Darker(this SKColor colour, float share)
    {
        byte Channel(byte value, float tint) => (byte)(value * (1 - share) + (tint * share * 0.35f));
        return new(Channel(colour.Red, 14), Channel(colour.Green, 10), Channel(colour.Blue, 44), colour.Alpha);
    }

    public static SKColor Fade(this SKColor colour, float alpha) => colour.WithAlpha((byte)(colour.Alpha * Math.Clamp(alpha, 0, 1)));

    public static float Luminance(this SKColor colour)
    {
        static float Linear(byte value) => MathF.Pow(value / 255f, 2.2f);
        return (0.2126f * Linear(colour.Red)) + (0.7152f * Linear(colour.Green)) + (0.0722f * Linear(colour.Blue));
    }

    public static float Contrast(this SKColor one, SKColor other)
    {
        float a = one.Luminance() + 0.05f, b = other.Luminance() + 0.05f;
        return a > b ? a / b : b / a;
    }

    /// <summary>The first of the colours that can be read on the ground, else black or white.</summary>
    public static SKColor Readable(SKColor ground, params ReadOnlySpan<SKColor> wishes)
    {
        foreach (SKColor wish in wishes)
        {
            if (wish.Contrast(ground) >= 4.5f)
                return wish;
        }
        return SKColors.White.Contrast(ground) >= Ink.Contrast(ground) ? SKColors.White : Ink;
    }

    /// <summary>The same hue with another saturation and lightness, both from 0 to 1.</summary>
    public static SKColor Toned(this SKColor colour, float saturation, float lightness)
    {
        colour.ToHsl(out float hue, out _, out _);
        // Greens glare long before other hues do.
        if (hue is > 70 and < 165)
            saturation *= 0.68f;
        // Dark yellow is olive; what one expects is bronze.
        if (hue is > 38 and < 70 && lightness < 0.5f)
            hue -= (hue - 30) * (1 - (lightness * 2));
        return SKColor.FromHsl(hue, saturation * 100, lightness * 100);
    }

    public static SKColor Turned(this SKColor colour, float degrees)
    {
        colour.ToHsl(out float hue, out float saturation, out float lightness);
        return SKColor.FromHsl((hue + degrees + 360) % 360, saturation, lightness);
    }
}
