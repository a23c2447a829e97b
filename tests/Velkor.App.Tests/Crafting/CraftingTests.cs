using Velkor.App.Tests.Shell;
using Velkor.Backend.Controls;
using Velkor.Engine;
using Velkor.Testing;
using Velkor.UI;

namespace Velkor.App.Tests.Crafting;

public sealed class CraftingTests : ShellTest
{
    static readonly WindowShape usual = new(750, 1334);

    void Press(string name) => App.FindAll(Role.Button).First(button => button.Label == name).Press();

    void PressOn(string craft, string name) => App.Stage.Root.GetAllBelow<Button>().First(button => button.Label == name && button.Owner.Parent!.Name == craft).Click();

    [Fact]
    public void Doubles_go_into_the_plate_by_one_press_and_another_card_comes_out()
    {
        App.Meanwhile(() => App.Backend.Controls.Grant(ProfileManager.Existing.ProfileId, """{"gems": 20, "collectibles": {"pe3111001": 5, "pe2611002": 4, "pe2011003": 2}}"""));
        Open(LayoutDefinitions.GetCraftingScreen());
        App.Until(() => App.SeesText("Dye bath"));
        App.Wait(2);
        App.Screenshot("crafting", usual);
        Press("Dye bath");
        App.Until(() => App.SeesText("Reward"));
        App.Wait(2);
        Assert.Equal("16", App.FindText("Cards that fit").Object.Parent!.Children[^1].Get<IWritten>()!.PlainText);
        App.Screenshot("crafting-explained", usual, new WindowShape(400, 700));
        App.Resize(usual);
        Press("Close");
        App.Until(() => !App.SeesText("Reward"));

        PressOn("dye-bath", "Craft");
        Settle();
        App.Until(() => App.Sees(Role.Button, "Auto select"));
        App.Wait(2);
        Press("Auto select");
        App.Until(() => App.SeesText("8 / 8"));
        App.Press(Key.Escape);
        App.Until(() => App.SeesText("Discard your selection?"));
        App.Press(Key.Escape);
        App.Wait(1);
        App.Screenshot("crafting-cards", usual);
        Press("Craft");
        App.Until(() => App.SeesText("Use these cards?"));
        App.Wait(2);
        App.Screenshot("crafting-question", usual);
        Assert.False(App.SeesText("keep no copy"));
        Press("Use them");

        App.Until(() => App.SeesText("Ready in"));
        App.Wait(1);
        App.Screenshot("crafting-hot", usual);
        using (App.Run.Enter()) NavMenuToggle.Existing.SetVisible(true);
        App.Until(() => App.Sees(Role.Button, "Crafting"));
        App.Wait(1);
        using (App.Run.Enter()) NavMenuToggle.Existing.SetVisible(false);
        App.Wait(1);
        Press("Finish now");
        App.Until(() => App.Sees(Role.Button, "OK"));
        // what the answer says is seen at once, however long the news take
        App.Backend.Controls.Delay("crafting://v2/crafting_hub_instance/find_my_hub", TimeSpan.FromSeconds(20));
        App.Find(Role.Button, "OK").Press();
        App.Until(() => App.Sees(Role.Button, "Claim"));
        App.Backend.Controls.RestoreRoutes();
        App.Wait(1);
        App.Screenshot("crafting-ready", usual);
        using (App.Run.Enter()) NavMenuToggle.Existing.SetVisible(true);
        App.Until(() => App.Sees(Role.Button, "Crafting 1"));
        using (App.Run.Enter()) NavMenuToggle.Existing.SetVisible(false);
        App.Wait(1);
        Assert.Equal(68, ProfileManager.Existing.Current!.Gems);
        // what has been fetched while the line was cut can be fetched until it has been seen
        App.ExpectError("can't connect");
        App.Backend.Controls.Fail("crafting://v2/crafting_hub_instance/claim", new RouteFailure { LosesAnswer = true });
        Press("Claim");
        App.Until(() => App.Sees(Role.Button, "OK"), seconds: 60);
        Press("OK");
        App.Backend.Controls.RestoreRoutes();
        App.Until(() => !App.Sees(Role.Button, "OK"));
        App.Wait(1);
        App.Backend.Controls.Delay("crafting://v2/crafting_hub_instance/find_my_hub", TimeSpan.FromSeconds(20));
        Press("Claim");
        App.Until(() => !App.Sees(Role.Button, "Claim"));
        App.Backend.Controls.RestoreRoutes();

        // something is crafted on another device while the person looks further down
        var bench = App.Stage.Root.FindBelow("dye-bath")!.GetAbove<ScrollView>()!;
        using (App.Run.Enter())
        {
            bench.DistanceFromTop = 900;
            GlobalEventDispatcher.Existing.dispatcher.Dispatch(new ActivityChangedEvent(ActivityType.Crafting));
        }
        App.Wait(1);
        Assert.Equal(900, bench.DistanceFromTop);
    }
}
