/*
 * Checks what the backend turns away before or while it reads a request: bad signature headers,
 * repeated requests, clocks that are too far off, malformed or oversized bodies and unknown
 * routes. Client.Request builds a signed message, which a check can alter or copy before
 * Client.Send delivers it; Client.Post and Client.Get do both steps at once. Refusals are told
 * apart by the code in the reply.
 */
using System.Net;

namespace Velkor.Backend.Tests;

public sealed class RequestGuardTests : BackendTest
{
    /// <summary>
    /// Each row spoils one header of an otherwise properly signed request; a null value leaves the
    /// header out altogether.
    /// </summary>
    [Theory]
    [InlineData("X-QUREL-SIG", null, 403)]
    [InlineData("X-QUREL-SIG", "bm8gc2lnbmF0dXJl", 403)]
    [InlineData("X-QUREL-UID", "another device", 403)]
    [InlineData("X-QUREL-TS", "-5", 403)]
    [InlineData("X-QUREL-NONCE", "x", 403)]
    public async Task A_request_that_the_app_did_not_sign_is_refused(string header, string? value, int code)
    {
        using var request = Client.Request("POST", "auth://auth/register_guest", "{}");
        // Add would append a second value to the existing one, so the signed header has to go
        // first.
        request.Headers.Remove(header);
        if (value is not null) request.Headers.Add(header, value);

        Assert.Equal(code, (await Client.Send(request)).Code);
    }

    [Fact]
    public async Task A_request_counts_once_even_after_a_restart()
    {
        await Client.BecomeGuest();
        using var first = Client.Request("POST", "users://profiles/toggle_email", """{"email_opt_in": true}""");
        Assert.Equal(0, (await Client.Send(first)).Code);

        // The copy carries the headers of a request that was already accepted. It must still be
        // refused after the restart, so what was used has to outlive the process.
        Assert.Equal(403, (await Client.Send(Copy(first))).Code);
        await Restart();
        Assert.Equal(403, (await Client.Send(Copy(first))).Code);
    }

    /// <summary>
    /// Five minutes either way is accepted and ten is not. A clock that runs ahead gets the same
    /// message as one that lags behind.
    /// </summary>
    [Theory]
    [InlineData(-300, 0)]
    [InlineData(300, 0)]
    [InlineData(-600, 400)]
    [InlineData(600, 400)]
    public async Task A_wrong_clock_is_named_as_such(int seconds, int code)
    {
        Backend.Controls.ClockOffset = TimeSpan.FromSeconds(seconds);

        var reply = await Client.Get("discovery://on_app_opened");

        Assert.Equal(code, reply.Code);
        if (code != 0) Assert.Equal("This request was received too long after its create and could have been tampered with", reply.Message);
    }

    [Theory]
    [InlineData("{", 10001)]
    [InlineData("[1]", 10001)]
    [InlineData("{\"filter_fields\": 5}", 10001)]
    [InlineData("{\"filter_fields\": {\"nick_name\": \"x\"}}", 10001)]
    [InlineData("{\"page\": 0}", 10001)]
    [InlineData("{\"page\": 1e99}", 10001)]
    [InlineData("{\"filter_fields\": {\"id\": \"\\ud800\"}}", 10001)]
    [InlineData("{\"filter_fields\": {\"\\ud800\": 1}}", 10001)]
    [InlineData("{\"\\ud800\": 1}", 10001)]
    [InlineData("{\"filter_fields\": {\"xp\": {\"gt\": 1e999}}}", 0)]
    public async Task A_malformed_body_is_refused(string body, int code)
    {
        await Client.BecomeGuest();

        Assert.Equal(code, (await Client.Post("users://profiles/find", body)).Code);
    }

    [Fact]
    public async Task An_oversized_body_is_refused()
    {
        var reply = await Client.Post("auth://auth/exists", $$"""{"identifier": "{{new string('x', 2_000_000)}}"}""");

        // Both the HTTP status and the code in the body have to say 413.
        Assert.Equal((HttpStatusCode.RequestEntityTooLarge, 413), (reply.Http, reply.Code));
    }

    [Theory]
    [InlineData("users://profiles/unknown")]
    [InlineData("elsewhere://profiles/find_one")]
    public async Task An_unknown_service_or_route_is_named(string route) => Assert.Equal(10002, (await Client.Post(route)).Code);

    /// <summary>
    /// HttpClient refuses to send the same message object twice, so a repeat needs a new one. The
    /// headers are taken over unchanged, while the body differs from the one first sent.
    /// </summary>
    private static HttpRequestMessage Copy(HttpRequestMessage request)
    {
        var copy = new HttpRequestMessage(request.Method, request.RequestUri) { Content = new StringContent("{\"email_opt_in\": false}") };
        foreach (var header in request.Headers) copy.Headers.Add(header.Key, header.Value);
        return copy;
    }
}
