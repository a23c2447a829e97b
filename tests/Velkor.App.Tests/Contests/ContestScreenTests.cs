using Velkor.Backend.Controls;
using Velkor.Contests;
using Velkor.Engine;
using Velkor.Testing;
using static Velkor.LayoutDefinitions;

namespace Velkor.App.Tests.Contests;

public sealed class ContestScreenTests : ContestTest
{
    [Fact]
    public void Somebody_finds_a_contest_pays_its_fee_and_fills_their_lineup()
    {
        GiveCards();
        Open(GetContestsScreen(ContestsScreenTab.UPCOMING_CONTESTS));
        App.Until(() => App.SeesText("Five at Dusk"));
        App.Wait(2);
        App.Screenshot("contests", Phone);
        App.Find(Role.Button, "Harbour Stakes").Press();
        Settle();
        App.Until(() => App.Sees(Role.Button, "Join 500"));
        App.Wait(2);
        App.Screenshot("contest", Phone);
        App.Find(Role.Button, "Comments").Press();
        App.Until(() => App.Sees(Role.Button, "Write a comment"));
        App.Press(Key.Escape);
        App.Until(() => !App.Sees(Role.Button, "Write a comment"));
        App.Find(Role.Button, "Join 500").Press();
        App.Until(() => App.SeesText("Pay the entry fee?"));
        App.Wait(1);
        App.Find(Role.Button, "OK").Press();
        App.Until(() => Here.EndsWith("ContestLineupEditor", StringComparison.Ordinal));
        App.Until(static () => ProfileManager.Existing.Current!.Coins == 2500);
    }

    [Fact]
    public void Whoever_lacks_the_fee_learns_how_much()
    {
        var stakes = Find("stakes");
        // as far as the app knows, without money
        BecomeMember();
        Open(GetContestDetailsScreen(stakes.Id, ContestDetailsScreenType.UPCOMING_CONTEST));
        App.Until(() => App.Sees(Role.Button, "Join 500"));
        App.Find(Role.Button, "Join 500").Press();
        App.Until(() => App.SeesText("You need 500 more coins to do this."));
        Assert.DoesNotContain(App.Backend.Controls.Journal, static entry => entry.Route.EndsWith("/join", StringComparison.Ordinal));
    }

    [Fact]
    public void An_evening_from_dusk_to_the_prize()
    {
        GiveCards();
        var five = Enter("five").ContestDefinition;
        Open(GetContestsScreen(ContestsScreenTab.JOINED_CONTESTS));
        App.Until(() => App.SeesText("Five at Dusk"));
        Advance(8);
        App.Wait(2);
        App.Screenshot("mine-live", Phone);
        Open(GetJoinedContestScreen(JoinedContestScreenTab.SCORING, five.Id));
        App.Wait(2);
        App.Screenshot("scoring", Phone);
        App.Screenshot("scoring", new WindowShape(1600, 1000));
        Assert.True(App.SeesText("Five at Dusk"));
        Open(GetJoinedContestScreen(JoinedContestScreenTab.STANDINGS, five.Id));
        App.Wait(2);
        App.Screenshot("standings", Phone);
        Advance(3);
        App.Until(() => App.SeesText("Contest over"));
        App.Screenshot("standings-over", Phone);
        App.Find(Role.Button, "OK").Press();

        Open(GetContestsScreen(ContestsScreenTab.JOINED_CONTESTS));
        App.Until(() => App.Sees(Role.Button, "Claim"));
        App.Find(Role.Button, "Sort and filter").Press();
        App.Wait(1);
        App.Find(Role.Toggle, "Over").Press();
        App.Find(Role.Button, "Apply").Press();
        App.Until(() => App.Sees(Role.Button, "Show all"));
        App.Find(Role.Button, "Show all").Press();
        App.Until(() => App.Sees(Role.Button, "Claim"));
        App.Wait(1);
        App.Screenshot("mine-won", Phone);
        // how it went can be looked at before the prize is taken
        App.Find(Role.Button, "Five at Dusk").Press();
        Settle();
        App.Until(() => App.SeesText("of 40  ·  Five at Dusk"));
        using (App.Run.Enter()) Navigator.NavigateBack();
        Settle();
        App.Until(() => App.Sees(Role.Button, "Claim"));
        var coins = ProfileManager.Existing.Current!.Coins;
        App.Backend.Controls.Delay("contests://contest_instances/find_instances", TimeSpan.FromSeconds(20));
        App.Find(Role.Button, "Claim").Press();
        App.Until(() => !App.Sees(Role.Button, "Claim"));
        App.Until(() => ProfileManager.Existing.Current!.Coins > coins);
        App.Backend.Controls.RestoreRoutes();
        App.Wait(1);
        App.Screenshot("mine-claimed", Phone);
        App.Find(Role.Button, "More about this contest").Press();
        App.Until(() => App.SeesText("Prizes"));
        App.Wait(1);
        App.Screenshot("mine-menu", Phone);
        Assert.False(App.Sees(Role.Button, "Eligible cards"));
    }

