using Microsoft.AspNetCore.Http;
using Velkor.Backend.Controls;

namespace Velkor.Backend.Requests;

/// <summary>
/// The way of a service request: is it the app's own, is the service open, who asks, what does it ask for; then its route
/// answers. The first refusal ends it, and nothing has changed by then.
/// </summary>
internal sealed class RequestPipeline(
    RouteTable routes, RequestGuard guard, AccessTokens tokens, RequestState state, BackendControls controls, Journal journal, BackendOptions options)
{
    private const string TokenHeader = "X-QUREL-AUTH";

    public async Task Answer(HttpContext http, string name)
    {
        var request = http.Request;
        var route = routes.Find(name, request.Method);
        var plain = name.StartsWith(ServiceAddress.Gateway, StringComparison.Ordinal) || name.StartsWith(ServiceAddress.Edition, StringComparison.Ordinal);
        var now = controls.Now;
        var nonce = Guid.Empty;
        var signedAt = 0L;
        var refusal = plain ? null : guard.Check(request.Headers, now, out nonce, out signedAt);
        var call = new Call(name, plain)
        {
            Host = request.Host.Value ?? "",
            App = request.Headers[plain ? "QRX-APP-NAME" : "X-QUREL-APP"].ToString() is var app && ServiceAddress.IsEdition(app) ? app : options.Edition,
            HasToken = request.Headers.ContainsKey(TokenHeader),
            Now = now,
            Nonce = nonce,
            SignedAt = signedAt,
        };
        byte[] body = [];
        RouteFailure? failure = null;
        try
        {
            if (refusal is not null) throw refusal;
            body = await RequestBody.Read(request, http.RequestAborted);
            await controls.Hold(name, http.RequestAborted);
            failure = controls.TakeFailure(name);
            if (failure is { LosesAnswer: false }) throw new Refusal((ErrorCode)failure.Code, failure.Message);
            CheckService(request.Headers, plain);
            if (route is null) throw new Refusal(ErrorCode.NotImplemented, $"There is no route {request.Method} {name}");
            call.ProfileOrNone = tokens.Check(request.Headers[TokenHeader].ToString(), now);
            if (!route.Open && call.ProfileOrNone is null) throw new Refusal(ErrorCode.TokenExpired, "The access token has expired");
            using var document = RequestBody.Parse(body, request.ContentType);
            call.Body = new Body(document?.RootElement ?? default);
            await route.Answer(call, state);
        }
        catch (Refusal thrown)
        {
            call.Refuse(thrown);
        }
        catch (Exception exception) when (exception is not OperationCanceledException || !http.RequestAborted.IsCancellationRequested)
        {
            options.Log($"{request.Method} {name} failed: {exception}");
            call.Refuse(new Refusal(ErrorCode.InternalError, "Something went wrong"));
        }
        journal.Add(request, call, route, body);
        await Send(http, call, failure);
    }

    private static async Task Send(HttpContext http, Call call, RouteFailure? failure)
    {
        if (failure is { LosesAnswer: true })
        {
            http.Abort();
            return;
        }
        http.Response.StatusCode = failure?.Status ?? call.Status;
        if (failure is { Code: 0 }) return;
        http.Response.ContentType = "application/json";
        http.Response.ContentLength = call.Answer.Length;
        await http.Response.BodyWriter.WriteAsync(call.Answer, http.RequestAborted);
    }

    private void CheckService(IHeaderDictionary headers, bool plain)
    {
        if (controls.Maintenance) throw new Refusal(ErrorCode.Maintenance, "The service is under maintenance");
        if (controls.MinimumVersion is not { } minimum) return;
        var version = headers[plain ? "X-ZEV-VER" : "X-QUREL-VER"].ToString();
        if (!Version.TryParse(version, out var current) || current < minimum)
            throw new Refusal(ErrorCode.ForcedUpdate, $"Version {minimum} or later is needed");
    }
}
