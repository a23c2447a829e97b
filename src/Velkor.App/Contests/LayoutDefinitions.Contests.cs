using Velkor.Contests;
using Velkor.UI;

namespace Velkor;

/// <summary>Contests.</summary>
public static partial class LayoutDefinitions
{
    public enum ContestsScreenTab { HEAT_INDEX, UPCOMING_CONTESTS, JOINED_CONTESTS }
    public enum JoinedContestScreenTab { LINEUP, SCORING, STANDINGS }

    /// <summary>Whether the person takes part in the contest that a screen is about.</summary>
    public enum ContestDetailsScreenType { UPCOMING_CONTEST, JOINED_CONTEST }

    static ScreenEntry contestsHeatIndexData => new(Navigator.ContestsHeatIndex, "Contests/HEAT_INDEX", FeatureStateSettings.FEATURE_KEY_HEAT_INDEX);
    static ScreenEntry upcomingContestsData => new(Navigator.UpcomingContests, "Contests/JOIN");
    static ScreenEntry joinedContestsData => new(Navigator.JoinedContests, "Contests/MY_CONTESTS") { Activity = ActivityType.Contests };
    static ScreenEntry contestDetailsData => new(Navigator.ContestDetails, "Contests/CONTEST_DETAILS");
    static ScreenEntry contestLineupData => new(Navigator.ContestLineup, "Contests/LINEUP");
    static ScreenEntry contestScoringData => new(Navigator.ContestScoring, "Contests/CONTEST_SCORING");
    static ScreenEntry contestStandingsData => new(Navigator.ContestStandings, "Contests/CONTEST_STANDINGS");
    static ScreenEntry contestLineupEditorData => new(Navigator.ContestLineupEditor, "Contests/LINEUP_EDITOR");
    static ScreenEntry contestEligibleCardsData => new(Navigator.ContestEligibleCards, "Contests/ELIGIBLE_CARDS");
    static ScreenEntry contestPrizesData => new(Navigator.ContestPrizes, "Contests/PRIZES");
    static ScreenEntry contestScheduleData => new(Navigator.ContestSchedule, "Contests/SCHEDULE");
    static ScreenEntry contestEventsScoringData => new(Navigator.ContestEventsScoring, "Contests/CONTEST_SCORING");

    public static LayoutTemplateData GetContestsScreen(ContestsScreenTab tab, string? navigateToContestId = null)
    {
        var hasHeatIndex = !IsOff(FeatureStateSettings.FEATURE_KEY_HEAT_INDEX);
        var list = new ContestListData(navigateToContestId);
        ScreenEntry[] tabs = [upcomingContestsData.With(list), joinedContestsData.With(list)];
        return Tabbed((int)tab - (hasHeatIndex ? 0 : 1), hasHeatIndex ? [contestsHeatIndexData, .. tabs] : tabs);
    }

    public static LayoutTemplateData GetContestDetailsScreen(string contestId, ContestDetailsScreenType screenType) => GetContestDetailsScreen(new ContestDetailsData(contestId, screenType));
    public static LayoutTemplateData GetContestDetailsScreen(ContestDetailsData contest) =>
        Headless(contestDetailsData.With(contest)).WithTop(LayoutTemplate.DisplayMode.Hidden);

    public static LayoutTemplateData GetJoinedContestScreen(JoinedContestScreenTab tab, string contestId)
    {
        var contest = new JoinedContestData(contestId);
        return Tabbed((int)tab, contestLineupData.With(contest), contestScoringData.With(contest), contestStandingsData.With(contest));
    }

    public static LayoutTemplateData GetContestLineupEditorScreen(string contestId, int? slotIndex, bool navigateToLineupOnConfirm) =>
        Headless(contestLineupEditorData.With(new LineupEditorData(contestId, slotIndex, navigateToLineupOnConfirm))).WithTop(LayoutTemplate.DisplayMode.Hidden);

    public static LayoutTemplateData GetContestEligibleCardsScreen(ContestDetailsData contest) => Headless(contestEligibleCardsData.With(contest)) with { IsWide = true };
    public static LayoutTemplateData GetContestPrizesScreen(ContestDetailsData contest) => Titled(contestPrizesData.With(contest));
    public static LayoutTemplateData GetContestScheduleScreen(ContestDetailsData contest) => Titled(contestScheduleData.With(contest));
    public static LayoutTemplateData GetContestEventsScoringScreen(string contestEventsScoringId) => Titled(contestEventsScoringData.With(contestEventsScoringId));
}
