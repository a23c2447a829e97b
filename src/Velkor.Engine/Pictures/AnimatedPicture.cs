using SkiaSharp;

namespace Velkor.Engine;

/// <summary>
/// A WebP or GIF file whose frames are decoded when they are asked for: only one is kept. Frames may be asked for on any thread; forward is
/// cheap, backward begins again at the last frame that stands for itself.
/// </summary>
public sealed class AnimatedPicture : IDisposable
{
    readonly Lock gate = new();
    readonly SKCodec codec;
    readonly SKBitmap frame;
    readonly SKCodecFrameInfo[] frames;
    int held = -1;
    bool isDisposed;

    /// <summary>Throws <see cref="InvalidDataException"/> when the content is no picture. A still one has a single frame.</summary>
    public AnimatedPicture(byte[] content)
    {
        codec = PictureDecoder.Open(content);
        frame = PictureDecoder.Allocate(PictureDecoder.ScreenInfo(codec, codec.Info.Size).WithAlphaType(SKAlphaType.Premul));
        frames = codec.FrameInfo;
        Length = frames.Sum(static info => info.Duration) / 1000.0;
    }

    public int Width => frame.Width;
    public int Height => frame.Height;
    public int FrameCount => Math.Max(1, frames.Length);

    /// <summary>Seconds from the first frame to the end of the last.</summary>
    public double Length { get; }

    /// <summary>The number of the frame that is seen after some seconds; the last one stays.</summary>
    public int IndexAt(double seconds)
    {
        var index = 0;
        for (var left = seconds * 1000; index < FrameCount - 1 && left >= frames[index].Duration; index++) left -= frames[index].Duration;
        return index;
    }

    /// <summary>A frame as a picture of its own, which the caller gives back.</summary>
    public Picture Frame(int index)
    {
        ArgumentOutOfRangeException.ThrowIfGreaterThanOrEqual((uint)index, (uint)FrameCount);
        lock (gate)
        {
            ObjectDisposedException.ThrowIf(isDisposed, this);
            if (held != index) Reach(index);
            // this copies the pixels; a copied bitmap would keep them until the garbage is collected, which may be minutes and a gigabyte later
            return new Picture(SKImage.FromBitmap(frame));
        }
    }

    void Reach(int index)
    {
        // A frame changes the one that it needs: go back until the needed one is held, or none is.
        var steps = new Stack<int>();
        for (var at = index; at >= 0 && at != held; at = frames.Length == 0 ? -1 : frames[at].RequiredFrame) steps.Push(at);
        while (steps.TryPop(out var at))
        {
            var needed = frames.Length == 0 ? -1 : frames[at].RequiredFrame;
            if (needed < 0) frame.Erase(SKColors.Transparent);
            var result = codec.GetPixels(frame.Info, frame.GetPixels(), new SKCodecOptions(at, needed));
            held = result == SKCodecResult.Success ? at : -1;
            if (held < 0) throw new InvalidDataException($"Frame {at} is damaged: {result}.");
        }
    }

    public void Dispose()
    {
        lock (gate)
        {
            isDisposed = true;
            codec.Dispose();
            frame.Dispose();
        }
    }
}
