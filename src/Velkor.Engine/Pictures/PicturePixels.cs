using SkiaSharp;

namespace Velkor.Engine;

public enum PictureFormat { Png, Jpeg }

/// <summary>What can be read out of a picture. Rows count from the top.</summary>
public static class PicturePixels
{
    public static Color ReadPixel(this Picture picture, int x, int y)
    {
        if (x < 0 || y < 0 || x >= picture.Width || y >= picture.Height) throw new ArgumentOutOfRangeException(nameof(x), $"{x}, {y} lies outside of the picture.");
        return Read(picture, x, y, 1, 1)[0];
    }

    /// <summary>All pixels, row by row.</summary>
    public static Color[] ReadPixels(this Picture picture) => Read(picture, 0, 0, picture.Width, picture.Height);

    /// <summary>The picture as the content of a file, encoded off the scene thread.</summary>
    public static async Task<byte[]> Encode(this Picture picture, PictureFormat format, int quality = 90)
    {
        using var held = picture.Share();
        return await AppRun.Current.Outside.Run(() =>
        {
            using var data = held.Image!.Encode(format == PictureFormat.Png ? SKEncodedImageFormat.Png : SKEncodedImageFormat.Jpeg, quality);
            return data.ToArray();
        });
    }

    static unsafe Color[] Read(Picture picture, int x, int y, int width, int height)
    {
        var image = picture.Image ?? throw new ObjectDisposedException(nameof(Picture));
        var colors = new Color[width * height];
        fixed (Color* first = colors)
        {
            var info = new SKImageInfo(width, height, SKColorType.RgbaF32, SKAlphaType.Unpremul);
            if (!image.ReadPixels(info, (IntPtr)first, info.RowBytes, x, y)) throw new InvalidOperationException("The picture's pixels cannot be read.");
        }
        return colors;
    }
}
