namespace Velkor;

/// <summary>Campaigns and seasons.</summary>
public static partial class LayoutDefinitions
{
    static ScreenEntry campaignHubData => new(Navigator.CampaignHub, "Campaigns/CAMPAIGN_HUB", FeatureStateSettings.FEATURE_KEY_CAMPAIGNS);
    static ScreenEntry campaignJoinData => new(Navigator.CampaignJoin, "Campaigns/JOIN_CAMPAIGN", FeatureStateSettings.FEATURE_KEY_CAMPAIGNS);
    static ScreenEntry campaignJourneyData => new(Navigator.CampaignJourney, "NavMenu/EVENTS", FeatureStateSettings.FEATURE_KEY_CAMPAIGNS);
    static ScreenEntry campaignFeedData => new(Navigator.CampaignFeed, "NavMenu/FEED", FeatureStateSettings.FEATURE_KEY_FEED);
    static ScreenEntry progressionData => new(Navigator.ProgressionMain, "NavMenu/SEASON");
    static ScreenEntry progressionLevelDetailData => new(Navigator.ProgressionLevelDetails, "NavMenu/SEASON_DETAILS");

    public static LayoutTemplateData GetCampaignHubScreen() => Titled(campaignHubData);
    public static LayoutTemplateData GetCampaignJoinScreen(string campaignId) => Titled(campaignJoinData.With(campaignId));

    public static LayoutTemplateData GetCampaignJourneyScreen(string journeyId, bool hasFeed) => hasFeed
        ? Tabbed(0, campaignJourneyData.With(journeyId), campaignFeedData.With(journeyId))
        : Titled(campaignJourneyData.With(journeyId));

    /// <param name="progressionId">The season to begin with; the current one without it.</param>
    public static LayoutTemplateData GetProgressionScreen(string? progressionId = null) =>
        Plain(progressionData.With(progressionId)).WithTop(LayoutTemplate.DisplayMode.Hidden);

    public static LayoutTemplateData GetProgressionLevelDetailsScreen(object model, object selectedLevel) => Plain(progressionLevelDetailData.With((model, selectedLevel)));
}
