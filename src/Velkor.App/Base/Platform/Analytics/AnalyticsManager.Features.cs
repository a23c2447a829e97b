using System.Globalization;

namespace Velkor;

/// <summary>Events that several features send, or that carry more than their name.</summary>
public sealed partial class AnalyticsManager
{
    public void TrackSignIn(bool success, string source, string? error) =>
        Track("user.sign_in", "error", error, "successful", success.ToString(), "source", source);

    /// <param name="method">The way in which somebody signed up, or "None".</param>
    public void TrackSignUp(bool success, string method, string? error) =>
        Track("user.sign_up", "error", error, "source", method, "successful", success ? "Yes" : "No");

    /// <summary>Something of signing up, with whether the introduction led there.</summary>
    public void TrackRegistrationEvent(string eventKey, IReadOnlyDictionary<string, string?>? existingMetadata = null) =>
        Track(eventKey, existingMetadata, "FTUE.Came_From_FTUE", (!QurelPlayerPrefs.FtueCompleted.p_Value).ToString());

    public void TrackSearch(string source, string searchTerm, bool resultSelected, string sortBy)
    {
        const string Key = "user.perform_search";
        TrackSetEventValue(Key, "source", source);
        TrackSetEventValue(Key, "search_term", searchTerm);
        TrackSetEventValue(Key, "results_selected", resultSelected.ToString());
        TrackSetEventValue(Key, "sort_by", sortBy);
        TrackEvent(Key);
    }

    public void TrackSettingsChangedEvent(string settingName, string settingValue) =>
        Track("settings.changed_setting", "setting_name", settingName, "active", settingValue);

    /// <summary>A tab of the frame was pressed; its screen's scene names the event.</summary>
    public void TrackTabClicked(string sceneName)
    {
        if (sceneName == "") GELog.LogWarning("AnalyticsManager: URL is null, could not send TabClicked analytics");
        else TrackEvent(sceneName + ".TabClicked");
    }

    public void TrackArticleViewed(string articleId) => Track("article.viewed_article", "article_id", articleId);

    public void TrackHomescreen_ArticleViewed(string articleId, IReadOnlyDictionary<string, string?>? existingMetadata = null) =>
        Track("homescreen.article.view", existingMetadata, "article_id", articleId);

    public void TrackHomescreen_CampaignViewed(string campaignId, IReadOnlyDictionary<string, string?>? existingMetadata = null) =>
        Track("homescreen.campaign.view", existingMetadata, "campaign_id", campaignId);

    /// <summary>A product of the home screen. What reads this event expects the place among the others as its category.</summary>
    public void TrackHomescreen_StoreProductViewed(int index, string categoryId, string productId) =>
        TrackStoreEvent("homescreen.store.clicked_pack", index.ToString(CultureInfo.InvariantCulture), categoryId, "Spotlight", productId);

    /// <param name="craftId">Left out when it is empty.</param>
    public void TrackCraftingEvent(string eventKey, string craftId, IReadOnlyDictionary<string, string?>? existingMetadata = null)
    {
        if (craftId != "") Track(eventKey, existingMetadata, "craft_id", craftId);
        else if (existingMetadata is not null) Track(eventKey, existingMetadata);
        else TrackEvent(eventKey);
    }

    public void TrackTimedClaimable_Claim(string claimableId)
    {
        TrackSetEventValue("timed_claimable.claim", "claimable_id", claimableId);
        TrackEvent("timed_claimable.claim");
    }

    public void TrackMissions_Viewed(string missionType) => TrackEvent($"Missions.{missionType}.Viewed");
    public void TrackSets_OnWave() => TrackEvent("sets.on_waves");
    public void TrackSets_OnVariants() => TrackEvent("sets.on_variants");
    public void TrackSets_OnCollectibles() => TrackEvent("sets.on_collectibles");

    /// <summary>A notice outside the app was pressed, or a message came in. Quotes would end the values.</summary>
    public void TrackNotification(string type, string? title, string? text, string? deepLink) => Track("notification.clicked",
        "notification_type", type, "notification_title", WithoutQuotes(title), "notification_text", WithoutQuotes(text), "notification_deeplink", deepLink);

    static string WithoutQuotes(string? text) => (text ?? "").Replace("'", "", StringComparison.Ordinal).Replace("\"", "", StringComparison.Ordinal);

    public void TrackToaster(string eventKey, IToaster toaster) => Track(eventKey, null, [.. toaster.AnalyticsData]);
}