    [Fact]
    public void A_newcomer_reads_how_few_places_they_can_fill_before_they_pay()
    {
        Open(GetContestDetailsScreen(Find("stakes").Id, ContestDetailsScreenType.UPCOMING_CONTEST));
        App.Until(() => App.Sees(Role.Button, "Join 500"));
        App.Find(Role.Button, "Join 500").Press();
        App.Until(() => App.SeesText("don't get it back. 1 of your cards fits."));
    }

    [Fact]
    public void The_keyboard_stays_on_the_way_in_while_the_page_is_fetched_anew()
    {
        Open(GetContestDetailsScreen(Find("nine").Id, ContestDetailsScreenType.UPCOMING_CONTEST));
        App.Until(() => App.Sees(Role.Button, "Join for free"));
        for (var presses = 0; presses < 20 && App.Stage.Input.Selection.Current != App.Find(Role.Button, "Join for free").Object; presses++) App.Press(Key.Tab);
        App.Wait(32);
        App.Press(Key.Enter);
        App.Until(() => Here.EndsWith("ContestLineupEditor", StringComparison.Ordinal));
    }

    [Fact]
    public void Whoever_confirms_the_fee_too_late_is_not_sent_to_buy_cards()
    {
        GiveCards();
        var stakes = Find("stakes");
        Open(GetContestDetailsScreen(stakes.Id, ContestDetailsScreenType.UPCOMING_CONTEST));
        App.Until(() => App.Sees(Role.Button, "Join 500"));
        App.Find(Role.Button, "Join 500").Press();
        App.Until(() => App.SeesText("Pay the entry fee?"));
        App.Clock.Advance(stakes.FinishTime!.Value.AddMinutes(-30) - App.Clock.GetUtcNow().UtcDateTime);
        App.Find(Role.Button, "OK").Press();
        App.Until(() => App.SeesText("It is too late to join this contest."));
    }

    [Fact]
    public void Whoever_joins_a_contest_that_was_just_cancelled_reads_one_message_after_the_other()
    {
        GiveCards();
        var nine = Find("nine");
        Open(GetContestDetailsScreen(nine.Id, ContestDetailsScreenType.UPCOMING_CONTEST));
        App.Until(() => App.Sees(Role.Button, "Join for free"));
        App.Meanwhile(async () =>
        {
            await App.Backend.Controls.CancelContest(nine.Id);
            return true;
        });
        App.ExpectError("It is too late to enter");
        App.Find(Role.Button, "Join for free").Press();
        App.Until(() => App.SeesText("It is too late to join this contest."));
        App.Wait(3);
        Assert.False(App.SeesText("Contest cancelled"));
        App.Find(Role.Button, "OK").Press();
        App.Until(() => App.SeesText("Contest cancelled"));
    }

    [Fact]
    public void Whoever_looks_at_a_contest_that_fills_up_is_led_to_the_others()
    {
        var nine = Find("nine");
        Open(GetContestDetailsScreen(nine.Id, ContestDetailsScreenType.UPCOMING_CONTEST));
        App.Until(() => App.Sees(Role.Button, "Join for free"));
        Change(controls => controls.LimitContest(nine.Id, nine.PlayerCount));
        App.Wait(32);
        Assert.True(App.SeesText("All places are taken."));
        Change(controls => controls.CancelContest(nine.Id));
        App.Wait(32);
        Assert.False(App.SeesText("already over"));
        App.Find(Role.Button, "OK").Press();
        Settle();

        var five = Find("five");
        Change(controls => controls.LimitContest(five.Id, five.PlayerCount));
        Open(GetContestDetailsScreen(five.Id, ContestDetailsScreenType.UPCOMING_CONTEST));
        App.Until(() => App.Sees(Role.Button, "Contests"));
        App.Find(Role.Button, "Contests").Press();
        Settle();
        App.Until(() => App.SeesText("Harbour Stakes"));

        void Change(Func<BackendControls, Task> change) => App.Meanwhile(async () =>
        {
            await change(App.Backend.Controls);
            return true;
        });
    }

