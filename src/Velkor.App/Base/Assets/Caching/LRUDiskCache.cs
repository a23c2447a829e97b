using System.Security.Cryptography;
using System.Text;
using System.Text.RegularExpressions;

namespace Velkor.Caching;

/// <summary>
/// Downloaded files in one flat folder, up to a total size. There is no index: what lies in the folder is the cache, and files go in the order
/// in which the system says that they were last read. It never fills a disk that is nearly full. For the scene thread, except where said.
/// </summary>
public sealed partial class LRUDiskCache
{
    /// <summary>Free disk space that is never written into.</summary>
    const long DefaultUnwritableSpace = 300L * 1024 * 1024;
    const int Megabyte = 1024 * 1024;
    const float TrimsTo = 0.9f;

    readonly string directoryPath;
    readonly Func<string, long> measureFreeSpace;
    readonly HashSet<string> beingWritten = [];
    long maxSize, totalSize, availableDiskSpace;
    CancellationTokenSource? purge;

    LRUDiskCache(string directoryPath, Func<string, long> measureFreeSpace) => (this.directoryPath, this.measureFreeSpace) = (directoryPath, measureFreeSpace);

    // a file that could not be written is taken off again, also when all was thrown away meanwhile
    public long TotalSize => Math.Max(0, Interlocked.Read(ref totalSize));

    /// <summary>Opens the cache in a folder, which is made when it is missing, and counts what lies there.</summary>
    public static async Task<LRUDiskCache> Open(string directoryPath, CacheMode mode)
    {
        var cache = new LRUDiskCache(directoryPath, DeviceInfo.Current.FreeSpace);
        await AppRun.Current.Outside.Run(cache.Measure);
        cache.ChangeMode(mode);
        return cache;
    }

    void Measure()
    {
        var folder = Directory.CreateDirectory(directoryPath);
        Interlocked.Exchange(ref totalSize, folder.EnumerateFiles().Sum(file => file.Length));
        Interlocked.Exchange(ref availableDiskSpace, measureFreeSpace(directoryPath));
    }

    static long SizeOf(CacheMode mode) => Megabyte * (long)(mode == CacheMode.High
        ? ConfigManager.Get(ConfigSection.Cache, "HighCacheModeSize", 2000)
        : ConfigManager.Get(ConfigSection.Cache, "MediumCacheModeSize", 1000));

    /// <summary>Takes over how much may be kept, and trims to it.</summary>
    public void ChangeMode(CacheMode mode)
    {
        maxSize = SizeOf(mode);
        StopCurrentPurge();
        ClearSpace();
    }

    /// <summary>Keeps a file without making anybody wait. One that is there already stays as it is.</summary>
    public void Add(string key, byte[] bytes)
    {
        var path = GetFilePath(key);
        var size = SealedFile.SizeOf(bytes);
        if (beingWritten.Contains(path) || File.Exists(path) || size > maxSize || purge is not null) return;
        if (Interlocked.Read(ref availableDiskSpace) - size >= DefaultUnwritableSpace && TotalSize <= maxSize) Routine.Start(this, _ => Write(path, bytes, size));
        else ClearSpace();
    }

    async Task Write(string path, byte[] bytes, long size)
    {
        beingWritten.Add(path);
        Count(size);
        try
        {
            await AppRun.Current.Outside.Run(() =>
            {
                // somebody may have thrown the folder away to make room
                if (!Directory.Exists(directoryPath))
                {
                    Measure();
                    Count(size);
                }
                SealedFile.Write(path, bytes);
            });
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Count(-size);
            AppRun.Current.Log.Warning($"A picture is not kept on the disk: {exception.Message}");
        }
        finally
        {
            beingWritten.Remove(path);
        }
    }

    /// <summary>The whole content of a kept file; none when there is no such file, or a damaged one. For other threads than the scene's.</summary>
    public byte[]? Read(string key)
    {
        var path = GetFilePath(key);
        try
        {
            return File.Exists(path) ? SealedFile.Read(path) : null;
        }
        catch (InvalidDataException exception)
        {
            AppRun.Current.Log.Warning($"A kept picture is damaged and is fetched anew: {exception.Message}");
            Remove(key);
            return null;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            AppRun.Current.Log.Warning($"A kept picture cannot be read: {exception.Message}");
            return null;
        }
    }

    /// <summary>Throws a file away that turned out to be useless. For other threads than the scene's.</summary>
    public void Remove(string key) => DeleteFile(new FileInfo(GetFilePath(key)));

    /// <summary>Throws everything away.</summary>
    public async Task Empty()
    {
        StopCurrentPurge();
        LoadingManager.Instance?.ShowFullScreenLoadingScreen();
        try
        {
            await AppRun.Current.Outside.Run(() =>
            {
                if (Directory.Exists(directoryPath)) Directory.Delete(directoryPath, recursive: true);
                Measure();
            });
        }
        finally
        {
            LoadingManager.Instance?.HideFullScreenLoadingScreen();
        }
    }

    /// <summary>Deletes files until there is some room again; more of them when the disk itself is nearly full.</summary>
    void ClearSpace()
    {
        var target = (double)maxSize;
        var missing = DefaultUnwritableSpace - Interlocked.Read(ref availableDiskSpace);
        if (missing > 0) target = Math.Clamp(TotalSize - missing, 0, maxSize);
        target *= TrimsTo;
        if (target >= TotalSize || purge is not null) return;
        var stop = purge = new CancellationTokenSource();
        Routine.Start(this, async _ =>
        {
            try
            {
                await AppRun.Current.Outside.Run(() => Purge(target, stop.Token));
            }
            finally
            {
                if (purge == stop) purge = null;
            }
        });
    }

    void Purge(double target, CancellationToken token)
    {
        var log = AppRun.Current.Log;
        log.Error($"Deleting files. Current total file size (MB){TotalSize / Megabyte}");
        foreach (var file in new DirectoryInfo(directoryPath).EnumerateFiles().OrderBy(file => file.LastAccessTimeUtc))
        {
            if (TotalSize < target || token.IsCancellationRequested) break;
            DeleteFile(file);
        }
        log.Error($"Updated total file size (MB){TotalSize / Megabyte}");
    }

    void StopCurrentPurge()
    {
        purge?.Cancel();
        purge = null;
    }

    // A file in use stays for the next time.
    void DeleteFile(FileInfo file)
    {
        try
        {
            if (!file.Exists) return;
            var size = file.Length;
            file.Delete();
            Count(-size);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            AppRun.Current.Log.Warning($"A kept picture cannot be deleted: {exception.Message}");
        }
    }

    void Count(long bytes)
    {
        Interlocked.Add(ref totalSize, bytes);
        Interlocked.Add(ref availableDiskSpace, -bytes);
    }

    /// <summary>
    /// Where the file of a key lies. Keys come from addresses, and so from others: one that is more than a plain name gets a name of our own, so
    /// that none leads out of the folder.
    /// </summary>
    internal string GetFilePath(string key) => Path.Combine(directoryPath, PlainName.IsMatch(key) ? key : Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(key))));

    // Not hidden, no name that some system takes for a device, and none of a file that is being written.
    [GeneratedRegex(@"^(?!(con|prn|aux|nul|com\d|lpt\d)(\.|$))[\w@%+~(][\w .@%+~()=,&-]{0,118}(?<![ .]|\.part)\z", RegexOptions.IgnoreCase | RegexOptions.CultureInvariant)]
    private static partial Regex PlainName { get; }
}
