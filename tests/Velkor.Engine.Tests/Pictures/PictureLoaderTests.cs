using System.Buffers.Binary;
using System.Numerics;
using SkiaSharp;

namespace Velkor.Engine.Tests;

public sealed class PictureLoaderTests : EngineTest
{
    /// <summary>Red above left, green above right, blue below left, white below right.</summary>
    static byte[] Corners(SKEncodedImageFormat format, int width = 64, int height = 32)
    {
        using var bitmap = new SKBitmap(width, height);
        using (var canvas = new SKCanvas(bitmap))
        {
            canvas.Clear(SKColors.White);
            canvas.DrawRect(0, 0, width / 2, height / 2, new SKPaint { Color = SKColors.Red });
            canvas.DrawRect(width / 2, 0, width / 2, height / 2, new SKPaint { Color = SKColors.Lime });
            canvas.DrawRect(0, height / 2, width / 2, height / 2, new SKPaint { Color = SKColors.Blue });
        }
        using var data = bitmap.Encode(format, 100);
        return data.ToArray();
    }

    static char Nearest(Color color) => (color.R > 0.6, color.G > 0.6, color.B > 0.6) switch
    {
        (true, false, false) => 'r',
        (false, true, false) => 'g',
        (false, false, true) => 'b',
        (true, true, true) => 'w',
        _ => '?',
    };

    static string LookOf(Picture picture)
    {
        var (x, y) = (picture.Width / 4, picture.Height / 4);
        return string.Concat(new[] { (x, y), (x * 3, y), (x, y * 3), (x * 3, y * 3) }.Select(at => Nearest(picture.ReadPixel(at.Item1, at.Item2))));
    }

    [Theory]
    [InlineData(SKEncodedImageFormat.Png, 0, 0, 64, 32)]
    [InlineData(SKEncodedImageFormat.Jpeg, 0, 0, 64, 32)]
    [InlineData(SKEncodedImageFormat.Webp, 0, 0, 64, 32)]
    [InlineData(SKEncodedImageFormat.Png, 20, 5, 20, 10)]
    [InlineData(SKEncodedImageFormat.Jpeg, 20, 5, 20, 10)]
    [InlineData(SKEncodedImageFormat.Webp, 0, 8, 16, 8)]
    [InlineData(SKEncodedImageFormat.Jpeg, 1000, 0, 64, 32)]
    public void A_picture_comes_as_large_as_it_is_shown(SKEncodedImageFormat format, int width, int height, int expectedWidth, int expectedHeight)
    {
        using var picture = Await(PictureLoader.Load(Corners(format), width, height)).Picture;
        Assert.Equal((expectedWidth, expectedHeight, "rgbw"), (picture!.Width, picture.Height, LookOf(picture)));
    }

    [Theory]
    [InlineData(1, "rgbw")]
    [InlineData(2, "grwb")]
    [InlineData(3, "wbgr")]
    [InlineData(4, "bwrg")]
    [InlineData(5, "rbgw")]
    [InlineData(6, "brwg")]
    [InlineData(7, "wgbr")]
    [InlineData(8, "gwrb")]
    public void A_photograph_stands_upright_at_any_size(byte orientation, string look)
    {
        var jpeg = Corners(SKEncodedImageFormat.Jpeg);
        byte[] exif = [0xFF, 0xE1, 0, 34, .. "Exif\0\0MM\0*\0\0\0\u0008"u8, 0, 1, 1, 0x12, 0, 3, 0, 0, 0, 1, 0, orientation, 0, 0, 0, 0, 0, 0];
        byte[] turned = [.. jpeg[..2], .. exif, .. jpeg[2..]];
        foreach (var size in new[] { 64, 40 })
        {
            using var picture = PictureLoader.Decode(turned, orientation < 5 ? size : 0, orientation < 5 ? 0 : size).Picture!;
            Assert.Equal(orientation < 5 ? (size, size / 2) : (size / 2, size), (picture.Width, picture.Height));
            Assert.Equal(look, LookOf(picture));
        }
    }

    [Fact]
    public void Fine_detail_becomes_its_mean_when_a_picture_shrinks()
    {
        using var bitmap = new SKBitmap(256, 256);
        for (var y = 0; y < 256; y++)
            for (var x = 0; x < 256; x++) bitmap.SetPixel(x, y, (x + y) % 2 == 0 ? SKColors.White : SKColors.Black);
        using var data = bitmap.Encode(SKEncodedImageFormat.Png, 100);
        using var picture = PictureLoader.Decode(data.ToArray(), 32, 32).Picture!;
        Assert.All(picture.ReadPixels(), color => Assert.InRange(color.G, 0.45f, 0.55f));
    }

