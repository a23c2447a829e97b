using Microsoft.AspNetCore.Builder;
using Velkor.Testing;

namespace Velkor.Engine.Tests;

/// <summary>Requests on the clock that only tests move, which the server shares.</summary>
public sealed class WebTimeTests : AppTest
{
    readonly TestServer server;

    public WebTimeTests()
    {
        server = new TestServer(app =>
        {
            app.MapGet("/late", async () =>
            {
                await Task.Delay(TimeSpan.FromSeconds(30), App.Clock);
                return "at last";
            });
            app.MapGet("/now", () => "here");
        });
        WebClient.Current.StandIn = server.For("cards.test");
    }

    [Theory]
    [InlineData(20, "Request timeout", "")]
    [InlineData(40, "", "at last")]
    public void Slow_answers_and_time_outs_take_the_time_of_the_run(int timeout, string error, string text)
    {
        var begun = App.Clock.GetUtcNow();
        var late = WebRequest.Get("https://api.cards.test/late");
        late.Timeout = timeout;
        var sending = late.Send();
        var other = WebRequest.Get("https://api.cards.test/now");
        App.Await(other.Send);
        Assert.Equal(("here", false), (other.Text, late.IsDone));
        App.Until(() => sending.IsCompleted, 60);
        Assert.Equal((error, text), (late.Error, late.Text));
        Assert.Equal(Math.Min(timeout, 30), (App.Clock.GetUtcNow() - begun).TotalSeconds, 0.1);
    }

    [Fact]
    public void A_request_can_be_given_up_while_the_server_takes_its_time()
    {
        var late = WebRequest.Get("https://api.cards.test/late");
        var sending = late.Send();
        App.Wait(1);
        late.Abort();
        App.Until(() => sending.IsCompleted, 0.1);
        Assert.Equal("Request aborted", late.Error);
    }

    public override void Dispose()
    {
        base.Dispose();
        server.Dispose();
    }
}
