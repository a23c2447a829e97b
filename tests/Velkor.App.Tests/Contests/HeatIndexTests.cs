using Velkor.App.Tests.Shell;
using Velkor.Backend.Controls;
using Velkor.Contests;
using Velkor.DisplayableItems;
using Velkor.Engine;
using Velkor.Testing;

namespace Velkor.App.Tests.Contests;

public sealed class HeatIndexTests() : ShellTest(isMember: true)
{
    [Fact]
    public void The_hottest_players_lead_the_board_and_tiers_can_be_left_out()
    {
        Assert.Equal("Hot", HeatTier.Find("heat-hot")?.DisplayName);
        // the start asks once by what points are multiplied
        App.Backend.Controls.Fail("contests://contest_heat_index_tiers/find_active", new RouteFailure { Times = 1 });
        App.ExpectError("contest_heat_index_tiers");
        Assert.True(App.Await(HeatIndexManager.Existing.StartupAsync));

        Open(LayoutDefinitions.GetContestsScreen(LayoutDefinitions.ContestsScreenTab.HEAT_INDEX));
        App.Until(() => App.SeesText("White-hot") && App.SeesText("+35%"));
        App.Wait(1);
        App.Screenshot("heat", new WindowShape(750, 1334));
        App.Find(Role.Button, "Sort and filter").Press();
        App.Until(() => App.SeesText("Cool"));
        App.Wait(1);
        foreach (var tier in new[] { "White-hot", "Hot" }) App.Find(Role.Toggle, tier).Press();
        App.Find(Role.Button, "Apply").Press();
        App.Until(() => !App.SeesText("White-hot") && App.SeesText("+10%"));
        // the rank stays that among all
        App.Until(() => App.SeesText("121"));
    }
}
