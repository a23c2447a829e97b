using Microsoft.AspNetCore.Http;

namespace Velkor.Backend.Documents;

/// <summary>
/// Gives the texts about the app to anybody who asks: terms, privacy, rules, help. They are plain Markdown, which the app's reader shows in
/// its own look.
/// </summary>
internal static class DocumentHost
{
    const string OtherLanguage = "en";

    public static async Task Answer(HttpContext http, string name)
    {
        var wanted = http.Request.Headers.AcceptLanguage.ToString().Split('-', ',', ';')[0];
        using var text = Open(name, wanted) ?? Open(name, OtherLanguage);
        if (text is null || !HttpMethods.IsGet(http.Request.Method))
        {
            http.Response.StatusCode = StatusCodes.Status404NotFound;
            return;
        }
        http.Response.ContentType = "text/markdown; charset=utf-8";
        http.Response.ContentLength = text.Length;
        await text.CopyToAsync(http.Response.Body, http.RequestAborted);
    }

    static Stream? Open(string name, string language) =>
        typeof(DocumentHost).Assembly.GetManifestResourceStream($"{name}.{language}.md");
}
