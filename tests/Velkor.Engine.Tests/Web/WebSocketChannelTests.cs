using System.Net.WebSockets;
using System.Text;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;

namespace Velkor.Engine.Tests;

public sealed class WebSocketChannelTests : EngineTest, IClassFixture<WebSocketChannelTests.Server>
{
    readonly List<string> told = [];

    public WebSocketChannelTests(Server server) => WebClient.Current.StandIn = server.For("cards.test");

    /// <summary>Greets with the caller's name, answers each message, and does what some messages say.</summary>
    public sealed class Server() : TestServer(static app => app.Map("/events", async (HttpContext context) =>
    {
        if (context.Request.Headers["X-Name"] == "") return Results.StatusCode(403);
        using var socket = await context.WebSockets.AcceptWebSocketAsync();
        Task Say(string text) => socket.SendAsync(Encoding.UTF8.GetBytes(text), WebSocketMessageType.Text, true, default);
        await Say($"hello {context.Request.Headers["X-Name"]}");
        var piece = new byte[1000];
        while (true)
        {
            var heard = await socket.ReceiveAsync(piece, default);
            var text = Encoding.UTF8.GetString(piece, 0, heard.Count);
            if (heard.MessageType == WebSocketMessageType.Close) await socket.CloseOutputAsync(WebSocketCloseStatus.NormalClosure, null, default);
            else if (text == "close") await socket.CloseOutputAsync((WebSocketCloseStatus)4001, "as you wish", default);
            else if (text == "vanish") context.Abort();
            else if (text == "freeze") await Task.Delay(Timeout.Infinite, context.RequestAborted);
            else await Say(new string('x', 50_000) + text);
            if (heard.MessageType == WebSocketMessageType.Close || text is "close" or "vanish") return Results.Empty;
        }
    }));

    WebSocketChannel Open(string name = "Zoe", string address = "wss://live.cards.test/events", double longestSilence = 30)
    {
        var channel = new WebSocketChannel(address, [new("X-Name", name)]) { LongestSilence = TimeSpan.FromSeconds(longestSilence) };
        channel.Opened += () => told.Add("opened");
        channel.Received += bytes => told.Add(Encoding.UTF8.GetString(bytes).TrimStart('x'));
        channel.Failed += error => told.Add(error.Length > 0 ? "failed" : "");
        channel.Closed += code => told.Add($"closed {code}");
        Await(channel.Connect());
        return channel;
    }

    void WaitFor(WebSocketChannel channel, string last) => Await(() =>
    {
        channel.DeliverMessages();
        return told.LastOrDefault() == last;
    });

    [Theory]
    [InlineData("close", "closed 4001")]
    [InlineData("vanish", "closed 1006")]
    [InlineData(null, "closed 1000")]
    public void Messages_and_the_end_are_told_in_order(string? ending, string last)
    {
        using var channel = Open();
        Assert.Equal(ChannelState.Open, channel.State);
        WaitFor(channel, "hello Zoe");
        Assert.True(Await(channel.Send("one")));
        WaitFor(channel, "one");
        if (ending is null) Await(channel.Close());
        else Await(channel.Send(ending));
        WaitFor(channel, last);
        Assert.Equal(ChannelState.Closed, channel.State);
        Assert.Equal(["opened", "hello Zoe", "one", .. ending == "vanish" ? ["failed"] : Array.Empty<string>(), last], told);
        Assert.False(Await(channel.Send("too late")));
    }

    [Fact]
    public void A_server_that_is_gone_without_a_word_is_noticed()
    {
        using var channel = Open(longestSilence: 0.5);
        Await(channel.Send("freeze"));
        WaitFor(channel, "closed 1006");
    }

    [Theory]
    [InlineData("", "wss://live.cards.test/events")]
    [InlineData("Zoe", "wss://nowhere.invalid/events")]
    public void A_connection_that_never_opens_is_closed_once(string name, string address)
    {
        using var channel = Open(name, address);
        Assert.Equal(["failed", "closed 1006"], told);
    }

    [Fact]
    public void Another_kind_of_address_makes_no_channel() =>
        Assert.All(["", "https://live.cards.test"], address => Assert.Throws<ArgumentException>(() => new WebSocketChannel(address)));
}
