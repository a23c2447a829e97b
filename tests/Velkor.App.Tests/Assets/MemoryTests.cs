using Velkor.Caching;
using Velkor.Engine;

namespace Velkor.App.Tests;

public sealed class MemoryTests : AppRunTest
{
    static Picture Make(int width, int height)
    {
        using var bitmap = new SkiaSharp.SKBitmap(width, height);
        return PictureLoader.Decode(bitmap.Encode(SkiaSharp.SKEncodedImageFormat.Png, 90).ToArray()).Picture!;
    }

    [Fact]
    public void Pictures_that_are_shown_stay_and_the_others_go_by_their_last_use()
    {
        var memory = MemoryCacheManager.Create();
        memory.Init(4 * 400, 100);
        using var shown = Make(10, 10);
        Assert.True(memory.SaveToCache("shown", shown));
        foreach (var name in new[] { "a", "b", "c" })
        {
            using var picture = Make(10, 10);
            Assert.True(memory.SaveToCache(name, picture));
        }
        memory.GetTexture("a", default)!.Dispose();
        using (var more = Make(10, 10)) Assert.True(memory.SaveToCache("d", more));
        Assert.Null(memory.GetTexture("b", default));
        using (var large = Make(20, 20)) Assert.False(memory.SaveToCache("large", large));

        using (var again = Make(10, 10)) memory.SaveToCache("c", again);
        Lines.Clear();
        memory.Clear(0.5f);
        Assert.NotNull(memory.GetTexture("shown", default));
        Assert.Contains("MemoryCacheManager removed", Assert.Single(Lines).Text);
    }

    [Theory]
    [InlineData(1000, DeviceMemoryLevel.Low)]
    [InlineData(1200, DeviceMemoryLevel.MedLow)]
    [InlineData(4000, DeviceMemoryLevel.High)]
    public void Devices_are_ranked_by_their_memory(int megabytes, DeviceMemoryLevel level) => Assert.Equal(level, MemoryManager.GetDeviceMemoryLevel(megabytes));

    [Fact]
    public void Quick_warnings_free_more_and_a_long_pause_calms_down()
    {
        var start = MemoryManager.Create().StartupAsync();
        Step(2);
        Assert.True(start.IsCompletedSuccessfully);
        // seconds since the last warning, and the share that is freed
        foreach (var (gap, share) in new[] { (0, 50), (10, 50), (10, 75), (50, 75), (50, 75), (50, 90), (200, 90), (301, 75) })
        {
            Lines.Clear();
            Step(1, gap);
            Stage.Notices.ReportLowMemory();
            Step();
            Assert.Contains(Lines, line => line.Text.Contains($"Cleaning up memory ({share}%)..."));
            for (var i = 0; MemoryManager.Existing.CleaningUp && i < 5000; i++)
            {
                Thread.Sleep(1);
                Step(1, 0);
            }
        }
    }

    [Fact]
    public void Pixels_count_as_white_and_as_clear_by_their_thresholds()
    {
        Assert.False(new[] { new Color(0, 0, 0) }.HasAlphaPixels());
        Assert.True(new[] { new Color(0, 0, 0), new Color(1, 1, 1, 0.999f) }.HasAlphaPixels());
        using var clear = Make(2, 2);
        Assert.True(clear.HasAlphaPixels() && !clear.IsWhiteAtPoint(1, 1));
    }

    [Fact]
    public void Time_stamps_count_seconds_since_1970()
    {
        Assert.Equal(10, SystemUtils.DateTimeToUnixTimestamp(DateTime.UnixEpoch.AddSeconds(10.9)));
        var local = SystemUtils.UnixTimeStampToDateTime(1_000_000);
        Assert.Equal(1_000_000, SystemUtils.DateTimeToUnixTimestamp(local));
        Assert.Equal(SystemUtils.s_DeviceId, SystemUtils.s_DeviceId);
    }
}
