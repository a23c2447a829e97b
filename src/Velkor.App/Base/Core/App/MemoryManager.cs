/*
 * Turns the system's low-memory notices into cleanups of the picture cache. StartupAsync
 * subscribes OnLowMemory, which lets Weigh adjust a criticality level from the time since the
 * previous notice, then starts CleanUp with the share for that level. CleaningUp is raised while a
 * cleanup runs; notices in that time are counted and logged, but neither weighed nor answered with
 * a second cleanup.
 */
using Velkor.Caching;

namespace Velkor;

/// <summary>How much memory the device has, as the picture caches see it.</summary>
public enum DeviceMemoryLevel { Low, MedLow, Med, High }

/// <summary>Frees memory when the system runs low on it, the more the sooner the warnings come after one another.</summary>
public sealed class MemoryManager : StartupSingleton<MemoryManager>, IStartupSystemAsync
{
    const int NUM_BYTES_IN_MEGABYTE = 1024 * 1024, HighestLevel = 3;
    const double CalmsDownAfter = 300;

    /// <summary>
    /// Indexed by the criticality level, so its last index must stay equal to HighestLevel.
    /// </summary>
    static readonly float[] shares = [0.5f, 0.75f, 0.9f, 1];

    double? lowMemoryEventTime;
    int lowMemoryCriticalityLevel, lowMemoryCriticalEventCount;

    /// <summary>While this is so, no further picture is fetched.</summary>
    public bool CleaningUp { get; private set; }

    public int LowMemoryEventCount { get; private set; }

    public async Task<bool> StartupAsync()
    {
        AppRun.Current.Stage.Notices.LowMemory += OnLowMemory;
        await Wait.NextFrame();
        return true;
    }

    /// <summary>
    /// The cast comes before the division and so keeps the fraction: 1,572,864 bytes give 1.5.
    /// </summary>
    public static float BytesToMegabytes(long bytes) => (float)bytes / NUM_BYTES_IN_MEGABYTE;

    public static long DeviceMegabytes => GC.GetGCMemoryInfo().TotalAvailableMemoryBytes / NUM_BYTES_IN_MEGABYTE;

    public static DeviceMemoryLevel GetDeviceMemoryLevel() => GetDeviceMemoryLevel(DeviceMegabytes);

    internal static DeviceMemoryLevel GetDeviceMemoryLevel(long megabytes) =>
        megabytes <= Threshold("LowDeviceMemory", 1000) ? DeviceMemoryLevel.Low
        : megabytes <= Threshold("MedLowDeviceMemory", 1500) ? DeviceMemoryLevel.MedLow
        : megabytes > Threshold("MedDeviceMemory", 200) ? DeviceMemoryLevel.High : DeviceMemoryLevel.Med;

    static int Threshold(string key, int fallback) => ConfigManager.Get(ConfigSection.Cache, key, fallback);

    void OnLowMemory()
    {
        LowMemoryEventCount++;
        var now = ExtendedTime.realtimeSinceStartup;
        if (lowMemoryEventTime is { } previous && !CleaningUp) Weigh(now - previous);
        // Stored even during a cleanup, so the next gap counts from the latest notice.
        lowMemoryEventTime = now;
        AppRun.Current.Log.Error($"Running low on memory #{LowMemoryEventCount}!");
        if (!CleaningUp) Routine.Start(this, _ => CleanUp(shares[lowMemoryCriticalityLevel]));
    }

    /// <summary>
    /// From level 0, two gaps under 30 seconds raise the level: notices at 0, 20 and 40 seconds
    /// reach level 1 with the third. Higher up it takes three gaps under 60. A gap over 300 lowers
    /// it by one; one in between changes nothing and keeps the count.
    /// </summary>
    void Weigh(double gap)
    {
        if (gap < (lowMemoryCriticalityLevel == 0 ? 30 : 60))
        {
            if (++lowMemoryCriticalEventCount < (lowMemoryCriticalityLevel == 0 ? 2 : 3)) return;
            lowMemoryCriticalityLevel = Math.Min(lowMemoryCriticalityLevel + 1, HighestLevel);
        }
        else if (gap > CalmsDownAfter) lowMemoryCriticalityLevel = Math.Max(lowMemoryCriticalityLevel - 1, 0);
        else return;
        lowMemoryCriticalEventCount = 0;
    }

    async Task CleanUp(float share)
    {
        var log = AppRun.Current.Log;
        var from = ExtendedTime.realtimeSinceStartup;
        CleaningUp = true;
        try
        {
            log.Warning(FormattableString.Invariant($"Cleaning up memory ({share * 100:0.##}%)..."));
            MemoryCacheManager.Instance?.Clear(share);
            var before = GC.GetTotalMemory(forceFullCollection: false);
            // Read before the wait, as a notice must not change it between the collection and the
            // report. Only above level 0 is a full collection forced and the size after it logged.
            var isCritical = lowMemoryCriticalityLevel > 0;
            // collecting everything takes many frames' time, so it happens elsewhere
            var after = await AppRun.Current.Outside.Run(() => GC.GetTotalMemory(isCritical));
            var sizes = FormattableString.Invariant($"{BytesToMegabytes(before):0.##}MB");
            if (isCritical) sizes += FormattableString.Invariant($" -> {BytesToMegabytes(after):0.##}MB");
            log.Warning(FormattableString.Invariant($"Cleaned up memory ({ExtendedTime.realtimeSinceStartup - from:0.000} secs), GC Alloc: {sizes}"));
        }
        finally
        {
            // Also reached when the cleanup throws; otherwise later notices would start none.
            CleaningUp = false;
        }
    }
}
