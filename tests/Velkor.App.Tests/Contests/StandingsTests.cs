using Velkor.Contests;
using Velkor.Engine;
using static Velkor.LayoutDefinitions;

namespace Velkor.App.Tests.Contests;

public sealed class StandingsTests : ContestTest
{
    [Fact]
    public void People_turn_the_pages_and_find_themselves()
    {
        GiveCards();
        var nine = Enter("nine").ContestDefinition;
        Advance(56);
        App.Open(root => StandingsScreen.Build(root, new JoinedContestData(nine.Id), pageCount: 20));
        App.Until(() => App.SeesText("1 / 3"));
        Assert.False(App.Find(Role.Button, "Page before").IsInteractable);
        App.Find(Role.Button, "Next page").Press();
        App.Until(() => App.SeesText("2 / 3"));
        App.Find(Role.Button, "Next page").Press();
        App.Until(() => App.SeesText("3 / 3"));
        Assert.False(App.Find(Role.Button, "Next page").IsInteractable);

        var place = Entry(nine).Rank!.Value;
        App.Find(Role.Button, "Show me").Press();
        App.Until(() => App.SeesText($"{(place - 1) / 20 + 1} / 3"));
        App.Wait(0.5);
        // in the bar above, in front of the board, and on it
        Assert.Equal(3, App.Stage.Root.GetAllBelow<Label>().Count(static label => label.Text == "MATILDA"));

        var following = App.Find(Role.Toggle, "I follow");
        var ground = following.Object.FindBelow("Ground")!;
        var usual = ground.Get<Panel>()!.Color;
        following.Press();
        App.Until(() => App.SeesText("Nobody whom you follow"));
        Assert.False(App.Sees(Role.Button, "Next page"));
        Assert.NotEqual(usual, ground.Get<Panel>()!.Color);

        // whoever wants to see themselves sees everybody again
        App.Find(Role.Button, "Show me").Press();
        App.Until(() => !App.SeesText("Nobody whom you follow"));
        Assert.Equal(usual, ground.Get<Panel>()!.Color);
    }

    [Fact]
    public void Whoever_looks_at_a_contest_that_is_cancelled_is_told_and_led_back()
    {
        GiveCards();
        var stakes = Enter("stakes").ContestDefinition;
        Assert.True(App.Await(() => ProfileManager.Existing.RefreshCurrentProfile()));
        var coins = ProfileManager.Existing.Current!.Coins;
        Open(GetJoinedContestScreen(JoinedContestScreenTab.STANDINGS, stakes.Id));
        App.Until(() => App.SeesText("of 25") || App.SeesText("are in"));
        App.Meanwhile(async () =>
        {
            await App.Backend.Controls.CancelContest(stakes.Id);
            return true;
        });
        App.Until(() => App.SeesText("You have your entry fee back") && ProfileManager.Existing.Current!.Coins == coins + 500);
        App.Find(Role.Button, "OK").Press();
        Settle();
        Assert.DoesNotContain("Standings", Here, StringComparison.Ordinal);
    }
}
