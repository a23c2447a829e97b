using System.Numerics;
using SkiaSharp;

namespace Velkor.Engine;

/// <summary>
/// Pictures of what shaders have drawn. Without a graphics card one card face takes milliseconds; while neither the card nor its light moves, its
/// pixels come from here when something upon it or beside it changes.
/// </summary>
sealed class ShadedPictures(GRContext? gpu) : IDisposable
{
    const int MostPictures = 32;

    readonly Dictionary<Graphic, Drawing> drawings = [];
    readonly List<Graphic> gone = [];

    /// <summary>Whether a graphic looks exactly as it did when this was last asked.</summary>
    public bool IsStill(in DrawItem item, in Matrix4x4 toPixels)
    {
        var look = new Look(toPixels, item.Graphic.Transform.Size, item.Alpha, item.Graphic.Drawn.Looks);
        if (drawings.TryGetValue(item.Graphic, out var last) && last.Look == look) return true;
        last.Picture?.Dispose();
        drawings[item.Graphic] = new Drawing(look, null);
        return false;
    }

    /// <summary>Whether a graphic that is still has its picture, or may get one.</summary>
    public bool HasRoomFor(Graphic graphic) => drawings[graphic].Picture is not null || drawings.Count <= MostPictures;

    /// <summary>The pixels of a graphic that is still, within an area of the window.</summary>
    public SKImage Get(Graphic graphic, SKRectI area, Action<SKCanvas> draw)
    {
        var drawing = drawings[graphic];
        if (drawing.Picture is { } held) return held;
        var picture = Render(area.Width, area.Height, draw);
        drawings[graphic] = drawing with { Picture = picture };
        return picture;
    }

    /// <summary>A picture for one use: what changes in every frame is not worth keeping.</summary>
    public SKImage Render(int width, int height, Action<SKCanvas> draw)
    {
        var info = new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul);
        using var surface = (gpu is null ? null : SKSurface.Create(gpu, true, info)) ?? SKSurface.Create(info);
        draw(surface.Canvas);
        return surface.Snapshot();
    }

    /// <summary>Lets go of the pictures of all that is no longer in the list of a version.</summary>
    public void Forget(int version)
    {
        foreach (var (graphic, drawing) in drawings)
        {
            if (graphic.Drawn.List == version) continue;
            drawing.Picture?.Dispose();
            gone.Add(graphic);
        }
        foreach (var graphic in gone) drawings.Remove(graphic);
        gone.Clear();
    }

    public void Dispose()
    {
        foreach (var drawing in drawings.Values) drawing.Picture?.Dispose();
        drawings.Clear();
    }

    readonly record struct Look(Matrix4x4 ToPixels, Vector2 Size, float Alpha, int Changes);
    readonly record struct Drawing(Look Look, SKImage? Picture);
}
