using System.Net;
using System.Net.Http.Headers;
using System.Net.WebSockets;
using System.Security.Cryptography;
using System.Text;
using Velkor.Backend.Controls;
using Velkor.Backend.Events;

namespace Velkor.Backend.Tests;

public sealed class ControlsTests : BackendTest
{
    [Fact]
    public async Task Maintenance_answers_every_route()
    {
        await Client.BecomeGuest();
        Backend.Controls.Maintenance = true;

        foreach (var route in new[] { "discovery://maintenance_mode", "users://profiles/active" })
        {
            var reply = await Client.Get(route);
            Assert.Equal((401, 10007), (reply.Status, reply.Code));
        }
        Assert.Equal(HttpStatusCode.ServiceUnavailable, (await Client.Get("apigateway://auth/fan/personal_info")).Http);

        Backend.Controls.Maintenance = false;
        Assert.Equal(0, (await Client.Get("discovery://maintenance_mode")).Code);
    }

    [Theory]
    [InlineData("19.20.0", 0)]
    [InlineData("19.20.1", 10013)]
    [InlineData("19.3.0", 0)]
    public async Task An_old_client_is_told_to_update(string minimum, int code)
    {
        Backend.Controls.MinimumVersion = Version.Parse(minimum);

        Assert.Equal(code, (await Client.Get("discovery://maintenance_mode")).Code);
    }

    [Fact]
    public async Task A_delayed_route_waits_on_the_clock()
    {
        Backend.Controls.Delay("discovery://on_app_opened", TimeSpan.FromSeconds(20));
        var reply = Client.Get("discovery://on_app_opened");
        Assert.Equal(0, (await Client.Get("discovery://on_app_focus")).Code);
        while (Backend.Controls.DelayedRequests == 0) await Task.Yield();
        Clock.Advance(TimeSpan.FromSeconds(19));
        Assert.False(reply.IsCompleted);

        Clock.Advance(TimeSpan.FromSeconds(1));

        Assert.Equal(0, (await reply).Code);
    }

    [Fact]
    public async Task A_route_fails_as_often_as_asked()
    {
        Backend.Controls.Fail("discovery://on_app_opened", new RouteFailure { Code = 10005, Status = 500, Times = 1 });
        Backend.Controls.Fail("discovery://on_app_focus", new RouteFailure { Status = 502 });

        Assert.Equal(10005, (await Client.Get("discovery://on_app_opened")).Code);
        Assert.Equal(0, (await Client.Get("discovery://on_app_opened")).Code);
        var bare = await Client.Get("discovery://on_app_focus");
        Assert.Equal((HttpStatusCode.BadGateway, ""), (bare.Http, bare.Text));
    }

    [Fact]
    public async Task A_bad_line_holds_and_loses_one_request_in_so_many()
    {
        Backend.Controls.Disturb(slowEvery: 2, TimeSpan.FromSeconds(4), failsEvery: 3, new RouteFailure { Code = 10005 });
        Assert.Equal(0, (await Client.Get("discovery://on_app_opened")).Code);
        var second = Client.Get("discovery://on_app_focus");
        while (Backend.Controls.DelayedRequests == 0) await Task.Yield();
        Assert.Equal(10005, (await Client.Get("discovery://on_app_opened")).Code);
        Assert.False(second.IsCompleted);

        Clock.Advance(TimeSpan.FromSeconds(4));

        Assert.Equal(0, (await second).Code);
    }

    [Fact]
    public async Task The_journal_tells_what_came_and_keeps_secrets_out()
    {
        await Client.Post("auth://auth/signin", """{"auth_type": "qurel", "identifier": "somebody", "access": "Secret123"}""");
        await Client.BecomeGuest();
        await Client.Post("users://profiles/toggle_email", """{"email_opt_in": true}""");

        var journal = Backend.Controls.Journal;

        Assert.Equal(["auth://auth/signin", "auth://auth/register_guest", "users://profiles/toggle_email"], journal.Select(entry => entry.Route));
        Assert.Equal((13915, ""), (journal[0].Code, journal[0].Body));
        Assert.Equal(("""{"email_opt_in": true}""", Client.Profile), (journal[2].Body, journal[2].Profile));
        Assert.DoesNotContain(Client.Token!, journal[2].Headers["X-QUREL-AUTH"]);
    }

