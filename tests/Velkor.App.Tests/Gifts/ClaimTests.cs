using Velkor.App.Tests.Shell;
using Velkor.Backend.Controls;
using Velkor.Engine;
using Velkor.Testing;

namespace Velkor.App.Tests.Gifts;

public sealed class ClaimTests : ShellTest
{
    [Fact]
    public void What_time_gives_is_taken_on_two_tiles_which_then_say_when_there_is_more()
    {
        void Claim(int which) => App.FindAll(Role.Button).Where(static button => button.Label == "Claim").ElementAt(which).Press();
        App.Until(() => App.FindAll(Role.Button).Count(static button => button.Label == "Claim") == 2);
        App.Screenshot("home-gifts", new WindowShape(750, 1334));

        // the answer is lost, and the box was given all the same
        App.ExpectError("can't connect");
        App.Backend.Controls.Fail("dispensary://mystery_box_instances/claim", new RouteFailure { Times = 1, LosesAnswer = true });
        Claim(0);
        App.Until(() => App.SeesText("Next in: 19:"));
        // the next one lies there at once, however long the news take
        App.Backend.Controls.Delay("minigames://timed_claimables/find_available", TimeSpan.FromSeconds(20));
        foreach (var gift in new[] { "1 pack", "120\u00A0coins", "300\u00A0coins, 5\u00A0gems" })
        {
            App.Until(() => App.SeesText(gift));
            Claim(0);
        }
        // none is left: the next one is the purse
        App.Until(() => App.SeesText("120\u00A0coins") && !App.Sees(Role.Button, "Claim"));
        App.Backend.Controls.RestoreRoutes();
        App.Screenshot("home-gifts-claimed", new WindowShape(750, 1334));
        Assert.Contains("box_", QurelPlayerPrefs.pendingNotificationIds.p_Value);
        Assert.Contains("reward_coin-purse", QurelPlayerPrefs.pendingNotificationIds.p_Value);

        App.Find(Role.Button, "Mystery box").Press();
        App.Until(() => App.Sees(Role.Button, "Close"));
        App.Wait(1);
        App.Screenshot("mystery-box", new WindowShape(750, 1334));
        App.Find(Role.Button, "Close").Press();

        App.Clock.Advance(TimeSpan.FromHours(20));
        App.Until(() => App.FindAll(Role.Button).Count(static button => button.Label == "Claim") == 2);
    }

    [Fact]
    public void What_was_given_while_the_line_was_cut_lies_there_until_it_has_been_seen()
    {
        int Claims() => App.FindAll(Role.Button).Count(static button => button.Label == "Claim");
        App.Until(() => Claims() == 2);
        App.ExpectError("can't connect");
        foreach (var route in new[] { "dispensary://mystery_box_instances/claim", "minigames://timed_claimables/claim" })
        {
            App.Backend.Controls.Fail(route, new RouteFailure { LosesAnswer = true });
            App.FindAll(Role.Button).Where(static button => button.Label == "Claim").ElementAt(route[0] == 'd' ? 0 : 1).Press();
            App.Until(() => App.Sees(Role.Button, "OK"), seconds: 60);
            App.Find(Role.Button, "OK").Press();
            App.Until(() => !App.Sees(Role.Button, "OK"));
        }
        App.Backend.Controls.RestoreRoutes();
        App.Wait(1);
        Assert.Equal(2, Claims());
        App.FindAll(Role.Button).First(static button => button.Label == "Claim").Press();
        App.Until(() => App.SeesText("Next in: 19:"));
        Assert.True(App.SeesText("1 pack"));
        App.Find(Role.Button, "Claim").Press();
        App.Until(() => App.SeesText("120\u00A0coins"));
    }

    [Fact]
    public void After_a_night_people_take_what_the_tile_shows_though_something_else_comes_first_by_then()
    {
        void Claim() => App.FindAll(Role.Button).Last(static button => button.Label == "Claim").Press();
        App.Until(() => App.SeesText("1 pack"));
        Claim();
        App.Until(() => App.SeesText("120\u00A0coins"));
        App.Wait(1);
        App.Clock.Sleep(TimeSpan.FromHours(20));
        App.Wait(1);
        Assert.True(App.SeesText("120\u00A0coins"));
        var before = ProfileManager.Existing.Current!.Coins;
        Claim();
        App.Until(() => ProfileManager.Existing.Current!.Coins == before + 120);
    }
}

public sealed class WelcomeGiftTests : AppTest
{
    [Fact]
    public void Who_has_signed_up_finds_a_gift_before_anything_is_asked()
    {
        App.PrepareApp();
        using var person = App.NewClient();
        App.Meanwhile(() => person.BecomeMember());
        using (App.Run.Enter()) AppDriver.Keep(person);
        App.Start();
        App.UntilHome();
        App.Until(() => App.SeesText("Something to begin with"));
        App.Wait(1);
        App.Screenshot("welcome-gift", new WindowShape(750, 1334));
        Assert.False(App.Sees(Role.Button, "Reject all"));

        // the cards in it are only looked at
        App.Press(Key.Tab);
        Assert.Equal("Claim", App.Stage.Input.Selection.Current?.Get<Button>()?.Label);
        App.Press(Key.Enter);
        App.Until(() => App.Sees(Role.Button, "Reject all"));
        var waiting = App.Await(static () => Velkor.Gifts.GiveawaysService.Instance.Find());
        Assert.Empty(waiting.Data!);
    }
}
