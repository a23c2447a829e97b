using Microsoft.AspNetCore.Http;
using Velkor.Backend.Accounts;
using Velkor.Backend.Controls;
using Velkor.Backend.Storage;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Requests;

/// <summary>
/// The way of a service request: is it the app's own, is the service open, who asks, what does it ask for; then its route
/// answers. The first refusal ends it, and nothing has changed by then.
/// </summary>
internal sealed class RequestPipeline(
    RouteTable routes, RequestGuard guard, AccessTokens tokens, RequestState state, BackendControls controls, Journal journal, BackendOptions options)
{
    public async Task Answer(HttpContext http, string name)
    {
        var request = http.Request;
        var isOlder = ServiceAddress.IsOlder(name);
        var now = controls.Now;
        var nonce = Guid.Empty;
        var signedAt = 0L;
        var refusal = isOlder ? null : guard.Check(request.Headers, now, out nonce, out signedAt);
        var named = request.Headers[isOlder ? "QRX-APP-NAME" : "X-QUREL-APP"].ToString();
        var app = WorldCatalogue.Editions.Contains(named) ? named : options.Edition;
        var exchange = new Exchange(http, routes.Find(name, request.Method), new Call(name, plain: isOlder)
        {
            App = app,
            NamedApp = app,
            Device = request.Headers[isOlder ? "X-ZEV-UID" : Call.DeviceHeader].ToString(),
            Language = Languages.Of(request.Headers),
            HasToken = request.Headers.ContainsKey(AccessTokens.HeaderName),
            Now = now,
            Nonce = nonce,
            SignedAt = signedAt,
        });
        try
        {
            if (refusal is not null) throw refusal;
            await Answer(exchange);
        }
        catch (Refusal thrown)
        {
            exchange.Call.Refuse(thrown);
        }
        catch (Exception exception) when (!http.RequestAborted.IsCancellationRequested)
        {
            options.Log($"{request.Method} {name} failed: {exception}");
            exchange.Call.Refuse(StateFolder.IsFull(exception)
                ? new Refusal(ErrorCode.NoRoomLeft, "The disk is full")
                : new Refusal(ErrorCode.InternalError, "Something went wrong"));
        }
        journal.Add(request, exchange.Call, exchange.Route, exchange.Body);
        await exchange.Send();
    }

    async Task Answer(Exchange exchange)
    {
        var (http, route, call) = (exchange.Http, exchange.Route, exchange.Call);
        exchange.Body = await RequestBody.Read(http.Request, http.RequestAborted);
        var number = controls.CountRequest();
        await controls.Hold(call.Route, number, http.RequestAborted);
        exchange.Failure = controls.TakeFailure(call.Route, number);
        if (exchange.Failure is { LosesAnswer: false } failure) throw new Refusal((ErrorCode)failure.Code, failure.Message);
        CheckService(http.Request.Headers, ServiceAddress.IsOlder(call.Route));
        if (route is null) throw new Refusal(ErrorCode.NotImplemented, $"There is no route {http.Request.Method} {call.Route}");
        if (call.HasToken) call.ProfileOrNone = tokens.Check(http.Request.Headers[AccessTokens.HeaderName].ToString(), call.Now);
        if (!route.Open && call.ProfileOrNone is null) throw new Refusal(ErrorCode.TokenExpired, "The access token has expired");
        using var document = RequestBody.Parse(exchange.Body, http.Request.ContentType);
        call.Body = new Body(document?.RootElement ?? default, controls.BodyNotes);
        if (!route.Open) call.App = state.Prepare(call, static (call, store) => Registry.AppOf(store, call.Profile));
        await route.Answer(call, state);
    }

    void CheckService(IHeaderDictionary headers, bool isOlder)
    {
        if (controls.Maintenance) throw new Refusal(ErrorCode.Maintenance, "The service is under maintenance");
        if (controls.MinimumVersion is not { } minimum) return;
        var version = headers[isOlder ? "X-ZEV-VER" : "X-QUREL-VER"].ToString();
        if (!Version.TryParse(version, out var current) || current < minimum)
            throw new Refusal(ErrorCode.ForcedUpdate, $"Version {minimum} or later is needed");
    }
}
