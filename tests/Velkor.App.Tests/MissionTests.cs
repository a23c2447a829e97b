using Velkor.App.Tests.Shell;
using Velkor.Backend.Controls;
using Velkor.Engine;
using Velkor.Redemption;
using Velkor.Services.Packs;
using Velkor.Testing;
using Velkor.UI;

namespace Velkor.App.Tests;

/// <summary>What holds for both pages.</summary>
public abstract class AnyMissionTests(string edition) : ShellTest(edition)
{
    [Fact]
    public void What_is_seen_stays_where_it_is_when_a_mission_above_it_is_done()
    {
        Open(LayoutDefinitions.GetMissionsScreen(), clearStack: true);
        App.FindAll(Role.Tab).Find(static tab => tab.Label == "First steps")?.Press();
        App.Until(() => App.SeesText("Your first pick"));
        var page = App.FindText("Your first pick").Object.GetAbove<ScrollView>()!;
        page.DistanceFromTop = 400;
        App.Step(2);
        var before = PlaceOf("Your first pick");
        // on another device
        var pack = App.Await(static () => PacksService.Instance.FindSealedPacks("profile", ProfileManager.Existing.ProfileId)).Data![0];
        App.Await(() => PacksService.Instance.OpenPacksAsync([pack.Id]));
        GlobalEventDispatcher.Existing.dispatcher.Dispatch(new ActivityChangedEvent(ActivityType.Missions));
        App.Wait(2);
        // it may lean to the other side
        Assert.Equal(before, PlaceOf("Your first pick"), 3f);
        page.DistanceFromTop = 0;
        App.Until(() => App.SeesText("Ready for you"));

        float PlaceOf(string title) => SeenPlace.Of(App.FindText(title).Object, App.Stage.Root).Middle.Y;
    }
}

public sealed class MissionTests() : AnyMissionTests("Pellan")
{
    [Fact]
    public void What_is_done_at_home_is_counted_there_and_fetched_among_the_missions()
    {
        App.Resize(new WindowShape(750, 1900));
        OpenPacks();
        // the box
        App.FindAll(Role.Button).First(static button => button.Label == "Claim" && button.Object.GetAbove<Velkor.Gifts.ClaimItemView>() is not null).Press();
        App.Until(() => App.Sees(Role.Button, "Missions 3+"));
        App.Screenshot("home-with-missions");

        Open(LayoutDefinitions.GetMissionsScreen(), clearStack: true);
        App.Until(() => App.SeesText("Open a pack"));
        // those that have just become full shake, and do not whirl around
        for (var frame = 0; frame < 120; frame++)
        {
            App.Step();
            Assert.All(App.FindAll(Role.Button).FindAll(static button => button.Label == "Claim"), button => Assert.InRange(SeenPlace.Of(button.Object, App.Stage.Root).Degrees, -3, 3));
        }
        App.Screenshot("missions");
        // the third one finishes "Three in a day"
        foreach (var (left, coins) in new[] { (3, 1100), (2, 1200), (2, 1300), (1, 1400) })
        {
            App.FindAll(Role.Button).First(static button => button.Label == "Claim").Press();
            App.Until(() => Claims == left && ProfileManager.Existing.Current!.Coins == coins);
            App.Wait(1);
        }
        App.Find(Role.Button, "Claim").Press();
        App.Until(() => Claims == 0);

        App.Find(Role.Tab, "Daily").Press();
        App.Until(() => App.SeesText("New missions in"));
        Assert.False(App.SeesText("Open a pack"));
        App.Find(Role.Button, "Medals").Press();
        App.Until(() => App.SeesText("Done on 01 Jan 2026"));
        Settle();
        App.FindAll(Role.Button).First(static button => button.Label.StartsWith("Tear the foil", StringComparison.Ordinal)).Press();
        Settle();
        App.Wait(1);
        App.Screenshot("medal-won");
        using (App.Run.Enter()) Navigator.NavigateBack();
        Settle();
        using (App.Run.Enter()) Navigator.NavigateBack();
        Settle();
        App.Find(Role.Tab, "First steps").Press();
        App.Find(Role.Button, "Your first pick").Press();
        App.Until(() => App.SeesText("The packs of the week cost less."));
        App.Wait(1);
        App.Screenshot("mission-unfolded");
        App.Find(Role.Button, "Get it").Press();
        Settle();
        Assert.Equal("Store", Navigation.GetMiddleSceneTitle());
    }

