using Velkor.Backend.Controls;
using Velkor.Engine;

namespace Velkor.App.Tests.Net;

public sealed class LiveNewsTests : ConnectedTest
{
    const string News = """
        {"campaign_event_data": {
            "tier_completed": [{"campaign_id": "c", "campaign_title": "Summer", "deeplink": "campaigns:c",
                                "tier_id": "t", "tier_number": 3}],
            "requirement_started": [{"campaign_title": "Summer", "tracked_type": "pack", "required_count": 2},
                                    {"campaign_title": "Winter", "tracked_type": "dance", "required_count": 1}]}}
        """;

    readonly List<WebSocketEvent> heard = [];

    WebSocketManager Connect()
    {
        SignIn();
        GlobalEventDispatcher.Existing.dispatcher.AddListener<WebSocketEvent>(heard.Add);
        var manager = Manager.Owner.New("sockets").Add<WebSocketManager>();
        App.Await(manager.StartupAsync);
        manager.Register();
        App.Until(() => manager.State == "Open");
        AwaitBackend();
        return manager;
    }

    // the app knows of the connection a moment before the backend does
    void AwaitBackend() => Assert.True(SpinWait.SpinUntil(() => Backend.EventSockets == 1, TimeSpan.FromSeconds(100)));

    [Fact]
    public void News_of_campaigns_become_banners()
    {
        Connect();
        App.Push(News);
        App.Push("""{"something_else": 1}""");
        App.Until(() => heard.Count == 2);
        var banners = heard[0].Model.Toasters;
        Assert.Equal(
            ["Summer: Started: Open 2 packs", "Winter: Started: ", "Summer: Step 3 completed"],
            banners.Select(banner => $"{banner.Title}: {banner.Body}"));
        Assert.Equal(["campaign_tier_number", "3"], banners[2].AnalyticsData.Skip(8));
        Assert.Empty(heard[1].Model.Toasters);
        App.ExpectError("Failed to parse WebSocketEventDTO");
        App.Push("""{"campaign_event_data": 5}""");
        App.Push(News);
        App.Until(() => heard.Count == 3);
    }

    [Fact]
    public void A_lost_connection_comes_back_with_the_token_of_the_moment()
    {
        var manager = Connect();
        Backend.ExpireAccessTokens();
        App.Await(() => PeopleService.Instance.Fetch(["a"]));
        for (var drop = 0; drop < 6; drop++)
        {
            AwaitBackend();
            Backend.DropEventSockets();
            App.Until(() => manager.State == "Closed");
            App.Until(() => manager.State == "Open", seconds: 6);
        }
        App.Push(News);
        App.Until(() => heard.Count == 1);
        manager.Disconnect();
        App.Wait(10);
        Assert.Equal("Uninitialized", manager.State);
    }

    [Fact]
    public void Whoever_registers_again_hears_everything_once()
    {
        var manager = Connect();
        manager.Register();
        App.Until(() => manager.State == "Open");
        // the backend learns from the network, and not from the clock, that the first connection is gone
        Assert.True(SpinWait.SpinUntil(() => Backend.EventSockets == 1, TimeSpan.FromSeconds(100)));
        App.Push(News);
        App.Until(() => heard.Count > 0);
        App.Wait(10);
        Assert.Single(heard);
    }

    [Fact]
    public void It_gives_up_after_four_attempts_until_the_server_is_back()
    {
        App.ExpectError("users://profiles/find_one_with_options");
        var manager = Connect();
        var server = WebClient.Current.StandIn;
        var attempts = App.Lines.Count(IsAttempt);
        LoseBackend();
        // on a connection that stands already
        Backend.Fail("users://profiles/find_one_with_options", new RouteFailure());
        Backend.DropEventSockets();
        App.Wait(60);
        Assert.Equal(4, App.Lines.Count(IsAttempt) - attempts);
        Assert.Equal("Closed", manager.State);
        // nobody touches the app, and the token runs out
        Backend.ExpireAccessTokens();
        WebClient.Current.StandIn = server;
        Backend.RestoreRoutes();
        App.Until(() => manager.State == "Open", seconds: 21);

        static bool IsAttempt(LogLine line) => line.Text.Contains("Register Connecting to");
    }
}
