using Velkor.UI;

namespace Velkor;

/// <summary>The screens of campaigns.</summary>
public static partial class LayoutDefinitions
{
    static ScreenEntry campaignHubData => new(Navigator.CampaignHub, "Campaigns/CAMPAIGN_HUB", FeatureStateSettings.FEATURE_KEY_CAMPAIGNS);
    static ScreenEntry campaignJoinData => new(Navigator.CampaignJoin, "Campaigns/JOIN_CAMPAIGN", FeatureStateSettings.FEATURE_KEY_CAMPAIGNS);
    static ScreenEntry campaignJourneyData => new(Navigator.CampaignJourney, "NavMenu/EVENTS", FeatureStateSettings.FEATURE_KEY_CAMPAIGNS);
    static ScreenEntry campaignFeedData => new(Navigator.CampaignFeed, "NavMenu/FEED", FeatureStateSettings.FEATURE_KEY_FEED);

    public static LayoutTemplateData GetCampaignHubScreen() => Titled(campaignHubData) with { IsWide = true, Widest = Space.Table };
    public static LayoutTemplateData GetCampaignJoinScreen(string campaignId) => Titled(campaignJoinData.With(campaignId));

    public static LayoutTemplateData GetCampaignJourneyScreen(string journeyId, bool hasFeed) => hasFeed
        ? Tabbed(0, campaignJourneyData.With(journeyId), campaignFeedData.With(journeyId))
        : Titled(campaignJourneyData.With(journeyId));
}
