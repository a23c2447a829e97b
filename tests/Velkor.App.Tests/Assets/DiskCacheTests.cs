using Velkor.Caching;
using Velkor.Engine;

namespace Velkor.App.Tests;

public sealed class DiskCacheTests : AppRunTest
{
    const long Gigabyte = 1L << 30;
    static readonly byte[] megabyte = new byte[1 << 20];

    string Folder => Path.Combine(Run.DataFolder, "pictures");

    void Until(Func<bool> condition)
    {
        for (var i = 0; !condition() && i < 5000; i++)
        {
            Thread.Sleep(1);
            Step();
        }
        Assert.True(condition());
    }

    LRUDiskCache Open(long freeSpace = 10 * Gigabyte)
    {
        DeviceInfo.Current.FreeSpace = _ => freeSpace;
        var opening = LRUDiskCache.Open(Folder, CacheMode.Medium);
        Until(() => opening.IsCompleted);
        return opening.Result;
    }

    [Theory]
    [InlineData("../../escaped.png")]
    [InlineData("..")]
    [InlineData("..\\escaped.png")]
    [InlineData("C:escaped.png")]
    [InlineData(".hidden")]
    [InlineData("nul.png")]
    [InlineData("a.png?size=2")]
    [InlineData("")]
    public void Names_from_addresses_never_lead_out_of_the_folder(string key)
    {
        var cache = Open();
        cache.Add(key, [1, 2, 3]);
        Until(() => Directory.GetFiles(Folder) is [var file] && !file.EndsWith(".part", StringComparison.Ordinal));
        Assert.Equal(64, Path.GetFileName(Directory.GetFiles(Folder)[0]).Length);
        Until(() => cache.Read(key) is [1, 2, 3]);
    }

    [Fact]
    public void A_full_cache_is_trimmed_to_nine_tenths_by_the_last_access()
    {
        Settings("[Cache]\nMediumCacheModeSize = 10");
        Directory.CreateDirectory(Folder);
        for (var i = 0; i < 11; i++)
        {
            var file = Path.Combine(Folder, $"{i}.png");
            File.WriteAllBytes(file, megabyte);
            File.SetLastAccessTimeUtc(file, new DateTime(2026, 1, 1 + (i + 5) % 11));
        }
        var cache = Open();
        Until(() => cache.TotalSize < 9 * megabyte.Length);
        Assert.Equal(["0.png", "1.png", "2.png", "3.png", "4.png", "5.png", "9.png", "10.png"], Directory.GetFiles(Folder).Select(Path.GetFileName).OrderBy(name => int.Parse(name![..^4])));
    }

    [Fact]
    public void A_folder_that_somebody_has_deleted_is_filled_again()
    {
        var cache = Open();
        cache.Add("a.png", megabyte);
        Until(() => cache.Read("a.png") is not null);
        Directory.Delete(Folder, recursive: true);
        cache.Add("b.png", [1, 2, 3]);
        Until(() => cache.Read("b.png") is [1, 2, 3]);
        Assert.InRange(cache.TotalSize, 3, megabyte.Length / 2);
    }

    [Fact]
    public void A_disk_that_is_nearly_full_is_not_written_to()
    {
        var cache = Open(300L << 20);
        cache.Add("a.png", megabyte);
        Step(5);
        Assert.Equal(0, cache.TotalSize);
        Assert.Empty(Directory.GetFiles(Folder));
    }
}
