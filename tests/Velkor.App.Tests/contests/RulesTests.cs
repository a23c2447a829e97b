using Velkor.App.Tests.Shell;
using Velkor.Testing;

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
    }
}
