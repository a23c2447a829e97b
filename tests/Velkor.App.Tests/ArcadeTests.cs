using Velkor.App.Tests.Shell;
using Velkor.Arcade;
using Velkor.Backend.Controls;
using Velkor.Engine;
using Velkor.Notifications;
using Velkor.Redemption;
using Velkor.Testing;

namespace Velkor.App.Tests;

/// <summary>Another edition shows the same prizes as ships.</summary>
public sealed class ArcadeShipTests() : ShellTest("Zenquo")
{
    [Fact]
    public void The_prize_that_was_won_comes_forward()
    {
        Open(LayoutDefinitions.GetArcadeScreen());
        App.Until(() => App.SeesText("5 / 5"));
        App.Wait(1);
        App.Screenshot("ships", new WindowShape(750, 1334));
        App.Find(Role.Button, "Play").Press();
        App.Wait(4.2);
        App.Screenshot("ships later", new WindowShape(750, 1334));
        App.Until(() => App.Find(Role.Button, "Play").IsInteractable, seconds: 20);
        Assert.Equal(1, App.Await(() => ArcadeService.Instance.Find(default)).Data!.Prizes.Count(static prize => prize.Claimed));
        // the others keep their places, also for whoever comes back later
        Open(LayoutDefinitions.GetHomeScreen(), clearStack: true);
        Open(LayoutDefinitions.GetArcadeScreen());
        App.Until(() => App.Sees(Role.Button, "Play"));
        var ships = App.Stage.Root.GetAllBelow<ArcadeCardShip>();
        Assert.Equal(7, ships.Count);
        Assert.All(ships, static ship => Assert.True(ship.Transform.AnchoredPosition.Length() > 100, "It lies in the middle."));
    }
}

public sealed class ArcadeTests : ShellTest
{
    ArcadeState State => App.Await(() => ArcadeService.Instance.Find(default)).Data!;

    [Fact]
    public void A_spin_costs_a_ticket_and_brings_what_the_wheel_shows()
    {
        Open(LayoutDefinitions.GetArcadeScreen());
        App.Until(() => App.SeesText("5 / 5"));
        App.Wait(1);
        App.Screenshot("arcade", new WindowShape(750, 1334));
        App.Screenshot("arcade wide", new WindowShape(1600, 1000));
        App.Resize(new WindowShape(800, 800));
        App.Find(Role.Button, "Spin").Press();
        App.Until(() => App.SeesText("4 / 5"), seconds: 20);
        Assert.False(App.Find(Role.Button, "Spin").IsInteractable);
        Assert.Equal(ToasterManager.State.Hidden, ToasterManager.GetCurrentState());
        App.Until(() => App.Find(Role.Button, "Spin").IsInteractable, seconds: 20);
        var state = State;
        Assert.Equal((1, 1), (state.Prizes.Count(static prize => prize.Claimed), state.PlayCost));
        App.Screenshot("arcade later", new WindowShape(750, 1334));
    }

    [Fact]
    public void Tickets_are_not_seen_before_the_wheel_has_brought_them()
    {
        App.Meanwhile(() => App.Backend.Controls.Grant(ProfileManager.Existing.ProfileId, """{"tickets": 40}"""));
        Open(LayoutDefinitions.GetArcadeScreen());
        App.Until(() => App.SeesText("5 / 5"));
        while (State is var before && !before.Prizes.Single(static prize => prize.Redeemable!.Tickets > 0).Claimed)
        {
            App.Find(Role.Button, "Spin").Press();
            App.Wait(3);
            Assert.True(App.SeesText($"+{before.EarnedTickets - before.PlayCost}"));
            App.Until(() => App.Find(Role.Button, "Spin").IsInteractable, seconds: 20);
        }
    }

