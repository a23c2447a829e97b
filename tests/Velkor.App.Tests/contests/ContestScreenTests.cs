using Velkor.Engine;
using static Velkor.LayoutDefinitions;

namespace Velkor.App.Tests.Contests;

public sealed class ContestScreenTests : ContestTest
{
    [Fact]
    public void Somebody_finds_a_contest_and_joins_it()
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
        App.Find(Role.Button, "Join 500").Press();
        App.Until(() => App.SeesText("Pay the entry fee?"));
        App.Wait(1);
        App.Screenshot("contest-fee", Phone);
        App.Find(Role.Button, "OK").Press();
        App.Until(() => Here.EndsWith("ContestLineupEditor", StringComparison.Ordinal));
        App.Wait(2);
        App.Screenshot("contest-joined", Phone);
    }

    [Fact]
    public void An_evening_from_dusk_to_the_prize()
    {
        GiveCards();
        var five = Enter("five");
        Enter("nine");
        Open(GetContestsScreen(ContestsScreenTab.JOINED_CONTESTS));
        App.Until(() => App.SeesText("Weekend Nine"));
        App.Wait(2);
        App.Screenshot("mine-before", Phone);
        Advance(7);
        App.Screenshot("mine-live", Phone);
        Open(GetJoinedContestScreen(JoinedContestScreenTab.SCORING, five.ContestDefinition.Id));
        App.Wait(2);
        App.Screenshot("scoring", Phone);
        Open(GetJoinedContestScreen(JoinedContestScreenTab.STANDINGS, five.ContestDefinition.Id));
        App.Wait(2);
        App.Screenshot("standings", Phone);
        Advance(0.2);
        App.Screenshot("standings-later", Phone);
        Open(GetContestScheduleScreen(new(five.ContestDefinition.Id, ContestDetailsScreenType.JOINED_CONTEST)));
        App.Wait(2);
        App.Screenshot("games", Phone);
        Advance(4);
        Open(GetContestsScreen(ContestsScreenTab.JOINED_CONTESTS));
        App.Wait(2);
        App.Screenshot("mine-over", Phone);
    }
}