    [Fact]
    public void Whoever_has_taken_their_prize_on_another_device_reads_that_they_have_it()
    {
        GiveCards();
        var five = Enter("five").ContestDefinition;
        Advance(15);
        Open(GetContestsScreen(ContestsScreenTab.JOINED_CONTESTS));
        App.Until(() => App.Sees(Role.Button, "Claim"));
        Assert.True(App.Await(() => ContestsService.Instance.ClaimReward(Entry(five).InstanceId, "elsewhere")).IsSuccess);
        App.ExpectError("This prize has been fetched");
        App.Find(Role.Button, "Claim").Press();
        App.Until(() => App.SeesText("You have this prize already."));
        Assert.False(App.SeesText("Something went wrong"));
    }

    [Fact]
    public void A_link_to_a_contest_that_does_not_exist_says_so_and_opens_nothing()
    {
        App.ExpectError("Bad contests deeplink");
        Assert.False(App.Await(() => DeepLinkManager.Existing.Navigate("contests:details:gone", DeepLinkSource.LINK_WIDGET)));
        Assert.True(App.SeesText("This contest does not exist."));
        Assert.True(App.Await(() => DeepLinkManager.Existing.Navigate($"contests:details:{Find("nine").Id}", DeepLinkSource.LINK_WIDGET)));
    }

    [Fact]
    public void Waiting_gives_way_to_points_when_the_games_begin()
    {
        GiveCards();
        var five = Enter("five").ContestDefinition;
        Open(GetJoinedContestScreen(JoinedContestScreenTab.LINEUP, five.Id));
        App.Clock.Advance(five.Time.AddSeconds(-40) - App.Clock.GetUtcNow().UtcDateTime);
        // the next answer has just been there
        App.Wait(31);
        Assert.True(App.SeesText("Starts in") && App.Sees(Role.Button, "Change lineup"));
        App.Wait(12);
        Assert.True(App.SeesText("Points") && !App.SeesText("Starts in") && !App.Sees(Role.Button, "Change lineup"));
    }

    [Fact]
    public void Whoever_is_taken_out_by_mistake_can_go_back_also_when_they_have_played_already()
    {
        GiveCards();
        var nine = Enter("nine").ContestDefinition;
        // the last evening has begun
        App.Clock.Advance(nine.Time.AddHours(48.5) - App.Clock.GetUtcNow().UtcDateTime);
        Open(GetContestLineupEditorScreen(nine.Id, null, navigateToLineupOnConfirm: false));
        const string TakeOut = "Take out ";
        var ways = App.FindAll(Role.Button).Select(static button => button.Label).Where(static label => label.StartsWith(TakeOut, StringComparison.Ordinal)).ToList();
        Assert.Equal(9, ways.Count);
        foreach (var way in ways)
        {
            App.Find(Role.Button, way).Press();
            App.Until(() => App.Sees(Role.Button, way[TakeOut.Length..]));
            App.Find(Role.Button, way[TakeOut.Length..]).Press();
            App.Until(() => App.Sees(Role.Button, way));
        }
        Assert.False(App.Find(Role.Button, "Confirm lineup").IsInteractable);
    }

