using SkiaSharp;
using Velkor.Backend.Pictures.Drawing;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Pictures.Crests;

/// <summary>Draws the emblems of clubs, from a few flat shapes in two tones.</summary>
internal static class Charges
{
    /// <param name="ground">What lies behind: gaps in an emblem are filled with it.</param>
    public static void Draw(SKCanvas canvas, Emblem emblem, float x, float y, float size, SKColor colour, SKColor ground)
    {
        canvas.Save();
        canvas.Translate(x, y);
        canvas.Scale(size / 100);
        SKColor shade = colour.Mix(ground, 0.3f).Darker(0.12f);
        foreach (Mark mark in ChargeShapes.All[emblem])
        {
            SKColor tone = mark.Tone switch { Tone.Light => colour, Tone.Shade => shade, _ => ground };
            using SKPath shape = Shapes.Svg(mark.Data);
            canvas.Fill(shape, tone);
            if (!mark.Mirrored)
                continue;
            // The right half of a face lies in the shade.
            using SKPath mirrored = shape.Moved(SKMatrix.CreateScale(-1, 1));
            canvas.Fill(mirrored, mark.Tone == Tone.Light ? colour.Mix(shade, 0.55f) : tone);
        }
        canvas.Restore();
    }
}

internal enum Tone
{
    Light, Shade, Gap,
}

/// <summary>One shape of an emblem, as path data within ±50. A mirrored one gives the left half only.</summary>
internal sealed record Mark(string Data, Tone Tone = Tone.Light, bool Mirrored = false);
