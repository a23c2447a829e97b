using System.Numerics;
using SkiaSharp;

namespace Velkor.Engine;

/// <summary>
/// A picture to paint on and to fade, for shaders that let something through where a finger has been. Places are fractions from the lower left
/// corner, sizes fractions of the width. It goes with its object.
/// </summary>
public sealed class PaintMask : Component
{
    readonly SKPaint paint = new() { IsAntialias = true };
    SKSurface? surface;
    Picture? picture;
    bool isOld = true;

    public int Width { get; init; } = 368;
    public int Height { get; init; } = 512;

    /// <summary>The mask as it is now. It stays the mask's own: a material that gets it keeps a handle by itself.</summary>
    public Picture Picture
    {
        get
        {
            if (!isOld || IsDestroyed && picture is not null) return picture!;
            isOld = false;
            // what was drawn too faintly to be seen leaves the image as it is: a second owner of the same one would take it from the first
            var now = Surface.Snapshot();
            if (picture?.Image == now) return picture!;
            picture?.Dispose();
            return picture = new Picture(now);
        }
    }

    // with eight bits a colour, paint that fades by 1 % a frame would never go quite away
    SKSurface Surface => surface ??= SKSurface.Create(new SKImageInfo(Width, Height, SKColorType.RgbaF16, SKAlphaType.Premul));

    /// <summary>Brings all of the mask nearer to a colour: by a small share in each frame it fades, by 1 at once.</summary>
    public void Fill(Color color, float share = 1)
    {
        var canvas = Begin(color, share);
        canvas.DrawPaint(paint);
    }

    /// <summary>Presses a brush onto a place: a picture in a colour, or a soft dot.</summary>
    public void Stamp(Vector2 at, float size, Color color, Picture? brush = null)
    {
        var canvas = Begin(color);
        var (middle, radius) = (new SKPoint(at.X * Width, (1 - at.Y) * Height), size * Width / 2);
        if (brush?.Image is { } image)
        {
            using var ink = SKColorFilter.CreateBlendMode(color.ToBytes(), SKBlendMode.Modulate);
            paint.ColorFilter = ink;
            var height = radius * image.Height / image.Width;
            canvas.DrawImage(image, new SKRect(middle.X - radius, middle.Y - height, middle.X + radius, middle.Y + height), new SKSamplingOptions(SKFilterMode.Linear), paint);
            paint.ColorFilter = null;
            return;
        }
        var full = color.ToBytes();
        using var soft = SKShader.CreateRadialGradient(middle, Math.Max(radius, 0.5f), [full, full.WithAlpha(0)], SKShaderTileMode.Clamp);
        paint.Shader = soft;
        canvas.DrawCircle(middle, radius, paint);
        paint.Shader = null;
    }

    /// <summary>Draws the brush along a line, without gaps however fast the finger was.</summary>
    public void Stroke(Vector2 from, Vector2 to, float size, Color color, Picture? brush = null)
    {
        var way = (to - from) * new Vector2(1, (float)Height / Width);
        var steps = Math.Max(1, (int)MathF.Ceiling(way.Length() / Math.Max(size / 4, 0.005f)));
        for (var step = 0; step <= steps; step++) Stamp(Vector2.Lerp(from, to, (float)step / steps), size, color, brush);
    }

    SKCanvas Begin(Color color, float share = 1)
    {
        // while somebody holds the last picture, Skia copies it before anything is drawn
        isOld = true;
        paint.SetColor(color.ToSkia(share), null);
        return Surface.Canvas;
    }

    protected internal override void OnDestroy()
    {
        picture?.Dispose();
        surface?.Dispose();
        paint.Dispose();
    }
}