    [Fact]
    public void A_prize_whose_answer_was_lost_is_offered_again()
    {
        GiveCards();
        var five = Enter("five").ContestDefinition;
        Assert.True(App.Await(() => ContestsService.Instance.JoinContest(Find("nine").Id, "nine")).IsSuccess);
        Open(GetContestsScreen(ContestsScreenTab.JOINED_CONTESTS));
        App.Clock.Advance(five.FinishTime!.Value.AddMinutes(1) - App.Clock.GetUtcNow().UtcDateTime);
        App.Until(() => App.Sees(Role.Button, "Claim"), seconds: 60);
        App.ExpectError("can't connect");
        App.Backend.Controls.Fail("contests://contest_instances/claim", new RouteFailure { LosesAnswer = true });
        App.Find(Role.Button, "Claim").Press();
        App.Until(() => App.Stage.Root.GetAllBelow<PopupPanel>().Count > 0, seconds: 120);
        App.Backend.Controls.RestoreRoutes();
        App.Wait(1);
        App.FindAll(Role.Button).Last(static button => button.Object.GetAbove<PopupPanel>() is not null).Press();
        // it was paid out, and nobody has seen it
        App.Wait(35);
        Assert.Equal(ContestRewardState.CLAIMABLE, Entry(five).RewardState);
        // it lies where it was pressed, before what still runs
        Assert.Equal(["Claim", "Fill lineup"], App.FindAll(Role.Button).Select(static button => button.Label).Where(static label => label is "Claim" or "Fill lineup"));
        // also to whoever looks only at what isn't over
        App.Find(Role.Button, "Sort and filter").Press();
        App.Wait(1);
        App.Find(Role.Toggle, "In progress").Press();
        App.Find(Role.Button, "Apply").Press();
        App.Wait(1);
        var coins = ProfileManager.Existing.Current!.Coins;
        App.Find(Role.Button, "Claim").Press();
        App.Until(() => !App.Sees(Role.Button, "Claim"));
        Assert.Equal((ContestRewardState.CLAIMED, coins), (Entry(five).RewardState, ProfileManager.Existing.Current!.Coins));
    }

    [Fact]
    public void A_weekend_with_rewards_on_the_way()
    {
        GiveCards();
        var nine = Enter("nine").ContestDefinition;
        Open(GetContestsScreen(ContestsScreenTab.JOINED_CONTESTS));
        Advance(57);
        App.Wait(2);
        App.Screenshot("weekend", Phone);
        Assert.True(Entry(nine).AccruedValue > 100);
        // wherever they are, they see that something waits
        Assert.Contains(App.FindAll(Role.Button), static button => button.Label.StartsWith("Menu ", StringComparison.Ordinal));
        // what is taken beside the lineup is taken everywhere, also while the news are on their way
        Open(GetJoinedContestScreen(JoinedContestScreenTab.LINEUP, nine.Id));
        Found Reward() => App.Find(Role.Button, "A good start, 100 pts");
        App.Until(() => Reward().IsInteractable);
        App.Backend.Controls.Delay("contests://contest_instances/find_instances", TimeSpan.FromSeconds(20));
        Reward().Press();
        App.Until(() => !Reward().IsInteractable);
        using (App.Run.Enter()) Navigator.NavigateBack();
        Settle();
        Assert.False(Reward().IsInteractable);
        App.Backend.Controls.RestoreRoutes();
        App.Wait(2);
        App.Screenshot("weekend-claimed", Phone);
    }
}

public sealed class NightContestTests() : ContestTest("Frostel")
{
    [Fact]
    public void Beings_of_the_night_have_contests_of_their_own()
    {
        GiveCards();
        Open(GetContestsScreen(ContestsScreenTab.UPCOMING_CONTESTS));
        App.Until(() => App.SeesText("Lantern Stakes"));
        App.Wait(2);
        App.Screenshot("night", Phone);
        var five = Enter("five").ContestDefinition;
        Open(GetContestDetailsScreen(five.Id, ContestDetailsScreenType.JOINED_CONTEST));
        App.Wait(2);
        App.Screenshot("night-contest", Phone);
        Advance(8.5);
        Open(GetJoinedContestScreen(JoinedContestScreenTab.SCORING, five.Id));
        App.Wait(2);
        App.Screenshot("night-scoring", Phone);
        Assert.NotEmpty(Entry(five).Events);
        Open(GetContestScheduleScreen(new(five.Id, ContestDetailsScreenType.JOINED_CONTEST)));
        App.Wait(2);
        App.Screenshot("night-games", Phone);
        Open(GetContestsScreen(ContestsScreenTab.HEAT_INDEX));
        App.Wait(2);
        App.Screenshot("night-heat", Phone);
    }
}
