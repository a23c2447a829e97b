using Velkor.Adverts;
using Velkor.Backend.Controls;
using Velkor.Engine;
using Velkor.Testing;

namespace Velkor.App.Tests;

public sealed class AdvertTests : AppTest
{
    static int Coins => ProfileManager.Existing.Current!.Coins;

    public AdvertTests()
    {
        App.PrepareApp().StartAsGuest();
        App.Until(() => AdUnitsProvider.WatchToEarnProvider?.p_IsRewardedVideoAvailable == true);
    }

    static void Watch() => AdUnitsProvider.WatchToEarnProvider!.ShowVideoPlacement($"{AdPlacement.DefaultRewardedVideo}");

    [Fact]
    public void A_film_is_paid_when_it_was_seen_to_its_end_and_only_so_often_a_day()
    {
        var before = Coins;
        Watch();
        App.Until(() => App.Sees(Role.Button, "Leave the film without a reward"));
        App.Wait(6);
        App.Screenshot("advert");
        App.Find(Role.Button, "Leave the film without a reward").Press();
        App.Wait(10);
        Assert.Equal(before, Coins);

        for (var i = 1; i <= 4; i++)
        {
            Watch();
            App.Until(() => Coins == before + 40 * i, 30);
            App.Wait(3);
        }
        Assert.False(AdUnitsProvider.WatchToEarnProvider!.p_IsRewardedVideoAvailable);
        Watch();
        App.Until(() => App.SeesText("No films"));
    }

    [Fact]
    public void A_reward_whose_answer_was_lost_is_celebrated_all_the_same()
    {
        App.AllowsRefusals = true;
        App.WatchesCelebrations = true;
        App.ExpectError("can't connect");
        App.Backend.Controls.Fail("adverts://films/finish", new RouteFailure { LosesAnswer = true, Times = 1 });
        var before = Coins;
        Watch();
        App.Until(() => App.Sees(Role.Button, "Done"), 30, "The celebration");
        App.Wait(0.5);
        App.Find(Role.Button, "Done").Press();
        App.Until(() => Coins == before + 40);
        Assert.False(App.SeesText("Something went wrong"));
    }

    [Fact]
    public void Whoever_has_seen_a_film_while_the_server_was_away_need_not_see_another()
    {
        App.ExpectError("asked for");
        App.Backend.Controls.Fail("adverts://films/finish", new RouteFailure { Code = 500 });
        var before = Coins;
        for (var i = 1; i <= 2; i++)
        {
            Watch();
            App.Until(() => App.SeesText("Something went wrong"), 60);
            App.Wait(0.5);
            App.Find(Role.Button, "OK").Press();
            App.Wait(1);
        }
        App.Backend.Controls.RestoreRoutes();
        Watch();
        App.Until(() => Coins == before + 40, 5);
        // the next one is a film again
        App.Wait(3);
        Watch();
        App.Until(() => App.Sees(Role.Button, "Leave the film without a reward"));
    }

    [Fact]
    public void Whoever_watches_a_film_for_something_else_first_gets_what_the_one_before_has_brought()
    {
        App.ExpectError("HTTP 500");
        App.Backend.Controls.Fail("adverts://films/finish", new RouteFailure());
        var before = Coins;
        Watch();
        App.Until(() => App.SeesText("Something went wrong"), 60);
        App.Wait(0.5);
        App.Find(Role.Button, "OK").Press();
        App.Wait(1);
        App.Backend.Controls.RestoreRoutes();
        AdUnitsProvider.WatchToEarnProvider!.ShowVideoPlacement($"{AdPlacement.ArcadeEnergy}");
        App.Until(() => Coins == before + 40 && App.Sees(Role.Button, "Leave the film without a reward"));
    }

    [Fact]
    public void Whoever_cannot_begin_a_film_learns_why()
    {
        App.ExpectError("HTTP 500");
        App.Backend.Controls.Delay("adverts://films/begin", TimeSpan.FromSeconds(3));
        App.Backend.Controls.Fail("adverts://films/begin", new RouteFailure());
        using (App.Run.Enter()) NavigationManager.Existing.SetDeepLink("ads:menu", DeepLinkSource.APP_LINK);
        App.Until(() => App.Sees(Role.Button, "Watch a film"));
        App.Wait(0.5);
        App.Find(Role.Button, "Watch a film").Press();
        App.Until(() => LoadingManager.Existing.IsFullScreenLoadingScreenDisplayed());
        App.Until(() => App.SeesText("Something went wrong"));
        Assert.False(App.SeesText("No films"));
    }

    [Fact]
    public void Nobody_is_paid_for_a_film_that_cannot_be_over()
    {
        using var client = App.NewClient();
        App.Meanwhile(client.BecomeGuest);
        var film = """{"placement": "DefaultRewardedVideo"}""";
        Assert.Equal(200, App.Meanwhile(() => client.Post("adverts://films/begin", film)).Status);
        App.Wait(5);
        Assert.Equal(403, App.Meanwhile(() => client.Post("adverts://films/finish", film)).Status);
        App.Wait(8);
        Assert.Equal(200, App.Meanwhile(() => client.Post("adverts://films/finish", film)).Status);
        Assert.Equal(404, App.Meanwhile(() => client.Post("adverts://films/finish", film)).Status);
    }
}
