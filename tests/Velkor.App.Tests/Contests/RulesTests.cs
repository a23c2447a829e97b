using Velkor.App.Tests.Shell;
using Velkor.Contests;
using Velkor.Engine;
using Velkor.Testing;
using Velkor.UI;

namespace Velkor.App.Tests.Contests;

public sealed class RulesTests() : ShellTest(isMember: true)
{
    [Fact]
    public void The_rules_say_what_each_event_is_worth()
    {
        Open(LayoutDefinitions.GetContestEventsScoringScreen("rubric-pellan"));
        App.Until(() => App.SeesText("Pitchers") && App.SeesText("Home run"));
        App.Wait(0.5);
        App.Screenshot("rules", new WindowShape(750, 1334));
        App.Screenshot("rules", new WindowShape(1600, 1000));
        App.Screenshot("rules-heat", new WindowShape(750, 2400));
        // the hottest are as light as the paper
        Assert.All(App.Stage.Root.GetAllBelow<HeatIndex>().SelectMany(static marks => marks.Owner.GetAllBelow<Panel>()),
            static mark => Assert.True(mark.LineColor.ContrastWith(Theme.Paper.Background) >= 3 && mark.LineWidth > 0));
    }
}
