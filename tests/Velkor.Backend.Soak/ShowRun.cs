/*
 * Draws the pictures for the given paths into a PNG grid of six square cells a row. Run gets each
 * picture from a PictureLibrary over a temporary folder, and Moments decodes it into one image, or
 * into up to six for a WebP. An unknown path becomes a null, which keeps its cell empty.
 */
using SkiaSharp;
using Velkor.Backend.Pictures;

namespace Velkor.Backend.Soak;

/// <summary>
/// Draws any pictures side by side, by the paths that the app asks for: "images/props/wheel.png". A film fills a row with its moments; what is unknown
/// leaves a gap.
/// </summary>
internal static class ShowRun
{
    const int Height = 480;
    const int Columns = 6;

    public static int Run(string file, string[] paths)
    {
        var folder = Directory.CreateTempSubdirectory("velkor-show-").FullName;
        var library = new PictureLibrary(folder);
        var pictures = paths.SelectMany(path => library.TryGet(path, out var made) ? Moments(made) : [null]).ToArray();
        // Rows are rounded up: 7 pictures give (7 + 5) / 6 = 2 rows, a sheet of 2880 by 960.
        using var surface = SKSurface.Create(new SKImageInfo(Columns * Height, (pictures.Length + Columns - 1) / Columns * Height));
        surface.Canvas.Clear(new SKColor(0xFF2A2B30));
        foreach (var (index, picture) in pictures.Index())
        {
            if (picture is null) continue;
            var place = SKRect.Create(index % Columns * Height, index / Columns * Height, Height, Height);
            // Leaves 8 pixels free on each side, so a picture of 960 by 480 is drawn at 464 by
            // 232.
            surface.Canvas.DrawImage(picture, SKRect.Inflate(place, -8, -8).AspectFit(new SKSize(picture.Width, picture.Height)), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
            picture.Dispose();
        }
        Directory.Delete(folder, recursive: true);
        using var sheet = surface.Snapshot();
        using var data = sheet.Encode(SKEncodedImageFormat.Png, 100);
        File.WriteAllBytes(file, data.ToArray());
        return 0;
    }

    static SKImage?[] Moments(PictureFile made)
    {
        if (made.ContentType != "image/webp") return [SKImage.FromEncodedData(made.Bytes.Span)];
        using var codec = SKCodec.Create(new MemoryStream(made.Bytes.ToArray()));
        using var frame = new SKBitmap(codec.Info.WithColorType(SKColorType.Rgba8888));
        var moments = new List<SKImage>();
        for (var index = 0; index < codec.FrameCount; index++)
        {
            // Every frame is decoded, even those not kept, because a later one may build on the
            // pixels that an earlier one left in this bitmap.
            codec.GetPixels(frame.Info, frame.GetPixels(), new SKCodecOptions(index, codec.FrameInfo[index].RequiredFrame));
            // Spreads the picks evenly: of 24 frames it keeps 0, 4, 8, 12, 16 and 20; of 3 it
            // keeps all.
            if (index * Columns / codec.FrameCount >= moments.Count) moments.Add(SKImage.FromBitmap(frame));
        }
        return [.. moments];
    }
}
