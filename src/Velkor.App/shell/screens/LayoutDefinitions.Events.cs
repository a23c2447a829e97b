using Velkor.UI;

namespace Velkor;

/// <summary>Contests and campaigns.</summary>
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
    static ScreenEntry campaignHubData => new(Navigator.CampaignHub, "Campaigns/CAMPAIGN_HUB", FeatureStateSettings.FEATURE_KEY_CAMPAIGNS);
    static ScreenEntry campaignJoinData => new(Navigator.CampaignJoin, "Campaigns/JOIN_CAMPAIGN", FeatureStateSettings.FEATURE_KEY_CAMPAIGNS);
    static ScreenEntry campaignJourneyData => new(Navigator.CampaignJourney, "NavMenu/EVENTS", FeatureStateSettings.FEATURE_KEY_CAMPAIGNS);
    static ScreenEntry campaignFeedData => new(Navigator.CampaignFeed, "NavMenu/FEED", FeatureStateSettings.FEATURE_KEY_FEED);

    public static LayoutTemplateData GetContestsScreen(ContestsScreenTab tab, string? navigateToContestId = null)
    {
        var hasHeatIndex = !IsOff(FeatureStateSettings.FEATURE_KEY_HEAT_INDEX);
        var tabs = new[] { contestsHeatIndexData, upcomingContestsData, joinedContestsData }.Skip(hasHeatIndex ? 0 : 1);
        return Tabbed((int)tab - (hasHeatIndex ? 0 : 1), [.. tabs.Select(entry => entry.With(navigateToContestId))]);
    }

    /// <param name="contest">Its id, or what is known of it already.</param>
    public static LayoutTemplateData GetContestDetailsScreen<TContest>(TContest contest, ContestDetailsScreenType screenType) =>
        Titled(contestDetailsData.With((contest, screenType)));

    public static LayoutTemplateData GetJoinedContestScreen(JoinedContestScreenTab tab, string contestId, object seasonType, object season) => Tabbed((int)tab,
        contestLineupData.With(contestId), contestScoringData.With(contestId), contestStandingsData.With((contestId, seasonType, season)));

    public static LayoutTemplateData GetContestLineupEditorScreen(string contestId, int? slotIndex, bool navigateToLineupOnConfirm) =>
        Plain(contestLineupEditorData.With((contestId, slotIndex, navigateToLineupOnConfirm)));

    public static LayoutTemplateData GetContestEligibleCardsScreen(string contestId, ContestDetailsScreenType screenType) =>
        Titled(contestEligibleCardsData.With((contestId, screenType)));

    public static LayoutTemplateData GetContestEligibleCardsScreen(object slots, int? cardInstanceLimit, float? maxCardBoost) =>
        Titled(contestEligibleCardsData.With((slots, cardInstanceLimit, maxCardBoost)));

    public static LayoutTemplateData GetContestPrizesScreen(string contestId, ContestDetailsScreenType screenType) => GetContestPrizesScreen((contestId, screenType));
    public static LayoutTemplateData GetContestPrizesScreen(object initializationData) => Titled(contestPrizesData.With(initializationData));
    public static LayoutTemplateData GetContestScheduleScreen(string contestId, ContestDetailsScreenType screenType) => GetContestScheduleScreen((contestId, screenType));
    public static LayoutTemplateData GetContestScheduleScreen(object contest) => Titled(contestScheduleData.With(contest));
    public static LayoutTemplateData GetContestEventsScoringScreen(string contestEventsScoringId) => Titled(contestEventsScoringData.With(contestEventsScoringId));

    public static LayoutTemplateData GetCampaignHubScreen() => Titled(campaignHubData);
    public static LayoutTemplateData GetCampaignJoinScreen(string campaignId) => Titled(campaignJoinData.With(campaignId));

    public static LayoutTemplateData GetCampaignJourneyScreen(string journeyId, bool hasFeed) => hasFeed
        ? Tabbed(0, campaignJourneyData.With(journeyId), campaignFeedData.With(journeyId))
        : Titled(campaignJourneyData.With(journeyId));
}
