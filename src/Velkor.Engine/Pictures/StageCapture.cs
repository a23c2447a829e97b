using System.Numerics;
using SkiaSharp;

namespace Velkor.Engine;

public static class StageCapture
{
    /// <summary>Takes a picture of what a rectangle of the stage shows at the end of this frame, in the window's pixels.</summary>
    /// <param name="corner">The lower left corner in canvas units.</param>
    public static async Task<Picture> Capture(this Stage stage, Vector2 corner, Vector2 size)
    {
        await Wait.EndOfFrame();
        var scale = stage.PixelScale;
        var wanted = SKRectI.Round(SKRect.Create(corner.X * scale, (stage.Size.Y - corner.Y - size.Y) * scale, size.X * scale, size.Y * scale));
        wanted.Intersect(new SKRectI(0, 0, stage.PixelSize.Width, stage.PixelSize.Height));
        if (wanted.Width <= 0 || wanted.Height <= 0) throw new ArgumentException($"Nothing of the stage lies at {corner} with a size of {size}.");
        using var surface = SKSurface.Create(new SKImageInfo(stage.PixelSize.Width, stage.PixelSize.Height));
        using var painter = new Painter(stage, null);
        painter.PaintAll(surface.Canvas);
        return new Picture(surface.Snapshot(wanted));
    }
}
