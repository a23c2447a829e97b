/*
 * Wraps the canvas calls in helpers that make a paint for one call and dispose of it, so callers
 * pass only shapes, colours and widths. Fill, Stroke, Line, Disc, Ring and Glow draw at once.
 * Within, Layer and Filtered change the canvas state, run the caller's drawing and restore the
 * state, so they can be nested. Those that take a shader or filter own it from then on.
 */
using SkiaSharp;

namespace Velkor.Backend.Pictures.Drawing;

/// <summary>The few things that every picture is made of.</summary>
internal static class CanvasExtensions
{
    public static void Fill(this SKCanvas canvas, SKPath path, SKColor colour, SKBlendMode blend = SKBlendMode.SrcOver)
    {
        using var paint = new SKPaint { Color = colour, IsAntialias = true, BlendMode = blend };
        canvas.DrawPath(path, paint);
    }

    /// <summary>
    /// Disposes of the shader after drawing, so a caller must make a new one for each call. The
    /// alpha of the white paint thins the shader's colours.
    /// </summary>
    public static void Fill(this SKCanvas canvas, SKPath path, SKShader shader, SKBlendMode blend = SKBlendMode.SrcOver, float alpha = 1)
    {
        using (shader)
        using (var paint = new SKPaint { Shader = shader, IsAntialias = true, BlendMode = blend, Color = SKColors.White.Fade(alpha) })
            canvas.DrawPath(path, paint);
    }

    public static void Fill(this SKCanvas canvas, SKRect area, SKColor colour, SKBlendMode blend = SKBlendMode.SrcOver)
    {
        using var paint = new SKPaint { Color = colour, IsAntialias = true, BlendMode = blend };
        canvas.DrawRect(area, paint);
    }

    /// <summary>Takes over the shader.</summary>
    public static void Fill(this SKCanvas canvas, SKRect area, SKShader shader, SKBlendMode blend = SKBlendMode.SrcOver, float alpha = 1)
    {
        using (shader)
        using (var paint = new SKPaint { Shader = shader, IsAntialias = true, BlendMode = blend, Color = SKColors.White.Fade(alpha) })
            canvas.DrawRect(area, paint);
    }

    public static void Stroke(this SKCanvas canvas, SKPath path, SKColor colour, float width, SKBlendMode blend = SKBlendMode.SrcOver)
    {
        // Round caps reach half the width beyond the ends of an open path: a stroke of 12 adds 6
        // at each end.
        using var paint = new SKPaint
        {
            Color = colour, StrokeWidth = width, IsAntialias = true, Style = SKPaintStyle.Stroke, BlendMode = blend,
            StrokeJoin = SKStrokeJoin.Round, StrokeCap = SKStrokeCap.Round,
        };
        canvas.DrawPath(path, paint);
    }

    /// <summary>Takes over the shader.</summary>
    public static void Stroke(this SKCanvas canvas, SKPath path, SKShader shader, float width)
    {
        // Joins and caps stay at the library's defaults here, so corners are not rounded as in the
        // overload for a colour.
        using (shader)
        using (var paint = new SKPaint { Shader = shader, StrokeWidth = width, IsAntialias = true, Style = SKPaintStyle.Stroke })
            canvas.DrawPath(path, paint);
    }

    public static void Line(this SKCanvas canvas, float x0, float y0, float x1, float y1, SKColor colour, float width)
    {
        // No cap is set, so the line stops exactly at its two points.
        using var paint = new SKPaint { Color = colour, StrokeWidth = width, IsAntialias = true, Style = SKPaintStyle.Stroke };
        canvas.DrawLine(x0, y0, x1, y1, paint);
    }

    public static void Disc(this SKCanvas canvas, float x, float y, float radius, SKColor colour, SKBlendMode blend = SKBlendMode.SrcOver)
    {
        using var paint = new SKPaint { Color = colour, IsAntialias = true, BlendMode = blend };
        canvas.DrawCircle(x, y, radius, paint);
    }

    public static void Ring(this SKCanvas canvas, float x, float y, float radius, SKColor colour, float width)
    {
        // The line is centred on the radius: a radius of 50 with a width of 10 covers 45 to 55.
        using var paint = new SKPaint { Color = colour, IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = width };
        canvas.DrawCircle(x, y, radius, paint);
    }

    /// <summary>Light that fades out to all sides.</summary>
    public static void Glow(this SKCanvas canvas, float x, float y, float radius, SKColor colour, SKBlendMode blend = SKBlendMode.Screen)
    {
        using SKShader shader = SKShader.CreateRadialGradient(new(x, y), radius, [colour, colour.Fade(0.35f), colour.WithAlpha(0)], [0, 0.45f, 1], SKShaderTileMode.Clamp);
        // Goes without smoothing, as the gradient has already reached alpha 0 at the rim.
        using var paint = new SKPaint { Shader = shader, BlendMode = blend };
        canvas.DrawCircle(x, y, radius, paint);
    }

    /// <summary>Draws something inside a path only.</summary>
    public static void Within(this SKCanvas canvas, SKPath path, Action draw)
    {
        // The clip lasts until Restore, and the drawing runs before this returns, so it may use
        // paths that the caller disposes of afterwards.
        canvas.Save();
        canvas.ClipPath(path, SKClipOperation.Intersect, true);
        draw();
        canvas.Restore();
    }

    /// <summary>Draws something as one layer, so that its parts do not shine through each other.</summary>
    public static void Layer(this SKCanvas canvas, float alpha, SKBlendMode blend, Action draw)
    {
        // White serves only to carry the alpha, which is applied once when Restore merges the
        // finished layer.
        using var paint = new SKPaint { Color = SKColors.White.Fade(alpha), BlendMode = blend };
        canvas.SaveLayer(paint);
        draw();
        canvas.Restore();
    }

    /// <summary>Draws something as one layer that goes through a filter at the end.</summary>
    public static void Filtered(this SKCanvas canvas, SKColorFilter filter, Action draw)
    {
        using (filter)
        using (var paint = new SKPaint { ColorFilter = filter })
        {
            // The filter takes effect at Restore, not while drawing, so both it and the paint have
            // to live until then.
            canvas.SaveLayer(paint);
            draw();
            canvas.Restore();
        }
    }
}
