using SkiaSharp;
using Velkor.Caching;
using Velkor.Engine;
using Velkor.Textures;

namespace Velkor.App.Tests;

public sealed class TextureFetchTests : PictureTest
{
    [Fact]
    public void Views_of_one_picture_share_one_load_and_what_they_give_back_stays_at_hand()
    {
        Pictures.Files["a.png"] = Draw(8, 4, SKColors.Red);
        var both = new[] { Textures.FetchTextureAsync(Host + "a.png"), Textures.FetchTextureAsync(Host + "a.png") };
        var (first, second) = (Await(both[0]).Texture!, Await(both[1]).Texture!);
        Assert.NotSame(first, second);
        Textures.FreeTexture(Host + "a.png", first);
        Assert.Equal((8, 4, false), (second.Width, second.Height, second.IsReleased));
        Textures.FreeTexture(Host + "a.png", second);

        var again = Textures.FetchTextureAsync(Host + "a.png");
        Assert.True(again.IsCompleted);
        Assert.Equal(new Color(1, 0, 0), again.Result.Texture!.ReadPixel(0, 0));
        Assert.Single(Pictures.Asked);
    }

    [Fact]
    public void A_picture_is_decoded_for_its_room_and_anew_for_a_larger_one()
    {
        Pictures.Files["large.png"] = Draw(400, 200, SKColors.Red);
        Assert.Equal(100, Fetch("large.png", new PictureSize(100, 50)).Texture!.Width);
        Assert.Equal(100, Fetch("large.png", new PictureSize(110, 50)).Texture!.Width);
        Assert.Equal(300, Fetch("large.png", new PictureSize(300, 150)).Texture!.Width);
        Assert.Equal(400, Fetch("large.png", new PictureSize(4000, 2000)).Texture!.Width);
        Assert.Equal(400, Fetch("large.png").Texture!.Width);
        Assert.Single(Pictures.Asked);
    }

    public static TheoryData<string, Func<byte[], byte[]>> Damages => new()
    {
        { "cut off", file => file[..(file.Length / 2)] },
        { "cut off just behind the picture", file => file[..^45] },
        { "altered", file => [.. file[..(file.Length / 2)], (byte)~file[file.Length / 2], .. file[(file.Length / 2 + 1)..]] },
        { "empty", _ => [] },
        { "no picture", _ => "<html>Sign in to this network</html>"u8.ToArray() },
    };

    [Theory]
    [MemberData(nameof(Damages))]
    public void A_damaged_file_is_fetched_again_and_replaced(string damage, Func<byte[], byte[]> harm)
    {
        var picture = Pictures.Files["a.jpg"] = Draw(64, 64, SKColors.Red, SKEncodedImageFormat.Jpeg);
        Assert.NotNull(Fetch("a.jpg").Texture);
        var file = Path.Combine(CacheFolder, "a.jpg");
        Await(() => File.Exists(file));
        var whole = File.ReadAllBytes(file);
        Assert.Equal(picture, whole[..picture.Length]);

        Start();
        var written = File.GetLastWriteTimeUtc(file);
        Assert.NotNull(Fetch("a.jpg").Texture);
        Assert.True(Pictures.Asked.Count == 1 && File.GetLastWriteTimeUtc(file) == written, "A hit on the disk asks nobody and writes nothing.");

        File.WriteAllBytes(file, harm(whole));
        Start();
        Assert.NotNull(Fetch("a.jpg").Texture);
        Assert.True(Pictures.Asked.Count == 2, $"The file was {damage}.");
        Await(() => File.Exists(file) && File.ReadAllBytes(file).AsSpan().SequenceEqual(whole));
    }

    [Fact]
    public void Another_build_does_not_show_pictures_as_an_earlier_one_drew_them()
    {
        Pictures.Files["a.png"] = Draw(8, 4, SKColors.Red);
        Assert.NotNull(Fetch("a.png").Texture);
        Await(() => File.Exists(Path.Combine(CacheFolder, "a.png")));
        DiskCacheManager.PicturesOf.p_Value = "an earlier one";
        Pictures.Files["a.png"] = Draw(8, 4, SKColors.Blue);
        Start();
        Assert.Equal(new Color(0, 0, 1), Fetch("a.png").Texture!.ReadPixel(0, 0));
    }

    [Fact]
    public void What_is_no_picture_is_neither_shown_nor_kept()
    {
        Pictures.Files["page.png"] = "<html>Sign in to this network</html>"u8.ToArray();
        Assert.Equal(default, Fetch("page.png") with { Error = null });
        Assert.Equal("HTTP 404 Not Found", Fetch("missing.png").Error);
        Assert.Equal("Invalid URL", Await(Textures.FetchTextureAsync("")).Error);
        Assert.Empty(Directory.GetFiles(CacheFolder));
        Pictures.Files["page.png"] = Draw(2, 2, SKColors.Red);
        Assert.NotNull(Fetch("page.png").Texture);
    }

    [Fact]
    public void The_same_picture_under_another_address_is_not_downloaded_again()
    {
        Pictures.Files["a.png"] = Pictures.Files["b.png"] = Draw(2, 2, SKColors.Red);
        Pictures.Files["c.png"] = Draw(2, 2, SKColors.Blue);
        var picture = Fetch("a.png", checkHash: true).Texture!;
        Assert.Equal(["a.png", "a.png"], Pictures.Asked);
        var same = Fetch("b.png", checkHash: true).Texture!;
        Assert.Equal(["a.png", "a.png", "b.png"], Pictures.Asked);
        Textures.FreeTexture(Host + "a.png", picture);
        Assert.Equal(new Color(1, 0, 0), same.ReadPixel(0, 0));
        Textures.FreeTexture(Host + "b.png", same);
        Assert.Equal(new Color(0, 0, 1), Fetch("c.png", checkHash: true).Texture!.ReadPixel(0, 0));
    }

    [Fact]
    public void Fetches_wait_for_their_turn_and_those_that_gave_up_let_the_others_pass()
    {
        for (var i = 0; i < 30; i++) Pictures.Files[$"{i}.png"] = Draw(2, 2, SKColors.Red);
        var limit = TextureManager.DetermineMaxNumRequests(MemoryManager.GetDeviceMemoryLevel());
        Pictures.Hold();
        using var gone = new CancellationTokenSource();
        var early = Enumerable.Range(0, limit).Select(i => Textures.FetchTextureAsync($"{Host}{i}.png", gone.Token)).ToList();
        var given = Enumerable.Range(limit, 10).Select(i => Textures.FetchTextureAsync($"{Host}{i}.png", gone.Token)).ToList();
        var last = Textures.FetchTextureAsync(Host + "29.png");
        Await(() => Pictures.Asked.Count == limit);
        gone.Cancel();
        Await(() => early.TrueForAll(fetch => fetch.IsCompleted));
        Pictures.Release();
        Assert.NotNull(Await(last).Texture);
        Assert.All(early, fetch => Assert.Equal(TextureResult.Cancelled, fetch.Result));
        Assert.All(given, fetch => Assert.Equal(default, fetch.Result));
        Assert.Equal(limit + 1, Pictures.Asked.Count);
    }
}
