using SkiaSharp;

namespace Velkor.Engine;

/// <summary>Turns an encoded picture into pixels: upright, in the screen's colours, at the size wanted.</summary>
static class PictureDecoder
{
    /// <summary>4096 × 4096, which takes 64 MB; a file of a few bytes can claim far more.</summary>
    const long MostPixels = 16 << 20;

    static readonly SKSamplingOptions smooth = new(SKFilterMode.Linear, SKMipmapMode.Linear);

    /// <summary>Throws <see cref="InvalidDataException"/> when the content is no whole picture.</summary>
    public static Picture Decode(byte[] content, int width, int height)
    {
        using var codec = Open(content);
        if (codec.EncodedFormat != SKEncodedImageFormat.Jpeg) Check(codec.Info);
        var isTurned = codec.EncodedOrigin >= SKEncodedOrigin.LeftTop;
        var full = Turn(codec.Info.Size, isTurned);
        var scale = width <= 0 && height <= 0 ? 1 : Math.Min(1, Math.Max((float)width / full.Width, (float)height / full.Height));
        var target = new SKSizeI(Math.Max(1, (int)MathF.Round(full.Width * scale)), Math.Max(1, (int)MathF.Round(full.Height * scale)));
        using var decoded = Read(codec, DecodedSize(codec, Turn(target, isTurned), scale));
        if (decoded.Info.Size == target && codec.EncodedOrigin == SKEncodedOrigin.TopLeft) return ToPicture(decoded, scale < 1);
        using var upright = Allocate(decoded.Info.WithSize(target.Width, target.Height));
        using var canvas = new SKCanvas(upright);
        canvas.SetMatrix(Uprighting(codec.EncodedOrigin, target.Width, target.Height));
        using var copy = new SKPaint { BlendMode = SKBlendMode.Src };
        canvas.DrawBitmap(decoded, SKRect.Create(Turn(target, isTurned)), smooth, copy);
        return ToPicture(upright, scale < 1);
    }

    public static SKCodec Open(byte[] content)
    {
        using var data = SKData.CreateCopy(content);
        return SKCodec.Create(data) ?? throw new InvalidDataException("The content is no picture.");
    }

    static void Check(SKImageInfo info)
    {
        if ((long)info.Width * info.Height > MostPixels) throw new InvalidDataException($"The picture is too large: {info.Width} × {info.Height}.");
    }

    public static SKBitmap Allocate(SKImageInfo info)
    {
        Check(info);
        var bitmap = new SKBitmap();
        if (bitmap.TryAllocPixels(info)) return bitmap;
        bitmap.Dispose();
        throw new InvalidDataException($"There is no memory for a picture of {info.Width} × {info.Height}.");
    }

    public static SKImageInfo ScreenInfo(SKCodec codec, SKSizeI size) => new(size.Width, size.Height, SKImageInfo.PlatformColorType,
        codec.Info.AlphaType == SKAlphaType.Opaque ? SKAlphaType.Opaque : SKAlphaType.Premul, SKColorSpace.CreateSrgb());

    static SKBitmap Read(SKCodec codec, SKSizeI size)
    {
        var bitmap = Allocate(ScreenInfo(codec, size));
        var result = codec.GetPixels(bitmap.Info, bitmap.GetPixels());
        if (result == SKCodecResult.Success) return bitmap;
        bitmap.Dispose();
        throw new InvalidDataException($"The picture is damaged: {result}.");
    }

    // Some formats decode to a fraction of their size at a fraction of the cost. The next larger eighth is asked for, so that no detail is lost.
    static SKSizeI DecodedSize(SKCodec codec, SKSizeI wanted, float scale)
    {
        var offered = codec.GetScaledDimensions(MathF.Ceiling(scale * 8) / 8);
        return offered.Width >= wanted.Width && offered.Height >= wanted.Height ? offered : codec.Info.Size;
    }

    static Picture ToPicture(SKBitmap bitmap, bool isReduced)
    {
        bitmap.SetImmutable(); // the image then shares the pixels
        return new Picture(SKImage.FromBitmap(bitmap), isReduced);
    }

    static SKSizeI Turn(SKSizeI size, bool isTurned) => isTurned ? new SKSizeI(size.Height, size.Width) : size;

    static SKMatrix Uprighting(SKEncodedOrigin origin, float width, float height) => origin switch
    {
        SKEncodedOrigin.TopRight => new SKMatrix(-1, 0, width, 0, 1, 0, 0, 0, 1),
        SKEncodedOrigin.BottomRight => new SKMatrix(-1, 0, width, 0, -1, height, 0, 0, 1),
        SKEncodedOrigin.BottomLeft => new SKMatrix(1, 0, 0, 0, -1, height, 0, 0, 1),
        SKEncodedOrigin.LeftTop => new SKMatrix(0, 1, 0, 1, 0, 0, 0, 0, 1),
        SKEncodedOrigin.RightTop => new SKMatrix(0, -1, width, 1, 0, 0, 0, 0, 1),
        SKEncodedOrigin.RightBottom => new SKMatrix(0, -1, width, -1, 0, height, 0, 0, 1),
        SKEncodedOrigin.LeftBottom => new SKMatrix(0, 1, 0, -1, 0, height, 0, 0, 1),
        _ => SKMatrix.Identity,
    };
}
