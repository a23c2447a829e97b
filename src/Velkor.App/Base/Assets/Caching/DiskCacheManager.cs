using Velkor.Marketing;
using Velkor.Settings;

namespace Velkor.Caching;

/// <summary>Owns the pictures that are kept on the disk, and clears what earlier versions left there.</summary>
public sealed class DiskCacheManager : StartupSingleton<DiskCacheManager>, IStartupSystemAsync
{
    const string ImageCacheFolder = "Cache/ImageCache";

    /// <summary>What web pages have left.</summary>
    const string PagesFolder = "HTTPCache";

    static readonly string[] formerFolders = ["ImageManager", "SoundManager"];

    /// <summary>The build of the app for which the kept pictures were drawn.</summary>
    internal static readonly PlayerPrefRecord<string> PicturesOf = new("PICTURES_OF_BUILD", "");

    /// <summary>None before the manager has started: pictures are then fetched and not kept.</summary>
    public LRUDiskCache? TextureDiskCache { get; private set; }

    static CacheMode Mode => AppSettings.GetValueForSetting<CacheMode>(AppSettings.CACHE_MODE_KEY);

    public async Task<bool> StartupAsync()
    {
        var run = AppRun.Current;
        if (TextureDiskCache is null)
        {
            var (folder, build) = (Path.Combine(run.DataFolder, ImageCacheFolder), $"{GetType().Module.ModuleVersionId:N}");
            // another build may draw the same pictures differently
            if (PicturesOf.p_Value != build && await run.Outside.Run(() => TryDelete(folder))) PicturesOf.p_Value = build;
            TextureDiskCache = await LRUDiskCache.Open(folder, Mode);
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

    static bool TryDelete(string folder)
    {
        try
        {
            if (Directory.Exists(folder)) Directory.Delete(folder, recursive: true);
            return true;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            AppRun.Current.Log.Warning($"Pictures of an earlier build stay for now: {exception.Message}");
            return false;
        }
    }

    /// <summary>Throws everything away that can be fetched anew. False when some of it is in use.</summary>
    public async Task<bool> Clear()
    {
        var pages = Path.Combine(AppRun.Current.DataFolder, PagesFolder);
        try
        {
            if (TextureDiskCache is { } cache) await cache.Empty();
            await AppRun.Current.Outside.Run(() =>
            {
                if (!Directory.Exists(pages)) return;
                Directory.Delete(pages, recursive: true);
                Directory.CreateDirectory(pages);
            });
            return true;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            AppRun.Current.Log.Warning($"The cache cannot be cleared: {exception.Message}");
            return false;
        }
    }
}
