using Velkor.Caching;
using Velkor.Textures;

namespace Velkor.Services.Textures;

/// <summary>
/// Brings a picture from the nearest place that has it: memory, the disk, its server. What turns out to be no whole picture is fetched again,
/// and neither shown nor kept. For the scene thread.
/// </summary>
public sealed class TextureService : Singleton<TextureService>
{
    /// <summary>In seconds. Many pictures are asked for at once, and wait for each other on a slow line.</summary>
    const int LongestSilence = 60;

    readonly Dictionary<(string Url, PictureSize Size, bool UseHash), SharedFetch> fetches = [];
    readonly TextureTags tags = new();

    static MemoryCacheManager Memory => MemoryCacheManager.Existing;
    static LRUDiskCache? Disk => DiskCacheManager.Instance?.TextureDiskCache;

    /// <param name="enableCaching">Look in the caches and fill them.</param>
    /// <param name="useHash">Take a picture that was fetched from another address when the server says that it is the same.</param>
    public async Task<TextureResult> FetchTextureAsync(string? url, PictureSize size, CancellationToken token, bool enableCaching = true, bool useHash = false)
    {
        if (string.IsNullOrEmpty(url)) return new TextureResult(null, "Invalid URL");
        try
        {
            if (!enableCaching) return await DownloadFromServer(url, size, false, false, token);
            if (Memory.GetTexture(url, size) is { } held) return new TextureResult(held, null);
            var key = (url, size, useHash);
            if (!fetches.TryGetValue(key, out var fetch))
                fetches[key] = fetch = new SharedFetch(stop => FetchThroughCaches(url, size, useHash, stop), () => fetches.Remove(key));
            return await fetch.Join(token);
        }
        catch (OperationCanceledException)
        {
            return TextureResult.Cancelled;
        }
    }

    async Task<TextureResult> FetchThroughCaches(string url, PictureSize size, bool useHash, CancellationToken token)
    {
        var picture = await Memory.FetchTexture(url, size);
        if (picture is null && useHash && await tags.FindSame(url, size, token) is { } same) return new TextureResult(same, null);
        if (picture is null && ContentPacksManager.Instance?.Find(url) is { } packed) picture = (await PictureLoader.Load(packed, size.Width, size.Height, token)).Picture;
        picture ??= await ReadFromDisk(ImageName(url), size, token);
        if (picture is null)
        {
            var result = await DownloadFromServer(url, size, true, useHash, token);
            if (result.Texture is null) return result;
            picture = result.Texture;
        }
        Memory.SaveToCache(url, picture);
        return new TextureResult(picture, null);
    }

    static async Task<Picture?> ReadFromDisk(string imageName, PictureSize size, CancellationToken token)
    {
        if (Disk is not { } disk) return null;
        return await AppRun.Current.Outside.Run(() =>
        {
            if (disk.Read(imageName) is not { } bytes) return null;
            var picture = PictureLoader.Decode(bytes, size.Width, size.Height).Picture;
            if (picture is null) disk.Remove(imageName);
            return picture;
        }, token);
    }

    async Task<TextureResult> DownloadFromServer(string url, PictureSize size, bool cacheResult, bool saveHash, CancellationToken token)
    {
        var request = WebRequest.Get(url);
        await SendWebRequestAsync(request, token);
        if (request.Error.Length > 0) return new TextureResult(null, request.Error, request.IsNetworkError);
        if (saveHash) tags.Add(url, request);
        var (picture, error) = await PictureLoader.Load(request.Bytes, size.Width, size.Height, token);
        if (picture is null)
        {
            AppRun.Current.Log.Error($"{nameof(TextureService)} fetch '{url}' failed because of an error: '{error}'");
            return new TextureResult(null, error);
        }
        if (cacheResult) SaveToCache(url, request.Bytes);
        return new TextureResult(picture, null);
    }

    static void SaveToCache(string url, byte[] bytes)
    {
        var imageName = ImageName(url);
        if (!Memory.SaveToCache(url, bytes))
            AppRun.Current.Log.Warning($"TextureService.DownloadFromServer() Failed to SaveToCache! url={url} imageName={imageName}");
        Disk?.Add(imageName, bytes);
    }

    /// <summary>Sends a request and gives it up with the token. Closing its connection takes time, so that happens elsewhere unless configured otherwise.</summary>
    internal static async Task SendWebRequestAsync(WebRequest request, CancellationToken token)
    {
        if (request.Timeout == 0) request.Timeout = LongestSilence;
        token.ThrowIfCancellationRequested();
        var run = AppRun.Current;
        var isElsewhere = ConfigManager.Get(ConfigSection.Config, "AbortTextureWebRequestsInThread", true);
        using (token.Register(() =>
        {
            if (isElsewhere && !run.IsQuitting) run.Outside.Run(request.Abort);
            else request.Abort();
        }))
            await request.Send();
        token.ThrowIfCancellationRequested();
    }

    /// <summary>
    /// Takes a picture back. It stays in memory when that is wished and there is room; whoever else shows it keeps it in any case.
    /// </summary>
    public void FreeTexture(string? url, Picture? texture, bool cacheTexture)
    {
        if (string.IsNullOrEmpty(url) || texture is null or { IsReleased: true }) return;
        // a shared one is in the cache, or will be given back later by somebody else
        if (cacheTexture && !texture.IsShared) Memory.SaveToCache(url, texture);
        texture.Dispose();
    }

    static string ImageName(string url) => url[(url.LastIndexOf('/') + 1)..];
}
