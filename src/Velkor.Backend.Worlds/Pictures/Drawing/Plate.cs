using SkiaSharp;

namespace Velkor.Backend.Pictures.Drawing;

/// <summary>
/// A small grey picture of something drawn, which engravings and screen prints are cut from: it tells how dark and how
/// solid each place is.
/// </summary>
internal sealed class Plate : IDisposable
{
    readonly SKBitmap bitmap;
    readonly float scale;
    readonly float darkest, range;

    public Plate(SKRect area, float scale, Action<SKCanvas> draw)
    {
        this.scale = scale;
        bitmap = new SKBitmap((int)(area.Width * scale), (int)(area.Height * scale), SKColorType.Rgba8888, SKAlphaType.Premul);
        using var canvas = new SKCanvas(bitmap);
        canvas.Clear(Colours.Clear);
        canvas.Scale(scale);
        draw(canvas);
        (darkest, range) = Expose();
    }

    /// <summary>Finds the tones that the middle of the picture uses, so that every face comes out with lights and darks.</summary>
    (float Darkest, float Range) Expose()
    {
        var tones = new List<float>();
        for (int row = bitmap.Height / 4; row < bitmap.Height * 3 / 5; row += 2)
        {
            for (int column = bitmap.Width * 3 / 8; column < bitmap.Width * 5 / 8; column += 2)
            {
                (float light, float cover) = Read(column, row);
                if (cover > 0.9f)
                    tones.Add(light);
            }
        }
        if (tones.Count == 0)
            return (0, 1);
        tones.Sort();
        float dark = tones[tones.Count / 12];
        return (dark, Math.Max(0.1f, tones[tones.Count * 11 / 12] - dark));
    }

    /// <summary>How much light comes from a place, from 0 to 1, and how much of it is covered.</summary>
    public (float Light, float Cover) At(float x, float y)
    {
        (float light, float cover) = Read((int)(x * scale), (int)(y * scale));
        return (Math.Clamp((light - darkest) / range, 0, 1), cover);
    }

    (float Light, float Cover) Read(int column, int row)
    {
        if (column < 0 || row < 0 || column >= bitmap.Width || row >= bitmap.Height)
            return (1, 0);
        ReadOnlySpan<byte> pixel = bitmap.GetPixelSpan().Slice((row * bitmap.RowBytes) + (column * 4), 4);
        float cover = pixel[3] / 255f;
        return cover < 0.02f ? (1, 0) : (((0.3f * pixel[0]) + (0.59f * pixel[1]) + (0.11f * pixel[2])) / 255f / cover, cover);
    }

    public void Dispose() => bitmap.Dispose();
}
