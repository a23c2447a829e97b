using SkiaSharp;
using Velkor.Backend.Pictures;

namespace Velkor.Backend.Soak;

/// <summary>Draws any pictures side by side, by the paths that the app asks for: "images/props/wheel.png". What is unknown leaves a gap.</summary>
internal static class ShowRun
{
    const int Height = 480;
    const int Columns = 6;

    public static int Run(string file, string[] paths)
    {
        var folder = Directory.CreateTempSubdirectory("velkor-show-").FullName;
        var library = new PictureLibrary(folder);
        using var surface = SKSurface.Create(new SKImageInfo(Columns * Height, (paths.Length + Columns - 1) / Columns * Height));
        surface.Canvas.Clear(new SKColor(0xFF2A2B30));
        for (var index = 0; index < paths.Length; index++)
        {
            if (!library.TryGet(paths[index], out var made)) continue;
            using var picture = SKImage.FromEncodedData(made.Bytes.Span);
            var place = SKRect.Create(index % Columns * Height, index / Columns * Height, Height, Height);
            surface.Canvas.DrawImage(picture, SKRect.Inflate(place, -8, -8).AspectFit(new SKSize(picture.Width, picture.Height)), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
        }
        Directory.Delete(folder, recursive: true);
        using var sheet = surface.Snapshot();
        using var data = sheet.Encode(SKEncodedImageFormat.Png, 100);
        File.WriteAllBytes(file, data.ToArray());
        return 0;
    }
}