    [Fact]
    public void What_was_handed_in_is_gone_also_while_the_news_are_on_their_way()
    {
        OpenPacks();
        Open(LayoutDefinitions.GetMissionsScreen(), clearStack: true);
        App.Until(() => Claims == 2);
        App.Wait(0.5);
        App.Backend.Controls.Delay("quests://quest_instances/quests_for_profile", TimeSpan.FromSeconds(20));
        App.FindAll(Role.Button).First(static button => button.Label == "Claim").Press();
        App.Until(() => Claims == 1 && ProfileManager.Existing.Current!.Coins == 1100);
        App.Wait(0.5);
        // also for whoever has gone on before its reward was seen, and comes back
        App.Backend.Controls.Delay("quests://quest_instances/claim", TimeSpan.FromSeconds(2));
        App.Find(Role.Button, "Claim").Press();
        Open(LayoutDefinitions.GetSettingsScreen());
        App.Until(() => ProfileManager.Existing.Current!.Coins == 1200);
        using (App.Run.Enter()) Navigator.NavigateBack();
        Settle();
        Assert.Equal(0, Claims);
    }

    [Fact]
    public void What_was_paid_while_the_line_was_cut_stays_until_it_has_been_seen()
    {
        const string claim = "quests://quest_instances/claim";
        OpenPacks();
        Open(LayoutDefinitions.GetMissionsScreen(), clearStack: true);
        App.Until(() => Claims == 2);
        App.Wait(0.5);
        App.ExpectError("can't connect");
        App.Backend.Controls.Fail(claim, new RouteFailure { LosesAnswer = true });
        App.FindAll(Role.Button).First(static button => button.Label == "Claim").Press();
        App.Until(() => App.Sees(Role.Button, "OK"), seconds: 60);
        App.Find(Role.Button, "OK").Press();
        App.Backend.Controls.RestoreRoutes();
        // also after having been elsewhere
        Open(LayoutDefinitions.GetHomeScreen(), clearStack: true);
        Open(LayoutDefinitions.GetMissionsScreen(), clearStack: true);
        App.Until(() => Claims == 2);
        App.WatchesCelebrations = true;
        App.FindAll(Role.Button).First(static button => button.Label == "Claim").Press();
        App.Until(() => RedemptionCelebrationManager.Instance!.IsPlaying);
        Assert.Equal(1100, ProfileManager.Existing.Current!.Coins);
    }

    [Fact]
    public void Whoever_opens_their_computer_in_the_morning_finds_the_missions_of_that_day()
    {
        Open(LayoutDefinitions.GetMissionsScreen(), clearStack: true);
        App.Find(Role.Tab, "Daily").Press();
        App.Until(() => App.SeesText("New missions in 11:"));
        App.Clock.Sleep(TimeSpan.FromHours(20));
        App.Until(() => App.SeesText("New missions in 15:"), seconds: 30);
    }

    [Fact]
    public void The_divider_that_was_pressed_begins_at_its_top_and_stays_open()
    {
        App.Resize(new WindowShape(750, 1334));
        OpenPacks();
        Open(LayoutDefinitions.GetMissionsScreen(), clearStack: true);
        App.Find(Role.Tab, "First steps").Press();
        App.Until(() => App.SeesText("A lucky hand"));
        var page = App.FindText("A lucky hand").Object.GetAbove<ScrollView>()!;
        page.DistanceFromTop = 400;
        App.Find(Role.Tab, "Daily").Press();
        App.Wait(0.5);
        Assert.Equal(0, page.DistanceFromTop);
        // what can be fetched is shown first to whoever comes back, unless they have chosen something else by then
        Open(LayoutDefinitions.GetSettingsScreen());
        App.Backend.Controls.Delay("quests://quest_instances/quests_for_profile", TimeSpan.FromSeconds(2));
        using (App.Run.Enter()) Navigator.NavigateBack();
        Settle();
        App.Find(Role.Tab, "First steps").Press();
        App.Wait(3);
        Assert.True(App.SeesText("A lucky hand"));
    }

    void OpenPacks()
    {
        App.Until(() => App.Sees(Role.Button, "Open all"));
        App.Find(Role.Button, "Open all").Press();
        App.Until(() => App.SeesText("A new pack every day"));
    }

    int Claims => App.FindAll(Role.Button).Count(static button => button.Label == "Claim");
}

public sealed class MissionPageTests() : AnyMissionTests("Zenquo")
{
    [Fact]
    public void All_missions_lie_on_one_page_whose_sections_stay_as_they_were_left()
    {
        Open(LayoutDefinitions.GetMissionsScreen(), clearStack: true);
        App.Until(() => App.SeesText("Tear the foil"));
        App.Find(Role.Button, "First steps").Press();
        App.Until(() => !App.SeesText("Tear the foil"));
        Open(LayoutDefinitions.GetHomeScreen(), clearStack: true);
        Open(LayoutDefinitions.GetMissionsScreen(), clearStack: true);
        App.Until(() => App.Sees(Role.Button, "First steps"));
        App.Wait(1);
        Assert.False(App.SeesText("Tear the foil"));
    }
}
