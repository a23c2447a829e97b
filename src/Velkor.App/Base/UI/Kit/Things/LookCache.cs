using SkiaSharp;

namespace Velkor.UI;

/// <summary>
/// Pictures of looks that take long to draw and are seen many times, such as the stamps of a card. A window that changes its size asks for others, so
/// only some are kept.
/// </summary>
sealed class LookCache<TLook> where TLook : notnull
{
    const int MostPixels = 4_000_000;

    readonly Dictionary<(TLook Look, SKSizeI Pixels), SKImage> known = [];
    int held;

    /// <param name="look">All that tells one look from another, but its size.</param>
    /// <param name="draw">Draws it with the upper left corner of the box as origin.</param>
    public void Draw(DrawPen pen, SKRect box, TLook look, Action<SKCanvas, SKSize> draw)
    {
        var pixels = new SKSizeI((int)MathF.Ceiling(box.Width * pen.PixelScale), (int)MathF.Ceiling(box.Height * pen.PixelScale));
        if (pixels.Width <= 0 || pixels.Height <= 0) return;
        SKImage? image;
        lock (known)
        {
            if (!known.TryGetValue((look, pixels), out image))
            {
                if (held > MostPixels)
                {
                    known.Clear();
                    held = 0;
                }
                known[(look, pixels)] = image = Make(pixels, box.Size, draw);
                held += pixels.Width * pixels.Height;
            }
        }
        pen.Canvas.DrawImage(image, box, new SKSamplingOptions(SKFilterMode.Linear), pen.Fill(Color.White));
    }

    static SKImage Make(SKSizeI pixels, SKSize size, Action<SKCanvas, SKSize> draw)
    {
        using var surface = SKSurface.Create(new SKImageInfo(pixels.Width, pixels.Height, SKColorType.Rgba8888, SKAlphaType.Premul));
        surface.Canvas.Scale(pixels.Width / size.Width, pixels.Height / size.Height);
        draw(surface.Canvas, size);
        return surface.Snapshot();
    }
}