    [Fact]
    public void A_film_for_a_ticket_is_offered_only_while_there_is_one_to_see()
    {
        const string film = "Watch a film for a ticket";
        App.Meanwhile(() => App.Backend.Controls.Grant(ProfileManager.Existing.ProfileId, """{"tickets": -4}"""));
        Open(LayoutDefinitions.GetArcadeScreen());
        for (var tickets = 1; tickets < 4; tickets++)
        {
            App.Until(() => App.SeesText($"{tickets} / 5") && App.Sees(Role.Button, film));
            App.Wait(1);
            App.Find(Role.Button, film).Press();
            App.Until(() => App.SeesText($"{tickets + 1} / 5"), seconds: 30);
        }
        App.Wait(1);
        Assert.False(App.Sees(Role.Button, film));
    }

    [Fact]
    public void A_face_on_the_wheel_can_be_seen_large()
    {
        Open(LayoutDefinitions.GetArcadeScreen());
        App.Until(() => App.Sees(Role.Button, "New avatar"));
        App.Find(Role.Button, "New avatar").Press();
        App.Until(() => PopupManager.Existing.IsShowing);
        App.Wait(1);
        App.Screenshot("arcade face", new WindowShape(750, 1334));
    }

    [Fact]
    public void What_the_wheel_brings_waits_for_whoever_looks_at_another_prize_meanwhile()
    {
        App.WatchesCelebrations = true;
        Open(LayoutDefinitions.GetArcadeScreen());
        App.Until(() => App.SeesText("5 / 5") && App.Sees(Role.Button, "New avatar"));
        App.Find(Role.Button, "Spin").Press();
        App.Wait(1);
        // it does not hold still
        using (App.Run.Enter()) App.Find(Role.Button, "New avatar").Object.Get<Button>()!.Click();
        App.Wait(10);
        Assert.Equal((true, false), (PopupManager.Existing.IsShowing, RedemptionCelebrationManager.Existing.IsPlaying));
        App.Press(Key.Escape);
        App.Until(static () => RedemptionCelebrationManager.Existing.IsPlaying);
    }

    [Fact]
    public void Whoever_leaves_in_the_middle_of_a_spin_has_won_all_the_same()
    {
        Open(LayoutDefinitions.GetArcadeScreen());
        App.Until(() => App.SeesText("5 / 5"));
        App.Find(Role.Button, "Spin").Press();
        App.Wait(1);
        Open(LayoutDefinitions.GetMissionsScreen(), clearStack: true);
        App.Wait(2);
        Open(LayoutDefinitions.GetArcadeScreen(), clearStack: true);
        App.Until(() => App.Sees(Role.Button, "Spin") && App.Find(Role.Button, "Spin").IsInteractable, seconds: 20);
        Assert.Equal(1, State.Prizes.Count(static prize => prize.Claimed));
    }

    [Fact]
    public void A_ticket_that_was_spent_on_another_device_is_gone_here()
    {
        Open(LayoutDefinitions.GetArcadeScreen());
        App.Until(() => App.SeesText("5 / 5"));
        var board = State.Id;
        using var elsewhere = App.NewClient();
        elsewhere.Token = QurelPlayerPrefs.p_VorsaneToken.p_Value;
        App.Meanwhile(() => elsewhere.Post("arcade://arcade_instances/play", $$"""{"instance_id": "{{board}}", "operation_id": "elsewhere"}"""));
        App.Until(() => App.SeesText("4 / 5"));
    }

    [Fact]
    public void Whoever_looks_away_before_the_wheel_has_gathered_speed_can_go_on()
    {
        Open(LayoutDefinitions.GetArcadeScreen());
        App.Until(() => App.SeesText("5 / 5"));
        App.Find(Role.Button, "Spin").Press();
        App.Until(() => App.SeesText("4 / 5") || App.SeesText("+1"));
        Open(LayoutDefinitions.GetMissionsScreen());
        App.Wait(4);
        Navigation.NavigateBackOrHome();
        App.Until(() => App.Sees(Role.Button, "Spin") && App.Find(Role.Button, "Spin").IsInteractable, seconds: 20);
        Assert.Equal(1, State.Prizes.Count(static prize => prize.Claimed));
    }