    [Fact]
    public async Task Controls_by_hand_need_the_key()
    {
        const string Maintenance = """{"maintenance": true}""";
        Assert.Equal(HttpStatusCode.Forbidden, await Set("wrong", Maintenance));
        Assert.False(Backend.Controls.Maintenance);

        Assert.Equal(HttpStatusCode.BadRequest, await Set(Client.SigningKey, """{"access_token_seconds": 1e300}"""));
        Assert.Equal(HttpStatusCode.OK, await Set(Client.SigningKey, Maintenance));
        Assert.True(Backend.Controls.Maintenance);

        async Task<HttpStatusCode> Set(string key, string settings)
        {
            using var request = new HttpRequestMessage(HttpMethod.Post, Backend.Address + "settings") { Content = new StringContent(settings) };
            request.Headers.Authorization = new AuthenticationHeaderValue("Bearer", key);
            return (await Client.Send(request)).Http;
        }
    }

    [Fact]
    public async Task A_live_event_reaches_the_person_it_is_for()
    {
        await Client.BecomeGuest();
        using var other = await AnotherClient().BecomeGuest();
        using var mine = await Connect(Client.Token!);
        using var theirs = await Connect(other.Token!);
        await Assert.ThrowsAsync<WebSocketException>(() => Connect("forged"));

        await Backend.Controls.Push("""{"to": "one"}""", Client.Profile);
        await Backend.Controls.Push("""{"to": "all"}""");

        Assert.Equal("""{"to": "one"}""", await Receive(mine));
        Assert.Equal("""{"to": "all"}""", await Receive(mine));
        Assert.Equal("""{"to": "all"}""", await Receive(theirs));
    }

    [Fact]
    public async Task Who_does_not_read_holds_up_nobody()
    {
        await Client.BecomeGuest();
        using var deaf = await Connect(Client.Token!);
        using var hearing = await Connect(Client.Token!);
        var padding = new string(' ', 1 << 20);

        // More than the connection holds by itself.
        var pushes = Enumerable.Range(0, 20).Select(number => Backend.Controls.Push(number + padding)).ToArray();

        for (var number = 0; number < pushes.Length; number++) Assert.StartsWith($"{number} ", await Receive(hearing));
        Clock.Advance(EventConnection.Patience);
        await Task.WhenAll(pushes);
        Assert.True(SpinWait.SpinUntil(() => Backend.Controls.EventSockets == 1, TimeSpan.FromSeconds(100)));
    }

    async Task<ClientWebSocket> Connect(string token)
    {
        var socket = new ClientWebSocket();
        socket.Options.SetRequestHeader("X-QUREL-AUTH", token);
        socket.Options.SetRequestHeader("Host", "events-dev.services.test");
        socket.Options.RemoteCertificateValidationCallback =
            (_, certificate, _, _) => certificate?.GetCertHashString(HashAlgorithmName.SHA256) == Backend.CertificateFingerprint;
        await socket.ConnectAsync(new Uri($"wss://localhost:{Backend.Port}/socket"), CancellationToken.None);
        return socket;
    }

    static async Task<string> Receive(ClientWebSocket socket)
    {
        using var message = new MemoryStream();
        var buffer = new byte[32 * 1024];
        while (true)
        {
            var part = await socket.ReceiveAsync(buffer, CancellationToken.None);
            message.Write(buffer, 0, part.Count);
            if (part.EndOfMessage) return Encoding.UTF8.GetString(message.ToArray());
        }
    }
}
