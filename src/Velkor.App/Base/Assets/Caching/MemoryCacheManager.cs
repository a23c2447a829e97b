using Velkor.Textures;

namespace Velkor.Caching;

/// <summary>
/// Keeps pictures at hand: decoded ones, and the files of more of them as they were downloaded, which are decoded again when they are needed.
/// For the scene thread.
/// </summary>
public sealed class MemoryCacheManager : StartupSingleton<MemoryCacheManager>, IStartupSystemAsync
{
    const int Megabyte = 1024 * 1024;

    L1MemoryCacheImpl l1Cache = null!;
    LRUCache<string, ByteArrayRef> l2Cache = null!;

    sealed record ByteArrayRef(byte[] Bytes) : ISizeable, IDisposable
    {
        public long Size => Bytes.Length;
        public void Dispose() { }
    }

    public Task<bool> StartupAsync()
    {
        var (l1CacheSize, l2CacheSize) = ConfigForDeviceMemory(MemoryManager.GetDeviceMemoryLevel());
        Init(l1CacheSize, l2CacheSize);
        return Task.FromResult(true);
    }

    internal void Init(int l1CacheSize, int l2CacheSize) => (l1Cache, l2Cache) = (new L1MemoryCacheImpl(l1CacheSize), new(l2CacheSize));

    internal static (int L1CacheSize, int L2CacheSize) ConfigForDeviceMemory(DeviceMemoryLevel level) => level switch
    {
        DeviceMemoryLevel.MedLow => (10 * Megabyte, 10 * Megabyte),
        DeviceMemoryLevel.Med => (50 * Megabyte, 100 * Megabyte),
        DeviceMemoryLevel.High => (100 * Megabyte, 200 * Megabyte),
        _ => (5 * Megabyte, 5 * Megabyte),
    };

    /// <summary>What the decoded pictures take, in bytes.</summary>
    internal long PictureMemory => l1Cache.Size;

    /// <summary>A decoded picture that is here already. The caller gives it back.</summary>
    public Picture? GetTexture(string url, PictureSize size) => l1Cache.GetFromCache(url, size);

    /// <summary>The picture, decoded again when only its file is here.</summary>
    public async Task<Picture?> FetchTexture(string url, PictureSize size)
    {
        if (GetTexture(url, size) is { } held) return held;
        return l2Cache[url] is { } file ? (await PictureLoader.Load(file.Bytes, size.Width, size.Height)).Picture : null;
    }

    public bool SaveToCache(string url, Picture picture) => l1Cache.SaveToCache(url, picture);

    public bool SaveToCache(string url, byte[] bytes) => l2Cache.TryPut(url, new ByteArrayRef(bytes));

    /// <summary>Frees memory: all files, and a share of the pictures that nobody shows.</summary>
    public void Clear(float share)
    {
        l2Cache.Purge();
        var (removed, unused) = l1Cache.RemoveUnused(share);
        if (removed > 0) AppRun.Current.Log.Warning($"{nameof(MemoryCacheManager)} removed {removed}/{unused} unused texture{(removed == 1 ? "" : "s")} from the L1 cache");
    }
}
