using Velkor.App.Tests.Shell;
using Velkor.Backend.Controls;
using Velkor.Collection;
using Velkor.Engine;
using Velkor.Testing;
using Velkor.UI;

namespace Velkor.App.Tests.Home;

public sealed class HomeTests : ShellTest
{
    [Fact]
    public void What_has_come_stands_below_the_purse_for_a_moment()
    {
        App.Meanwhile(() => App.Backend.Controls.Grant(ProfileManager.Existing.ProfileId, """{"coins": 1500}"""));
        App.Await(() => ProfileManager.Existing.RefreshCurrentProfile());
        App.Until(() => App.SeesText("+1,500"));
        App.Wait(0.5);
        App.Screenshot("purse-gain", new WindowShape(750, 1334));
        App.Until(() => !App.SeesText("+1,500") && App.SeesText("2,500"));
        // what others have is no loss, and one's own no gain
        var other = new ProfileViewModel("c0113c70-0000-4000-8000-000100000010", "HannesRookies");
        Open(LayoutDefinitions.GetUserCollectionScreen(new UserCollectionInitializationData(other.Id), 0, other));
        App.Until(() => App.SeesText("HannesRookies") && !App.SeesText("2,500"));
        App.Press(Key.Escape);
        App.Until(() => App.SeesText("2,500"));
        Assert.False(App.SeesText("+2,500"));
    }

    [Fact]
    public void The_table_has_two_halves_where_there_is_room_and_keeps_its_order()
    {
        string[] Places() => [.. Find("Near").Children.Select(shelf => shelf.Name)];
        var before = Places();
        App.Resize(new WindowShape(1920, 1080));
        App.Step(3);
        Assert.True(Find("Far").Find("Activities")!.Transform.Width > 500);
        Assert.DoesNotContain("Activities", Places());
        App.Resize(new WindowShape(750, 1334));
        App.Step(3);
        Assert.Equal(before, Places());
        Assert.InRange(Find("Activities").Transform.Width, 500, 750);
    }

    [Fact]
    public void A_pack_that_cannot_be_asked_for_is_not_lost()
    {
        App.Backend.Controls.Fail("packs://pack_instances/find", new RouteFailure { Status = 500 });
        App.ExpectError("pack_instances/find");
        Later(TimeSpan.FromMinutes(6));
        ComeBack();
        App.Until(() => App.Sees(Role.Button, "Try again"));
        App.Backend.Controls.RestoreRoutes();
        App.Until(() => App.SeesText("3 packs are waiting"));
    }

    [Fact]
    public void The_server_is_asked_again_only_for_what_may_have_changed()
    {
        string[] shelves = ["pack_instances/find", "mystery_box_instances/info", "timed_claimables/find", "recently_acquired", "showcase", "set_award/progress", "articles/for_profile"];
        string[] Asked() => [.. shelves.Where(shelf => App.Backend.Controls.Journal.Any(call => call.Route.Contains(shelf)))];
        App.Wait(2);
        Assert.Equal(shelves, Asked());
        ComeBack();
        Assert.Empty(Asked());
        // all of it is there at once
        Assert.True(App.SeesText("3 packs are waiting"));
        FirstEvening.Begin(App);
        App.Wait(2);
        ComeBack();
        Assert.Empty(Asked());
        Later(TimeSpan.FromMinutes(6));
        ComeBack();
        Assert.Equal(shelves, Asked());
    }

    [Fact]
    public void What_nobody_was_told_of_is_counted_on_the_way_and_when_the_menu_opens()
    {
        bool IsCounted(string route) => App.Backend.Controls.Journal.Any(call => call.Route.Contains(route));
        App.Wait(2);
        App.Backend.Controls.ClearJournal();
        Open(LayoutDefinitions.GetSettingsScreen());
        Assert.False(IsCounted("articles/count_unread"));
        Later(TimeSpan.FromMinutes(6));
        Open(LayoutDefinitions.GetMissionsScreen());
        App.Until(() => IsCounted("articles/count_unread"));
        Assert.True(IsCounted("contests"));
        Assert.False(IsCounted("set_award_instance/claimable_count"));
        NavMenuToggle.Existing.SetVisible(true);
        App.Until(() => IsCounted("set_award_instance/claimable_count"));
    }