    [Fact]
    public void Whoever_presses_again_gets_the_prize_whose_answer_was_lost_for_good()
    {
        Open(LayoutDefinitions.GetArcadeScreen());
        App.Until(() => App.SeesText("5 / 5"));
        App.ExpectError("arcade_instances/play");
        App.ExpectError("can't connect");
        App.Backend.Controls.Fail("arcade://arcade_instances/play", new RouteFailure { LosesAnswer = true, Times = 3 });
        App.Find(Role.Button, "Spin").Press();
        App.Until(() => App.Sees(Role.Button, "OK"), seconds: 30);
        Assert.Equal(1, State.Prizes.Count(static prize => prize.Claimed));
        App.Find(Role.Button, "OK").Press();
        App.Until(() => !App.Sees(Role.Button, "OK"));
        App.Find(Role.Button, "Spin").Press();
        App.Until(() => !App.Find(Role.Button, "Spin").IsInteractable);
        App.Until(() => App.Find(Role.Button, "Spin").IsInteractable, seconds: 20);
        Assert.Equal(1, State.Prizes.Count(static prize => prize.Claimed));
    }

    [Fact]
    public void Whoever_has_spent_their_tickets_elsewhere_is_told_so_by_the_next_press()
    {
        App.AllowsRefusals = true;
        Open(LayoutDefinitions.GetArcadeScreen());
        App.Until(() => App.SeesText("5 / 5"));
        using var elsewhere = App.NewClient();
        elsewhere.Token = QurelPlayerPrefs.p_VorsaneToken.p_Value;
        var board = State.Id;
        for (var play = 0; play < 6; play++)
            App.Meanwhile(() => elsewhere.Post("arcade://arcade_instances/play", $$"""{"instance_id": "{{board}}", "operation_id": "elsewhere {{play}}"}"""));
        foreach (var answer in new[] { "You still have your tickets", "Not enough tickets" })
        {
            App.Find(Role.Button, "Spin").Press();
            App.Until(() => App.SeesText(answer));
            App.Find(Role.Button, "OK").Press();
            App.Until(() => !App.Sees(Role.Button, "OK") && App.Find(Role.Button, "Spin").IsInteractable);
            App.Wait(1);
        }
    }

    [Fact]
    public void Whoever_comes_back_before_the_answer_does_not_press_twice()
    {
        Open(LayoutDefinitions.GetArcadeScreen());
        App.Until(() => App.SeesText("5 / 5"));
        App.Backend.Controls.Delay("arcade://arcade_instances/play", TimeSpan.FromSeconds(5));
        App.Find(Role.Button, "Spin").Press();
        App.Wait(0.5);
        Open(LayoutDefinitions.GetMissionsScreen(), clearStack: true);
        Open(LayoutDefinitions.GetArcadeScreen(), clearStack: true);
        App.Until(() => App.Sees(Role.Button, "Spin") && App.Find(Role.Button, "Spin").IsInteractable);
        Assert.True(ArcadeService.Instance.IsPlaying);
        App.Find(Role.Button, "Spin").Press();
        App.Wait(0.5);
        Assert.True(App.Find(Role.Button, "Spin").IsInteractable);
        App.Until(() => !ArcadeService.Instance.IsPlaying, seconds: 20);
        Assert.Equal(1, State.Prizes.Count(static prize => prize.Claimed));
    }

    [Fact]
    public void A_lost_answer_costs_nothing_twice()
    {
        Open(LayoutDefinitions.GetArcadeScreen());
        App.Until(() => App.SeesText("5 / 5"));
        App.ExpectError("arcade_instances/play");
        App.Backend.Controls.Fail("arcade://arcade_instances/play", new RouteFailure { LosesAnswer = true, Times = 1 });
        App.Find(Role.Button, "Spin").Press();
        App.Until(() => App.Find(Role.Button, "Spin").IsInteractable, seconds: 40);
        Assert.Equal(1, State.Prizes.Count(static prize => prize.Claimed));
    }
}
