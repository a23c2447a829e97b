/*
 * Makes a short looping sample, an animated WebP and a matching wave file, without any stored
 * media. Both are computed from the same bounce count and bounce length, 3 times 0.8 or 2.4
 * seconds, so a change to those constants keeps picture and tone together. The picture is encoded
 * in a task, while the sound is computed on the caller's thread.
 */
using SkiaSharp;

namespace Velkor.Developer;

/// <summary>A film made by code: a ball that bounces, with a tone at each bounce.</summary>
static class SampleFilm
{
    const int Side = 240, FramesPerSecond = 20, Bounces = 3;
    const double BounceSeconds = 0.8;

    public static Task<byte[]> Picture(CancellationToken token) => AppRun.Current.Outside.Run(() =>
    {
        var frames = new List<SKWebpEncoderFrame>();
        var bitmaps = new List<SKBitmap>();
        for (var i = 0; i < Bounces * BounceSeconds * FramesPerSecond; i++)
        {
            var frame = new SKBitmap(Side, Side);
            bitmaps.Add(frame);
            Draw(frame, i / (double)FramesPerSecond);
            frames.Add(new SKWebpEncoderFrame(frame, TimeSpan.FromSeconds(1.0 / FramesPerSecond)));
        }
        using var film = SKWebpEncoder.EncodeAnimated([.. frames], new SKWebpEncoderOptions(SKWebpEncoderCompression.Lossy, 80));
        // Released only after encoding, since the frames are made from these bitmaps.
        foreach (var bitmap in bitmaps) bitmap.Dispose();
        return film!.ToArray();
    }, token);

    static void Draw(SKBitmap frame, double seconds)
    {
        var share = (float)(seconds % BounceSeconds / BounceSeconds);
        // A parabola that is 0 at both ends of a bounce and 1 in the middle; a quarter of the way
        // through it is 0.75. The ball's centre thus moves between 168 and 58.
        var height = 4 * share * (1 - share);
        using var canvas = new SKCanvas(frame);
        canvas.Clear(new SKColor(0x1B, 0x16, 0x30));
        using var paint = new SKPaint { IsAntialias = true, Color = new SKColor(0, 0, 0, 120) };
        // Half the shadow's width: 44 with the ball on the ground, 26 at its highest.
        var width = 44 - 18 * height;
        canvas.DrawOval(Side / 2f, 204, width, 8, paint);
        paint.Color = new SKColor(0xC8, 0xF0, 0x4B);
        canvas.DrawCircle(Side / 2f, 168 - 110 * height, 32, paint);
    }

    /// <summary>A wave file with a plucked tone for each bounce.</summary>
    public static byte[] Sound()
    {
        const int Rate = 24_000, Count = (int)(Bounces * BounceSeconds * Rate);
        using var memory = new MemoryStream();
        using var writer = new BinaryWriter(memory);
        // Written as bytes, because a string would get a length in front of it and spoil the
        // header.
        writer.Write("RIFF"u8);
        writer.Write(36 + Count * 2);
        writer.Write("WAVEfmt "u8);
        writer.Write(16);
        // Two 16-bit fields in one little-endian number: the low half is the format, the high half
        // the channel count.
        writer.Write((1 << 16) | 1); // one channel of whole numbers
        writer.Write(Rate);
        writer.Write(Rate * 2);
        writer.Write((16 << 16) | 2);
        writer.Write("data"u8);
        writer.Write(Count * 2);
        for (var i = 0; i < Count; i++)
        {
            // Sample 24000 is at 1.0 second: bounce 1, 0.2 seconds after its start.
            var (bounce, since) = ((int)(i / (BounceSeconds * Rate)), i / (double)Rate % BounceSeconds);
            // The tones are 330, 440 and 550 Hz. Each has faded to under a thousandth when the
            // next begins, and 9000 stays well within a short.
            writer.Write((short)(9000 * Math.Exp(-9 * since) * Math.Sin(2 * Math.PI * (330 + 110 * bounce) * since)));
        }
        return memory.ToArray();
    }
}
