using SkiaSharp;

namespace Velkor.Engine.Text;

public sealed partial class TextLayout
{
    [ThreadStatic]
    static SKPaint? threadPaint;

    /// <summary>Draws the text with its top left corner at a point; after <see cref="Dispose"/> it draws nothing.</summary>
    /// <param name="canvas">Where it is drawn.</param>
    /// <param name="x">The left edge.</param>
    /// <param name="y">The top edge.</param>
    /// <param name="alpha">Fades the whole text.</param>
    /// <param name="tint">Takes the place of the style's colour, without a new layout; parts with a colour of their own keep it.</param>
    public void Draw(SKCanvas canvas, float x, float y, float alpha = 1, SKColor? tint = null)
    {
        var paint = threadPaint ??= new SKPaint { IsAntialias = true };
        int saved = Clip(canvas, x, y);
        foreach (ref readonly var layer in layers.AsSpan())
        {
            paint.Color = layer.Ink.Over(tint ?? color, alpha);
            DrawLayer(canvas, layer, x, y, paint);
        }

        canvas.RestoreToCount(saved);
    }

    int Clip(SKCanvas canvas, float x, float y)
    {
        if (clip is not { } edges) return canvas.SaveCount;
        int saved = canvas.Save();
        edges.Offset(x, y);
        canvas.ClipRect(edges);
        return saved;
    }

    static void DrawLayer(SKCanvas canvas, in TextLayer layer, float x, float y, SKPaint paint)
    {
        if (layer.Letters != null) canvas.DrawText(layer.Letters, x, y, paint);
        else canvas.DrawRect(x + layer.Bar.Left, y + layer.Bar.Top, layer.Bar.Width, layer.Bar.Height, paint);
    }
}
