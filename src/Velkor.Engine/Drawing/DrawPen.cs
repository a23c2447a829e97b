using SkiaSharp;

namespace Velkor.Engine;

/// <summary>What a graphic draws with. It belongs to the painter and is used again for each graphic.</summary>
public sealed class DrawPen : IDisposable
{
    /// <summary>Pictures of fewer pixels cost little.</summary>
    const int ShrinksFrom = 256;

    /// <summary>
    /// Skia has one program for what is wholly opaque and another for what fades, and a driver takes longer than a frame to make either. This looks opaque,
    /// and needs no program of its own.
    /// </summary>
    const float Opaque = 0.9999f;

    static readonly SKSamplingOptions smaller = new(SKFilterMode.Linear, SKMipmapMode.Linear);

    readonly SKPaint paint = new();
    readonly Blenders blenders = new();

    /// <summary>Already moved, turned and scaled: the graphic's upper left corner is the origin.</summary>
    public SKCanvas Canvas { get; internal set; } = null!;
    public SKRect Box { get; internal set; }

    /// <summary>The transparency of all groups above.</summary>
    public float Alpha { get; internal set; }

    /// <summary>Multiplies every colour: see <see cref="Graphic.Tint"/>.</summary>
    public Color Tint { get; internal set; } = Color.White;

    /// <summary>How what is filled goes together with what lies below.</summary>
    internal Blend Blend { get; set; }

    /// <summary>Pixels to a canvas unit, for what must be sharp.</summary>
    public float PixelScale { get; internal set; }

    /// <summary>What the painter has drawn of the sheets.</summary>
    internal SheetPictures Sheets { get; set; } = null!;

    /// <summary>A paint set up anew, good until the next call.</summary>
    public SKPaint Fill(Color color)
    {
        paint.Reset();
        paint.IsAntialias = true;
        paint.SetColor((color * Tint).ToSkia(MathF.Min(Alpha, Opaque)), null);
        blenders.Set(paint, Blend);
        return paint;
    }

    /// <summary>A paint that brings finished pixels together with what lies below.</summary>
    internal SKPaint Compose(Blend blend)
    {
        paint.Reset();
        blenders.Set(paint, blend);
        return paint;
    }

    /// <summary>Darkens, colours or brightens a whole picture, which the colour of a paint leaves alone; none for white.</summary>
    /// <param name="grey">How much of its own colours a picture loses.</param>
    internal SKColorFilter? Light(Color color, float grey = 0)
    {
        var light = color * Tint;
        if (grey > 0)
        {
            float own = 1 - grey, r = 0.3f * grey, g = 0.59f * grey, b = 0.11f * grey;
            return SKColorFilter.CreateColorMatrix([
                (own + r) * light.R, g * light.R, b * light.R, 0, 0, r * light.G, (own + g) * light.G, b * light.G, 0, 0,
                r * light.B, g * light.B, (own + b) * light.B, 0, 0, 0, 0, 0, 1, 0]);
        }
        if (light.R == 1 && light.G == 1 && light.B == 1) return null;
        if (light is { R: <= 1, G: <= 1, B: <= 1 }) return SKColorFilter.CreateBlendMode(light.WithAlpha(1).ToBytes(), SKBlendMode.Modulate);
        return SKColorFilter.CreateColorMatrix([light.R, 0, 0, 0, 0, 0, light.G, 0, 0, 0, 0, 0, light.B, 0, 0, 0, 0, 0, 1, 0]);
    }

    /// <summary>Fills an area with a shader's colours, without visible steps between them. The shader goes with it.</summary>
    public void Pour(SKRect area, SKShader shader, SKBlendMode blend = SKBlendMode.SrcOver)
    {
        var paint = Fill(Color.White);
        (paint.Shader, paint.IsDither, paint.BlendMode) = (shader, true, blend);
        Canvas.DrawRect(area, paint);
        paint.Shader = null;
        shader.Dispose();
    }

    /// <summary>The soft shadow of a rounded rectangle that lies some way above what is below it.</summary>
    public void CastShadow(SKRect box, float corner, float height) => Shadows.Draw(this, box, corner, height);

    public SKPaint Stroke(Color color, float width)
    {
        var stroke = Fill(color);
        stroke.Style = SKPaintStyle.Stroke;
        stroke.StrokeWidth = width;
        return stroke;
    }

    /// <summary>Draws a whole picture into a box with round corners.</summary>
    /// <param name="tones">Gives it other colours.</param>
    public void DrawPicture(Picture picture, SKRect box, float corner, Color color, SKColorFilter? tones = null)
    {
        if (picture.Image is not { } image) return;
        // filled with it, and not cut out of it: a clip takes long where the box is turned
        using var look = image.ToShader(SKShaderTileMode.Clamp, SKShaderTileMode.Clamp, SamplingFor(picture, box, image.Width),
            SKMatrix.CreateScaleTranslation(box.Width / image.Width, box.Height / image.Height, box.Left, box.Top));
        var fill = Fill(color);
        using var light = tones is null ? Light(color) : null;
        (fill.Shader, fill.ColorFilter) = (look, tones ?? light);
        Canvas.DrawRoundRect(box, corner, corner, fill);
        (fill.Shader, fill.ColorFilter) = (null, null);
    }

    /// <summary>A picture that is drawn much smaller than it is would flicker without smaller copies of itself.</summary>
    internal SKSamplingOptions SamplingFor(Picture picture, SKRect target, float pixels)
    {
        var isSmall = target.Width * PixelScale < pixels * 0.6f;
        if (!isSmall && picture is { IsDrawn: false, Width: >= ShrinksFrom } && Canvas.Context is not null) PrepareSmall(picture.Image!, target);
        picture.IsDrawn = true;
        return isSmall ? smaller : new SKSamplingOptions(SKFilterMode.Linear);
    }

    // A picture that comes to the graphics card without smaller copies, and shrinks later, gets them there: that takes a frame of 80 ms. One that is first
    // drawn as small as a dot brings them along.
    void PrepareSmall(SKImage image, SKRect target)
    {
        using var faint = new SKPaint { Color = SKColors.White.WithAlpha(1) };
        var dot = SKRect.Create(target.MidX, target.MidY, 1 / PixelScale, 1 / PixelScale);
        Canvas.DrawImage(image, new SKRect(0, 0, image.Width, image.Height), dot, smaller, faint);
    }

    public void Dispose()
    {
        paint.Dispose();
        blenders.Dispose();
    }
}
