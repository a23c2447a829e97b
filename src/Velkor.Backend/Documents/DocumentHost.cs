using Microsoft.AspNetCore.Http;
using Velkor.Backend.Requests;

namespace Velkor.Backend.Documents;

/// <summary>
/// Gives the texts about the app to anybody who asks: terms, privacy, rules, help. They are plain Markdown, which the app's reader shows in
/// its own look.
/// </summary>
internal static class DocumentHost
{
    public static async Task Answer(HttpContext http, string name)
    {
        using var text = typeof(DocumentHost).Assembly.GetManifestResourceStream($"{name}.{Languages.Of(http.Request.Headers)}.md");
        if (text is null || !HttpMethods.IsGet(http.Request.Method))
        {
            http.Response.StatusCode = StatusCodes.Status404NotFound;
            return;
        }
        http.Response.ContentType = "text/markdown; charset=utf-8";
        http.Response.ContentLength = text.Length;
        await text.CopyToAsync(http.Response.Body, http.RequestAborted);
    }
}
