using Velkor.App.Tests.Shell;
using Velkor.Engine;
using Velkor.Testing;
using static Velkor.LayoutDefinitions;

namespace Velkor.App.Tests.Contests;

public sealed class ContestScreenTests() : ShellTest(isMember: true)
{
    static readonly WindowShape phone = new(750, 1334);

    [Fact]
    public void Somebody_finds_a_contest_and_joins_it()
    {
        Open(GetContestsScreen(ContestsScreenTab.UPCOMING_CONTESTS));
        App.Until(() => App.SeesText("Five at Dusk"));
        App.Wait(2);
        App.Screenshot("contests", phone);
        App.Screenshot("contests", new WindowShape(1600, 1000));
        App.Find(Role.Button, "Five at Dusk").Press();
        Settle();
        App.Until(() => App.SeesText("Join for free"));
        App.Wait(2);
        App.Screenshot("contest", phone);
        App.Screenshot("contest", new WindowShape(1600, 1000));
        App.Screenshot("contest", new WindowShape(750, 1700));
    }

    [Fact]
    public void Games_and_prizes()
    {
        Open(GetContestsScreen(ContestsScreenTab.UPCOMING_CONTESTS));
        App.Until(() => App.SeesText("Weekend Nine"));
        App.Find(Role.Button, "Weekend Nine").Press();
        Settle();
        App.Until(() => App.Sees(Role.Button, "Schedule"));
        App.Find(Role.Button, "Schedule").Press();
        Settle();
        App.Wait(2);
        App.Screenshot("games", phone);
    }
}
