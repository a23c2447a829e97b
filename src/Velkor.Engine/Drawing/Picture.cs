using SkiaSharp;

namespace Velkor.Engine;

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

    public int Width => pixels.Width;
    public int Height => pixels.Height;
    public long Bytes => 4L * Width * Height;

    /// <summary>Whether the file that this was decoded from holds more pixels.</summary>
    public bool IsReduced => pixels.IsReduced;

    /// <summary>Whether there is another handle of the same pixels.</summary>
    public bool IsShared => Handles > 1;
    internal int Handles => pixels.Users;
    public bool IsReleased => Volatile.Read(ref given) != 0;

    internal SKImage? Image => IsReleased ? null : pixels.Image;

    /// <summary>The same picture under a handle of its own.</summary>
    public Picture Share()
    {
        if (IsReleased || !pixels.TryTake()) throw new ObjectDisposedException(nameof(Picture));
        return new Picture(pixels);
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
