using Microsoft.AspNetCore.Http;
using Velkor.Backend.Controls;

namespace Velkor.Backend.Requests;

/// <summary>A call with the connection that it came in on.</summary>
internal sealed class Exchange(HttpContext http, Route? route, Call call)
{
    public HttpContext Http => http;

    public Route? Route => route;

    public Call Call => call;

    public byte[] Body { get; set; } = [];

    /// <summary>What was asked to go wrong with this request.</summary>
    public RouteFailure? Failure { get; set; }

    public async Task Send()
    {
        if (Failure is { LosesAnswer: true })
        {
            http.Abort();
            return;
        }
        http.Response.StatusCode = Failure?.Status ?? call.Status;
        if (Failure is { Code: 0 } || call.Answer.Length == 0) return;
        http.Response.ContentType = "application/json";
        http.Response.ContentLength = call.Answer.Length;
        await http.Response.BodyWriter.WriteAsync(call.Answer, http.RequestAborted);
    }
}
