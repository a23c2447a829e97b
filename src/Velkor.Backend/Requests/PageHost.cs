using System.Net;
using Microsoft.AspNetCore.Http;
using Velkor.Backend.Controls;

namespace Velkor.Backend.Requests;

/// <summary>Shows the few pages that people open themselves.</summary>
internal sealed class PageHost(RequestState state, BackendControls controls)
{
    public async Task Answer(HttpContext http, string name, PageHandler page)
    {
        using var query = RequestBody.ParseForm(http.Request.QueryString.Value?.TrimStart('?') ?? "");
        var text = "";
        var call = new Call(name, plain: true) { Now = controls.Now };
        await state.Change(call, (_, store) => text = page(new Body(query.RootElement), store, call.Now));
        http.Response.ContentType = "text/html; charset=utf-8";
        await http.Response.WriteAsync(
            $"""
            <!doctype html>
            <meta name="viewport" content="width=device-width">
            <title>Velkor</title>
            <p style="font: 1.2rem sans-serif; max-width: 30rem; margin: 20vh auto; padding: 1rem">{WebUtility.HtmlEncode(text)}</p>
            """);
    }
}
