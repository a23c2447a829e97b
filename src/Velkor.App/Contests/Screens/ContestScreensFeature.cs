namespace Velkor.Contests;

/// <summary>Contests as people see them: those they can enter, those they are in, and how it stands.</summary>
public sealed class ContestScreensFeature : Feature
{
    public override void Announce(FeatureBook book)
    {
        book.Screen<ContestListData>(Navigator.UpcomingContests, static (screen, _) => UpcomingContestsScreen.Build(screen), static () => new());
        book.Screen<ContestListData>(Navigator.JoinedContests, JoinedContestsScreen.Build, static () => new());
        book.Screen<ContestDetailsData>(Navigator.ContestDetails, ContestDetailsScreen.Build, Nobodys);
        book.Screen<ContestDetailsData>(Navigator.ContestPrizes, PrizesScreen.Build, Nobodys);
        book.Screen<ContestDetailsData>(Navigator.ContestSchedule, ScheduleScreen.Build, Nobodys);
        book.Screen<JoinedContestData>(Navigator.ContestScoring, ScoringScreen.Build, static () => new(""));
        book.Screen<JoinedContestData>(Navigator.ContestStandings, StandingsScreen.Build, static () => new(""));
        book.Screen<string>(Navigator.ContestEventsScoring, RulesScreen.Build, static () => "");
    }

    static ContestDetailsData Nobodys() => new("", LayoutDefinitions.ContestDetailsScreenType.UPCOMING_CONTEST);
}
