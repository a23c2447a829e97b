using Velkor.Textures;

namespace Velkor.Caching;

/// <summary>Decoded pictures by address. One that somebody shows is never dropped: who shows it has a handle of their own.</summary>
sealed class L1MemoryCacheImpl(long limit)
{
    readonly LRUCache<string, TextureRef> cache = new(limit);

    sealed record TextureRef(Picture Picture) : ISizeable, IDisposable
    {
        public long Size => Picture.Bytes;
        public bool IsUnused => !Picture.IsShared;
        public void Dispose() => Picture.Dispose();
    }

    public long Size => cache.CurrentSize;

    /// <summary>A handle for the caller; none when the picture is not here, or smaller than it is needed.</summary>
    public Picture? GetFromCache(string url, PictureSize wanted) =>
        cache[url] is { } held && wanted.IsMetBy(held.Picture) ? held.Picture.Share() : null;

    /// <summary>Keeps a picture under a handle of its own. False when everything else here is in use and leaves no room.</summary>
    public bool SaveToCache(string url, Picture picture)
    {
        var kept = new TextureRef(picture.Share());
        if (cache.TryPut(url, kept, static other => other.IsUnused)) return true;
        kept.Dispose();
        return false;
    }

    /// <summary>Drops a share of the pictures that nobody shows, those first that were not used for longest.</summary>
    public (int Removed, int Unused) RemoveUnused(float share)
    {
        var unused = cache.Items.Where(item => item.Value.IsUnused).ToList();
        var removed = Math.Clamp((int)MathF.Ceiling(unused.Count * share), 0, unused.Count);
        foreach (var (url, _) in unused[^removed..]) cache.Purge(url);
        return (removed, unused.Count);
    }
}