    [Fact]
    public void Whoever_has_scrolled_goes_on_seeing_what_they_saw_when_an_award_comes_above()
    {
        App.Backend.Controls.Delay("collections://set_award_instance/find", TimeSpan.FromSeconds(6));
        App.Find(Role.Button, "Open all").Press();
        App.Wait(3);
        Find("Near").GetAbove<ScrollView>()!.DistanceFromTop = 700;
        App.Step(2);
        var (news, table) = (Find("News"), App.Stage.Root);
        var seen = SeenPlace.Of(news, table).Middle;
        App.Until(() => Find("EarnedAwards").Transform.Height > 50);
        App.Step(2);
        Assert.Equal(seen, SeenPlace.Of(news, table).Middle);
    }

    [Fact]
    public void One_thing_after_the_other_calls_and_sales_come_after_the_first_award()
    {
        Assert.Equal("Open", Calling());
        Assert.DoesNotContain("Featured", Titles());
        Assert.DoesNotContain("Store", Titles());
        FirstEvening.Begin(App);
        App.Until(() => Titles().Contains("Store"));
        Assert.Contains("Featured", Titles());
        App.Until(() => Calling() == "Claim");
    }

    [Fact]
    public void Nobody_is_told_to_wait_for_tomorrow_while_the_pack_of_the_day_lies_there()
    {
        FirstEvening.Begin(App);
        App.Until(() => App.SeesText("A new pack every day"));
        while (!App.SeesText("120\u00A0coins"))
        {
            App.FindAll(Role.Button).Last(static button => button.Label == "Claim").Press();
            App.Wait(2);
        }
        App.Until(() => App.SeesText("A new pack tomorrow"));
        // the same moment, in New York
        App.Clock.Zone = TimeZoneInfo.CreateCustomTimeZone("test", TimeSpan.FromHours(-5), "test", "test");
        ComeBack();
        Assert.True(App.SeesText("A new pack later today"));
        App.Clock.Zone = TimeZoneInfo.Utc;
        // tomorrow comes while they look
        Open(LayoutDefinitions.GetMissionsScreen(), clearStack: true);
        App.Clock.Advance(App.Clock.GetUtcNow().Date.AddDays(1) - App.Clock.GetUtcNow().DateTime - TimeSpan.FromSeconds(10));
        Open(LayoutDefinitions.GetHomeScreen(), clearStack: true);
        App.Until(() => App.SeesText("A new pack tomorrow"));
        App.Until(() => App.SeesText("A new pack every day"), seconds: 12);
    }

    [Fact]
    public void What_explains_the_app_is_put_away_for_good()
    {
        Assert.True(App.SeesText("Getting started"));
        App.Find(Role.Button, "Hide").Press();
        App.Until(() => App.Sees(Role.Button, "Cancel"));
        App.Find(Role.Button, "Cancel").Press();
        App.Wait(1);
        Assert.True(App.SeesText("Getting started"));
        App.Find(Role.Button, "Hide").Press();
        App.Until(() => App.Sees(Role.Button, "Cancel"));
        App.FindAll(Role.Button).First(button => button.Label == "Hide" && button.Object.GetAbove<Popup>() is not null).Press();
        App.Until(() => !App.SeesText("Getting started"));
        ComeBack();
        Assert.False(App.SeesText("Getting started"));
    }

    [Fact]
    public void Who_came_while_their_clock_was_ahead_is_not_new_until_that_day()
    {
        App.Clock.Sleep(TimeSpan.FromDays(-300));
        ComeBack();
        Assert.False(App.SeesText("Getting started"));
    }

    void ComeBack()
    {
        Open(LayoutDefinitions.GetSettingsScreen(), clearStack: true);
        App.Backend.Controls.ClearJournal();
        Open(LayoutDefinitions.GetHomeScreen(), clearStack: true);
        App.Wait(2);
    }

    void Later(TimeSpan time) => App.Clock.Advance(time);

    string? Calling() => App.FindAll(Role.Button).SingleOrDefault(static button => button.Object.IsBelow(AppRun.Current.Stage.Root.GetBelow<Velkor.Home.HomeTable>()!.Owner)
        && button.Object.Get<Panel>() is { } panel && panel.Color == Theme.Current.Accent)?.Label;

    List<string> Titles() => [.. Find("Near").GetAllBelow<Label>().Where(static label => label.Owner.Parent?.Name == "Shelf title").Select(static label => ((IWritten)label).PlainText)];

    SceneObject Find(string name) => App.Stage.Root.GetBelow<Velkor.Home.HomeTable>()!.Owner.GetAllBelow<StackGroup>(withInactive: true).First(group => group.Owner.Name == name).Owner;
}
