using System.Numerics;
using SkiaSharp;

namespace Velkor.Engine;

/// <summary>What one painter has drawn of the sheets that are seen. A picture goes with the first drawing that its sheet is no part of, unless it is kept.</summary>
sealed class SheetPictures(GRContext? gpu) : IDisposable
{
    readonly Dictionary<Sheet, SheetPicture> pictures = [];
    readonly List<Sheet> unseen = [];
    int drawing;

    public SheetPicture? Find(Sheet sheet) => pictures.GetValueOrDefault(sheet);

    /// <summary>The picture to draw a sheet upon. One that is new must be drawn as a whole.</summary>
    public SheetPicture Get(Sheet sheet, out bool isNew)
    {
        var held = Find(sheet);
        isNew = held is null || held.Size != sheet.Transform.Size || held.PixelScale != sheet.PixelScale;
        if (isNew)
        {
            held?.Dispose();
            pictures[sheet] = held = new SheetPicture(gpu, sheet.Transform.Size, sheet.PixelScale);
        }
        held!.SeenIn = drawing;
        return held;
    }

    public void ForgetUnseen()
    {
        foreach (var (sheet, picture) in pictures)
            if (picture.SeenIn != drawing && !(sheet.IsKept && sheet.IsRunning)) unseen.Add(sheet);
        foreach (var sheet in unseen)
        {
            if (pictures.Remove(sheet, out var picture)) picture.Dispose();
            sheet.Shown = null;
            sheet.MarkReaders();
        }
        unseen.Clear();
        drawing++;
    }

    public void Dispose()
    {
        foreach (var (sheet, picture) in pictures)
        {
            picture.Dispose();
            if (sheet.Shown == picture) sheet.Shown = null;
        }
        pictures.Clear();
    }
}

/// <summary>The pixels of a sheet.</summary>
sealed class SheetPicture : IDisposable
{
    readonly SKSurface surface;
    SKShader? look;

    public SheetPicture(GRContext? gpu, Vector2 size, float pixelScale)
    {
        (Size, PixelScale) = (size, pixelScale);
        var info = new SKImageInfo(Math.Max(1, (int)MathF.Ceiling(size.X * pixelScale)), Math.Max(1, (int)MathF.Ceiling(size.Y * pixelScale)), SKColorType.Rgba8888, SKAlphaType.Premul);
        surface = (gpu is null ? null : SKSurface.Create(gpu, true, info)) ?? SKSurface.Create(info);
    }

    public Vector2 Size { get; }
    public float PixelScale { get; }
    public int SeenIn { get; set; }

    /// <summary>In which round it was drawn ahead.</summary>
    public int Round { get; set; }
    public SKImage? Image { get; private set; }

    /// <summary>The part of the image that the sheet covers: its last pixels may stand out.</summary>
    public SKRect Part => new(0, 0, Size.X * PixelScale, Size.Y * PixelScale);

    public SKCanvas Begin()
    {
        // while somebody holds the last image, Skia copies the whole surface before anything is drawn
        look?.Dispose();
        Image?.Dispose();
        (look, Image) = (null, null);
        return surface.Canvas;
    }

    public void End() => Image = surface.Snapshot();

    /// <summary>An image of its own, which does not end with this one.</summary>
    public SKImage Copy()
    {
        using var pixels = SKBitmap.FromImage(Image);
        pixels.SetImmutable();
        return SKImage.FromBitmap(pixels);
    }

    /// <summary>The sheet as a texture in its own units, good until the next call.</summary>
    public SKShader Look(SKColorFilter? light)
    {
        look?.Dispose();
        look = Image!.ToShader(SKShaderTileMode.Clamp, SKShaderTileMode.Clamp, new SKSamplingOptions(SKFilterMode.Linear), SKMatrix.CreateScale(1 / PixelScale, 1 / PixelScale));
        if (light is null) return look;
        using var plain = look;
        return look = plain.WithColorFilter(light);
    }

    /// <summary>The sheet as a texture that fills a box, for the shader of another graphic. The caller gives it back.</summary>
    public SKShader? Texture(SKRect box) => Image?.ToShader(SKShaderTileMode.Clamp, SKShaderTileMode.Clamp, new SKSamplingOptions(SKFilterMode.Linear),
        SKMatrix.CreateScale(box.Width / Part.Width, box.Height / Part.Height));

    public void Dispose()
    {
        look?.Dispose();
        Image?.Dispose();
        surface.Dispose();
    }
}
