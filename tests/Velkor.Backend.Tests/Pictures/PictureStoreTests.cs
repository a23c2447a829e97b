using SkiaSharp;
using Velkor.Backend.Pictures;
using Velkor.Backend.Worlds;
using Velkor.Engine;

namespace Velkor.Backend.Tests.Pictures;

public sealed class PictureStoreTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("pictures").FullName;
    readonly PictureStore store;

    public PictureStoreTests() => store = new PictureStore(WorldCatalogue.Of("pellan"), folder);

    public void Dispose() => Directory.Delete(folder, true);

    [Theory]
    [InlineData("images/players/pe0111001_lg.jpg", "image/jpeg", 736, 1024)]
    [InlineData("/images/players/pe0111001_head_b.jpg", "image/jpeg", 368, 512)]
    [InlineData("images/players/pe0111001_fdc_s.png", "image/png", 368, 512)]
    [InlineData("images/players/pe0111001_mfg.png", "image/png", 736, 1024)]
    [InlineData("images/players/pe0111001_figure.png", "image/png", 736, 1024)]
    [InlineData("images/team/logo-color-lightbg-small-club-var.png", "image/png", 128, 128)]
    [InlineData("images/league/logo-color-HBR-2017.png", "image/png", 480, 480)]
    [InlineData("images/designations/primary/position-sp.png", "image/png", 192, 192)]
    [InlineData("images/designations/secondary/position-sp-line.png", "image/png", 192, 192)]
    [InlineData("images/players/pe0111001_lg_b_de.jpg", "image/jpeg", 736, 1024)]
    [InlineData("images/packs/pack-pellan-mixed-3_s.png", "image/png", 320, 480)]
    [InlineData("images/packs/pack-pellan-mixed-0_s.png", "image/png", 320, 480)]
    [InlineData("images/packs/pack-pe011s_s.png", "image/png", 320, 480)]
    [InlineData("images/store/products/gems-3.png", "image/png", 480, 480)]
    [InlineData("images/props/wheel.png", "image/png", 480, 480)]
    [InlineData("images/props/pass.png", "image/png", 480, 480)]
    [InlineData("images/props/back-pellan_s.png", "image/png", 184, 256)]
    [InlineData("images/sets/set-pe01.png", "image/png", 960, 600)]
    [InlineData("images/avatars/avatar-pe200_lg.png", "image/png", 512, 512)]
    [InlineData("images/awards/trophy-pe07-s@2x.png", "image/png", 192, 192)]
    [InlineData("images/news/header-opening-day.jpg", "image/jpeg", 1200, 675)]
    [InlineData("images/collectibles/vfx/mask/mask-diamonds.jpg", "image/jpeg", 368, 512)]
    [InlineData("images/collectibles/vfx/mask/ground-pe0111001.jpg", "image/jpeg", 368, 512)]
    public void Each_kind_of_picture_is_drawn_in_its_size(string path, string contentType, int width, int height)
    {
        Assert.True(store.TryGet(path, out PictureFile file));
        Assert.Equal(contentType, file.ContentType);
        using SKBitmap picture = SKBitmap.Decode(file.Bytes.Span);
        Assert.Equal((width, height), (picture.Width, picture.Height));
        Assert.True(picture.Pixels.Distinct().Take(3).Count() == 3, "The picture is empty");
    }

    [Fact]
    public void A_film_moves_and_has_its_sound_beside_it()
    {
        Assert.True(store.TryGet("videos/players/pe3118001_sd.mp4", out PictureFile film));
        using var frames = new AnimatedPicture(film.Bytes.ToArray());
        Assert.Equal((368, 512), (frames.Width, frames.Height));
        Assert.InRange(frames.Length, 2, 3);
        Assert.NotEqual(frames.Frame(0).ReadPixel(184, 200), frames.Frame(frames.FrameCount / 3).ReadPixel(184, 200));

        Assert.True(store.TryGet("videos/players/pe3118001_sd.wav", out PictureFile sound));
        Assert.Equal(frames.Length, (sound.Bytes.Length - 44) / (2 * 22_050.0), 0.1);
    }

    [Theory]
    [InlineData("")]
    [InlineData("videos/players/pe0111001_sd.mp4")]
    [InlineData("images/players/")]
    [InlineData("images/players/pe0111001")]
    [InlineData("images/players/pe0111001_xl.jpg")]
    [InlineData("images/players/nobody_lg.jpg")]
    [InlineData("images/designations/secondary/position-sp.png")]
    [InlineData("images/players/../team/logo-color-club-var.png")]
    [InlineData("images/news/header-zenquo-missions.jpg")]
    [InlineData("images/news/header-../../x.jpg")]
    [InlineData("images/news/header-a\\..\\b.jpg")]
    [InlineData("../secrets.json")]
    public void Other_paths_lead_nowhere(string path)
    {
        Assert.False(store.TryGet(path, out _));
        Assert.Empty(Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories));
    }

    [Fact]
    public void A_picture_that_many_ask_for_is_drawn_once_and_kept()
    {
        const string path = "images/players/pe0111002_head.jpg";
        var answers = new PictureFile[16];
        Parallel.For(0, answers.Length, i => store.TryGet(path, out answers[i]));
        Assert.Single(answers.Select(answer => answer.ETag).Distinct());

        string kept = Assert.Single(Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories));
        File.WriteAllText(kept, "from disk");
        Assert.True(new PictureStore(WorldCatalogue.Of("pellan"), folder).TryGet(path, out PictureFile again));
        Assert.Equal("from disk"u8, again.Bytes.Span);

        // An empty file is what a power cut leaves.
        File.WriteAllText(kept, "");
        Assert.True(store.TryGet(path, out again));
        Assert.Equal(answers[0].ETag, again.ETag);
    }

    [Fact]
    public void The_oldest_pictures_make_room_when_the_folder_is_full()
    {
        const int most = 400_000;
        var small = new PictureStore(WorldCatalogue.Of("pellan"), folder, Assert.Fail, most);
        for (int card = 1; card <= 20; card++)
            Assert.True(small.TryGet($"images/players/pe0111{card:000}_head.jpg", out _));

        FileInfo[] kept = new DirectoryInfo(folder).GetFiles("*", SearchOption.AllDirectories);
        Assert.InRange(kept.Sum(file => file.Length), most / 2, most);
        Assert.Contains("pe0111020_head.jpg", kept.Select(file => file.Name));
        Assert.DoesNotContain("pe0111001_head.jpg", kept.Select(file => file.Name));
    }

    [Fact]
    public void What_another_build_drew_goes_only_when_it_was_long_unused()
    {
        string busy = Directory.CreateDirectory(Path.Combine(folder, "drawn-busy")).FullName;
        string old = Directory.CreateDirectory(Path.Combine(folder, "drawn-old")).FullName;
        Directory.SetLastWriteTimeUtc(old, Directory.GetLastWriteTimeUtc(busy).AddDays(-30));

        _ = new PictureStore(WorldCatalogue.Of("pellan"), folder);

        Assert.True(Directory.Exists(busy));
        Assert.False(Directory.Exists(old));
    }

    [Fact]
    public void A_picture_that_failed_once_is_tried_again()
    {
        store.TryGet("images/players/pe0111001_head.jpg", out _);
        string players = Path.GetDirectoryName(Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories).Single())!;
        // A folder in the file's place makes keeping it fail, and at first the report of that, too.
        Directory.CreateDirectory(Path.Combine(players, "pe0111002_head.jpg"));
        int reports = 0;
        var unlucky = new PictureStore(WorldCatalogue.Of("pellan"), folder, _ => Assert.NotEqual(1, ++reports));

        Assert.ThrowsAny<Exception>(() => unlucky.TryGet("images/players/pe0111002_head.jpg", out _));
        Assert.True(unlucky.TryGet("images/players/pe0111002_head.jpg", out _));
    }

    [Theory]
    [InlineData("images/players/pe0111001_head.jpg")]
    [InlineData("images/team/logo-color-realm-ze-mir.png")]
    [InlineData("images/sets/set-to01.png")]
    [InlineData("images/props/back-zenquo.png")]
    public void The_library_has_the_pictures_of_all_editions(string path) => Assert.True(new PictureLibrary(folder).TryGet(path, out _));

    [Theory]
    [InlineData("pellan")]
    [InlineData("zenquo")]
    public void Every_design_can_be_drawn_in_every_printing_and_no_two_cards_look_the_same(string edition)
    {
        World world = WorldCatalogue.Of(edition);
        var cards = new PictureStore(world, folder, Assert.Fail);
        Card[] samples = [.. world.Sets.SelectMany(set => set.Variants).DistinctBy(variant => (variant.Wave.Set.Design, variant.Parallel)).Select(variant => variant.Cards[0])];
        var tags = new string[samples.Length];
        Parallel.For(0, samples.Length, i =>
        {
            Assert.True(cards.TryGet($"images/players/{samples[i].Image}_head.jpg", out PictureFile file));
            tags[i] = file.ETag;
        });
        Assert.Equal(tags.Length, tags.Distinct().Count());
    }
}
