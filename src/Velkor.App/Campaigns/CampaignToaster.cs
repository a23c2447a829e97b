using System.Globalization;

namespace Velkor;

/// <summary>A piece of campaign news as a banner, in the language of the moment at which it is read.</summary>
sealed record CampaignToaster(
    CampaignNews News, ToasterData.PanelType Panel, ToasterData.IconType Icon, Func<string> Says, params string[] Details) : IToaster
{
    public static CampaignToaster Started(RequirementNews news) => OfRequirement(news, ToasterData.IconType.None,
        () => I2Loc.Get("Notifications/TOASTER_CAMPAIGN_REQUIREMENT_STARTED", Requirement(news)));

    public static CampaignToaster Completed(RequirementNews news) => OfRequirement(news, ToasterData.IconType.CampaignRequirementComplete,
        () => I2Loc.Get("Notifications/TOASTER_CAMPAIGN_REQUIREMENT_COMPLETED", Requirement(news)));

    public static CampaignToaster Completed(TierNews news) => new(
        news, ToasterData.PanelType.CTA, ToasterData.IconType.CampaignTierComplete,
        () => I2Loc.Get("Notifications/TOASTER_CAMPAIGN_TIER_COMPLETED", Text(news.TierNum)),
        "campaign_tier_id", news.TierId, "campaign_tier_number", Text(news.TierNum));

    public static CampaignToaster Joined(CampaignNews news) => new(news, ToasterData.PanelType.CTA, ToasterData.IconType.None,
        () => I2Loc.Get("Notifications/TOASTER_CAMPAIGN_JOINED_BODY", news.CampaignTitle))
    {
        TitleTerm = "Notifications/TOASTER_CAMPAIGN_JOINED_TITLE",
    };

    string? TitleTerm { get; init; }

    public string Title => TitleTerm is null ? News.CampaignTitle : I2Loc.Get(TitleTerm);
    public string Body => Says();
    public string Deeplink => News.Deeplink;
    public IReadOnlyList<string> AnalyticsData { get; } =
        ["campaign_id", News.CampaignId, "campaign_title", News.CampaignTitle, "deeplink", News.Deeplink, .. Details];

    static CampaignToaster OfRequirement(RequirementNews news, ToasterData.IconType icon, Func<string> says) =>
        new(news, ToasterData.PanelType.Standard, icon, says, "campaign_tracked_type", news.TrackedType,
            "campaign_required_count", Text(news.RequiredCount), "campaign_completed_count", Text(news.CompletedCount));

    static string Requirement(RequirementNews news) => RequirementModel.BuildGenericRequirementText(news.TrackedType, news.RequiredCount);

    static string Text(int number) => number.ToString(CultureInfo.InvariantCulture);
}
