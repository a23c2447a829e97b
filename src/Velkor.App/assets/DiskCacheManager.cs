using Velkor.Marketing;
using Velkor.Settings;

namespace Velkor.Caching;

/// <summary>Owns the pictures that are kept on the disk, and clears what earlier versions left there.</summary>
public sealed class DiskCacheManager : StartupSingleton<DiskCacheManager>, IStartupSystemAsync
{
    const string ImageCacheFolder = "Cache/ImageCache";

    static readonly string[] formerFolders = ["ImageManager", "SoundManager"];

    /// <summary>None before the manager has started: pictures are then fetched and not kept.</summary>
    public LRUDiskCache? TextureDiskCache { get; private set; }

    static CacheMode Mode => AppSettings.GetValueForSetting<CacheMode>(AppSettings.CACHE_MODE_KEY);

    public async Task<bool> StartupAsync()
    {
        var run = AppRun.Current;
        if (TextureDiskCache is null)
        {
            TextureDiskCache = await LRUDiskCache.Open(Path.Combine(run.DataFolder, ImageCacheFolder), Mode);
            // the sizes may be set from outside, and come late
            if (SwrveManager.Instance is { IsSwrveReady: false } remote) remote.OnSwrveReady += () => TextureDiskCache.ChangeMode(Mode);
        }
        await run.Outside.Run(() =>
        {
            foreach (var folder in formerFolders.Select(name => Path.Combine(run.DataFolder, name)).Where(Directory.Exists))
            {
                Directory.Delete(folder, recursive: true);
                Directory.CreateDirectory(folder);
            }
        });
        return true;
    }
}