    [Fact]
    public void What_is_no_whole_picture_says_why()
    {
        var png = Corners(SKEncodedImageFormat.Png);
        var huge = new byte[200];
        "BM"u8.CopyTo(huge);
        BinaryPrimitives.WriteInt32LittleEndian(huge.AsSpan(10), 54);
        BinaryPrimitives.WriteInt32LittleEndian(huge.AsSpan(14), 40);
        BinaryPrimitives.WriteInt32LittleEndian(huge.AsSpan(18), 30_000);
        BinaryPrimitives.WriteInt32LittleEndian(huge.AsSpan(22), 30_000);
        huge[26] = 1;
        huge[28] = 24;
        foreach (var (content, reason) in new[] { ([], "no picture"), ("<html>"u8.ToArray(), "no picture"), (png[..(png.Length / 2)], "damaged"), (png[..20], "no picture"), (huge, "too large") })
        {
            var result = Await(PictureLoader.Load(content));
            Assert.Null(result.Picture);
            Assert.Contains(reason, result.Error);
        }
    }

    [Fact]
    public void Pixels_survive_encoding_with_their_alpha()
    {
        using var bitmap = new SKBitmap(new SKImageInfo(2, 1, SKColorType.Rgba8888, SKAlphaType.Unpremul));
        bitmap.SetPixel(0, 0, new SKColor(255, 0, 0, 51));
        bitmap.SetPixel(1, 0, SKColors.Transparent);
        using var picture = new Picture(SKImage.FromBitmap(bitmap));
        using var again = PictureLoader.Decode(Await(picture.Encode(PictureFormat.Png))).Picture!;
        Assert.Equal(["FF000033", "00000000"], again.ReadPixels().Select(color => color.ToHex()));
        Assert.Throws<ArgumentOutOfRangeException>(() => again.ReadPixel(2, 0));
        again.Dispose();
        Assert.Throws<ObjectDisposedException>(() => again.ReadPixel(0, 0));
    }

    [Fact]
    public void A_part_of_the_stage_can_be_kept_as_a_picture()
    {
        Stage.Root.New("box").At(Point.BottomLeft, 100, 50, 10, 20).Add<Panel>().Color = new Color(0, 0, 1);
        using var picture = Await(Stage.Capture(new Vector2(0, 20), new Vector2(60, 50)));
        Assert.Equal((60, 50), (picture.Width, picture.Height));
        Assert.Equal((Color.Black, new Color(0, 0, 1)), (picture.ReadPixel(8, 0), picture.ReadPixel(12, 0)));
        Assert.Equal(new Color(0, 0, 1), picture.ReadPixel(59, 49));
    }

    [Fact]
    public void An_animated_picture_gives_its_frames_by_time_and_in_any_order()
    {
        var colors = new[] { SKColors.Red, SKColors.Lime, SKColors.Blue };
        var frames = colors.Select(color =>
        {
            var frame = new SKBitmap(16, 16);
            frame.Erase(SKColors.White);
            frame.Erase(color, new SKRectI(4, 4, 12, 12)); // so that later frames may store only what has changed
            return new SKWebpEncoderFrame(frame, TimeSpan.FromMilliseconds(100));
        }).ToArray();
        using var data = SKWebpEncoder.EncodeAnimated(frames, new SKWebpEncoderOptions(SKWebpEncoderCompression.Lossless, 100))!;
        using var animated = new AnimatedPicture(data.ToArray());
        Assert.Equal((16, 3, 0.3), (animated.Width, animated.FrameCount, animated.Length));
        Assert.Equal([0, 0, 1, 2, 2], new[] { -1, 0.05, 0.15, 0.25, 9 }.Select(animated.IndexAt));
        foreach (var index in new[] { 2, 0, 1, 1, 2 })
        {
            using var frame = animated.Frame(index);
            Assert.Equal(('w', "rgb"[index]), (Nearest(frame.ReadPixel(1, 1)), Nearest(frame.ReadPixel(8, 8))));
        }
        using var still = new AnimatedPicture(Corners(SKEncodedImageFormat.Png));
        using var only = still.Frame(0);
        Assert.Equal((1, "rgbw"), (still.FrameCount, LookOf(only)));
    }
}
