using Velkor.Contests;
using Velkor.Engine;
using Velkor.UI;
using static Velkor.LayoutDefinitions;

namespace Velkor.App.Tests.Contests;

public sealed class ScoringTests : ContestTest
{
    [Fact]
    public void Whoever_reads_further_down_stays_there_while_points_come()
    {
        GiveCards();
        var nine = Enter("nine").ContestDefinition;
        Advance(55);
        Open(GetJoinedContestScreen(JoinedContestScreenTab.SCORING, nine.Id));
        App.Until(() => Rows.Count > 4);
        var view = Rows[0].Owner.GetAbove<ScrollView>()!;
        var before = Entry(nine).Events.Count;
        using (App.Run.Enter()) view.DistanceFromTop = 600;
        App.Wait(0.5);
        var place = view.DistanceFromTop;
        Advance(0.4);
        var news = Entry(nine).Events.Count - before;
        Assert.True(news > 0);
        Assert.Equal(place + news * (EventRow.Height + Space.Half), view.DistanceFromTop, 1f);

        App.Find(Role.Button, "Which points").Press();
        App.Until(() => App.SeesText("Only lost ones"));
        App.Wait(0.5);
        App.Find(Role.Button, "Only lost ones").Press();
        App.Until(() => Rows.Count > 0 && Rows.TrueForAll(static row => row.Owner.GetAllBelow<Label>().Exists(static label => label.Text.StartsWith('−'))));
    }

    List<EventRow> Rows => [.. App.Stage.Root.GetAllBelow<EventRow>()];
}
