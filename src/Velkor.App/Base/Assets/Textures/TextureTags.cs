using Velkor.Caching;
using Velkor.Textures;

namespace Velkor.Services.Textures;

/// <summary>Remembers how servers tag the content of pictures, so that the same picture under two addresses is fetched once.</summary>
sealed class TextureTags
{
    const string ETAG = "ETag";

    readonly Dictionary<string, HashSet<string>> urls = [];
    // an address without a tag is remembered too, so that nobody asks again
    readonly Dictionary<string, string> tags = [];

    public void Add(string url, WebRequest answered)
    {
        var tag = answered.GetResponseHeader(ETAG)?.Trim('"') ?? "";
        tags[url] = tag;
        if (tag.Length == 0) return;
        if (!urls.TryGetValue(tag, out var same)) urls[tag] = same = [];
        same.Add(url);
    }

    /// <summary>A picture in memory that the server tags like the one at an address.</summary>
    public async Task<Picture?> FindSame(string url, PictureSize size, CancellationToken token)
    {
        if (!tags.ContainsKey(url))
        {
            var request = WebRequest.Head(url);
            await TextureService.SendWebRequestAsync(request, token);
            if (request.Error.Length > 0) return null;
            Add(url, request);
        }
        if (!urls.TryGetValue(tags[url], out var same)) return null;
        foreach (var other in same.Where(other => other != url).ToList())
            if (await MemoryCacheManager.Existing.FetchTexture(other, size) is { } picture) return picture;
        return null;
    }
}
