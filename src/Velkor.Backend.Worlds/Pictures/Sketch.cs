using SkiaSharp;

namespace Velkor.Backend.Pictures;

/// <summary>A picture that has not been drawn yet.</summary>
internal sealed record Sketch(int Width, int Height, SKEncodedImageFormat Format, Action<SKCanvas> Draw) : IDrawing
{
    const int jpegQuality = 88;

    public string ContentType => Format == SKEncodedImageFormat.Png ? "image/png" : "image/jpeg";

    public byte[] Encode()
    {
        bool opaque = Format == SKEncodedImageFormat.Jpeg;
        using SKSurface surface = SKSurface.Create(new SKImageInfo(Width, Height, SKColorType.Rgba8888, opaque ? SKAlphaType.Opaque : SKAlphaType.Premul));
        Draw(surface.Canvas);
        using SKPixmap? pixels = surface.PeekPixels();
        using SKData? data = opaque
            ? pixels?.Encode(new SKJpegEncoderOptions(jpegQuality))
            : pixels?.Encode(new SKPngEncoderOptions(SKPngEncoderFilterFlags.Sub, 5));
        return data?.ToArray() ?? throw new InvalidOperationException($"A picture of {Width} × {Height} could not be encoded");
    }
}
