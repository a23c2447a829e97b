using System.Globalization;
using System.Numerics;
using SkiaSharp;

namespace Velkor.Engine;

/// <summary>A colour with parts from 0 to 1; effects may go above. Not premultiplied.</summary>
public readonly record struct Color(float R, float G, float B, float A = 1)
{
    public static readonly Color White = new(1, 1, 1);
    public static readonly Color Black = new(0, 0, 0);
    public static readonly Color Clear = new(1, 1, 1, 0);

    public Color WithAlpha(float alpha) => this with { A = alpha };

    public static Color operator *(Color a, Color b) => new(a.R * b.R, a.G * b.G, a.B * b.B, a.A * b.A);

    public static Color Lerp(Color a, Color b, float t) => FromVector(Vector4.Lerp(a.ToVector(), b.ToVector(), t));

    /// <summary>How easily one opaque colour is told from another: 1 not at all, 3 is enough for lines, 4.5 for words, 21 is black on white.</summary>
    public float ContrastWith(Color other)
    {
        var (own, others) = (Luminance + 0.05f, other.Luminance + 0.05f);
        return MathF.Max(own, others) / MathF.Min(own, others);
    }

    /// <summary>How light it is to the eye, from 0 to 1.</summary>
    float Luminance => 0.2126f * Linear(R) + 0.7152f * Linear(G) + 0.0722f * Linear(B);

    static float Linear(float part) => part <= 0.04045f ? part / 12.92f : MathF.Pow((part + 0.055f) / 1.055f, 2.4f);

    public Vector4 ToVector() => new(R, G, B, A);
    public static Color FromVector(Vector4 v) => new(v.X, v.Y, v.Z, v.W);

    /// <summary>For what a graphic draws with more than one colour.</summary>
    public SKColorF ToSkia(float alpha = 1) => new(R, G, B, A * alpha);
    public static Color FromBytes(SKColor bytes) => new(bytes.Red / 255f, bytes.Green / 255f, bytes.Blue / 255f, bytes.Alpha / 255f);
    public SKColor ToBytes() => (SKColor)new SKColorF(R, G, B, A);

    /// <summary>Reads "#RGB", "#RGBA", "#RRGGBB" and "#RRGGBBAA", with or without the mark.</summary>
    public static bool TryParse(string? text, out Color color)
    {
        color = White;
        var digits = text.AsSpan().Trim().TrimStart('#');
        if (digits.Length is not (3 or 4 or 6 or 8)) return false;
        Span<float> parts = stackalloc float[4];
        parts[3] = 1;
        var width = digits.Length <= 4 ? 1 : 2;
        for (var i = 0; i < digits.Length / width; i++)
        {
            if (!int.TryParse(digits.Slice(i * width, width), NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out var value)) return false;
            parts[i] = value / (width == 1 ? 15f : 255f);
        }
        color = new Color(parts[0], parts[1], parts[2], parts[3]);
        return true;
    }

    public static Color Parse(string text) => TryParse(text, out var color) ? color : throw new FormatException($"'{text}' is no colour.");

    /// <summary>"RRGGBB", or "RRGGBBAA" where the colour is not opaque.</summary>
    public string ToHex()
    {
        var bytes = ToBytes();
        return bytes.Alpha == 255 ? $"{bytes.Red:X2}{bytes.Green:X2}{bytes.Blue:X2}" : $"{bytes.Red:X2}{bytes.Green:X2}{bytes.Blue:X2}{bytes.Alpha:X2}";
    }
}
