using SkiaSharp;

namespace Velkor.Engine;

/// <summary>What lies beyond the edge of a picture for a shader.</summary>
public enum Wrap { Clamp, Repeat, Mirror }

/// <summary>
/// A counted handle of a decoded picture. Whoever holds one gives it back with <see cref="Dispose"/>; the pixels go with the last handle. A
/// handle that was given back still answers its size and draws nothing.
/// </summary>
public sealed class Picture : IDisposable
{
    readonly Pixels pixels;
    int given;

    Picture(Pixels pixels) => this.pixels = pixels;

    internal Picture(SKImage image, bool isReduced = false) : this(new Pixels(image, isReduced)) { }

    /// <summary>A picture that code draws once.</summary>
    public static Picture Draw(int width, int height, Action<SKCanvas> draw)
    {
        using var surface = SKSurface.Create(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        draw(surface.Canvas);
        return new Picture(surface.Snapshot());
    }

    public int Width => pixels.Width;
    public int Height => pixels.Height;
    public long Bytes => 4L * Width * Height;

    /// <summary>Whether the file that this was decoded from holds more pixels.</summary>
    public bool IsReduced => pixels.IsReduced;

    /// <summary>Stands for the pixels: the same object for all handles of them.</summary>
    public object Identity => pixels;

    /// <summary>Whether there is another handle of the same pixels.</summary>
    public bool IsShared => Handles > 1;
    internal int Handles => pixels.Users;
    public bool IsReleased => Volatile.Read(ref given) != 0;

    /// <summary>What a shader reads to the left and right of this picture. It holds for this handle, and for those shared from it later.</summary>
    public Wrap WrapX { get; set; }

    /// <summary>What a shader reads above and below.</summary>
    public Wrap WrapY { get; set; }

    /// <summary>Whether the pixels have been drawn already.</summary>
    internal bool IsDrawn { get => pixels.IsDrawn; set => pixels.IsDrawn = value; }

    internal SKImage? Image => IsReleased ? null : pixels.Image;

    /// <summary>Its colours, mixed together into as many fields, row by row from the upper left.</summary>
    public Color[] Sample(int columns, int rows)
    {
        using var few = new SKBitmap(columns, rows);
        few.Erase(SKColors.Transparent);
        using (var canvas = new SKCanvas(few))
            if (Image is { } image) canvas.DrawImage(image, new SKRect(0, 0, columns, rows), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
        return [.. few.Pixels.Select(Color.FromBytes)];
    }

    /// <summary>The same picture under a handle of its own.</summary>
    public Picture Share()
    {
        if (IsReleased || !pixels.TryTake()) throw new ObjectDisposedException(nameof(Picture));
        return new Picture(pixels) { WrapX = WrapX, WrapY = WrapY };
    }

    public void Dispose()
    {
        if (Interlocked.Exchange(ref given, 1) == 0) pixels.GiveBack();
    }

    sealed class Pixels(SKImage image, bool isReduced)
    {
        int users = 1;
        public readonly int Width = image.Width, Height = image.Height;
        public SKImage Image => image;
        public bool IsReduced => isReduced;
        public int Users => Volatile.Read(ref users);
        public bool IsDrawn { get; set; }

        public bool TryTake()
        {
            while (true)
            {
                var now = Volatile.Read(ref users);
                if (now == 0) return false;
                if (Interlocked.CompareExchange(ref users, now + 1, now) == now) return true;
            }
        }

        public void GiveBack()
        {
            if (Interlocked.Decrement(ref users) == 0) image.Dispose();
        }
    }
}
