using Microsoft.AspNetCore.Http;
using Microsoft.Net.Http.Headers;
using Velkor.Backend.Pictures;

namespace Velkor.Backend.Hosting;

/// <summary>
/// Serves pictures and other content to anybody who asks, as a content network does. Pictures may be drawn at the first
/// request, which needs time but no transaction.
/// </summary>
internal sealed class ContentHost(IPictureSource pictures)
{
    const int MostDearAtOnce = 2;

    readonly SemaphoreSlim dear = new(MostDearAtOnce);

    public async Task Answer(HttpContext http, string path)
    {
        var response = http.Response;
        if (!HttpMethods.IsGet(http.Request.Method) && !HttpMethods.IsHead(http.Request.Method))
        {
            response.StatusCode = StatusCodes.Status405MethodNotAllowed;
            return;
        }
        if (await Find(path, http.RequestAborted) is not { } file)
        {
            response.StatusCode = StatusCodes.Status404NotFound;
            return;
        }
        response.Headers.ETag = file.ETag;
        response.Headers.CacheControl = "public, max-age=86400";
        if (Knows(http.Request, file.ETag))
        {
            response.StatusCode = StatusCodes.Status304NotModified;
            return;
        }
        response.ContentType = file.ContentType;
        response.Headers.AcceptRanges = "bytes";
        var bytes = file.Bytes;
        if (AskedPart(http.Request, file) is var (from, to))
        {
            response.StatusCode = StatusCodes.Status206PartialContent;
            response.Headers.ContentRange = new ContentRangeHeaderValue(from, to, bytes.Length).ToString();
            bytes = bytes[from..(to + 1)];
        }
        response.ContentLength = bytes.Length;
        if (HttpMethods.IsGet(http.Request.Method)) await response.BodyWriter.WriteAsync(bytes, http.RequestAborted);
    }

    /// <summary>The first and the last byte that somebody goes on with. Whoever holds the beginning of another file gets the whole one.</summary>
    static (int From, int To)? AskedPart(HttpRequest request, PictureFile file)
    {
        if (!RangeHeaderValue.TryParse(request.Headers.Range.ToString(), out var range) || range.Ranges.Count != 1 || range.Ranges.Single().From is not { } from) return null;
        if (request.Headers.IfRange is { Count: > 0 } known && known != file.ETag) return null;
        return from < file.Bytes.Length ? ((int)from, (int)Math.Min(range.Ranges.Single().To ?? long.MaxValue, file.Bytes.Length - 1)) : null;
    }

    // Films, and pictures that are drawn for any name that somebody makes up, keep at most so many processors busy.
    async Task<PictureFile?> Find(string path, CancellationToken token)
    {
        if (!PictureCatalogue.IsDear(path)) return pictures.TryGet(path, out var known) ? known : null;
        await dear.WaitAsync(token);
        try
        {
            return pictures.TryGet(path, out var drawn) ? drawn : null;
        }
        finally
        {
            dear.Release();
        }
    }

    static bool Knows(HttpRequest request, string etag)
    {
        var known = request.Headers.IfNoneMatch;
        return known.Count > 0 && EntityTagHeaderValue.TryParse(etag, out var current)
            && EntityTagHeaderValue.TryParseList(known, out var tags)
            && tags.Any(tag => tag.Equals(EntityTagHeaderValue.Any) || tag.Compare(current, useStrongComparison: false));
    }
}
