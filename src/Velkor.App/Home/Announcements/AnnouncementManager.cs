namespace Velkor.Announcements;

/// <summary>What is asked at home now. The server says whether anything is; what somebody has answered or put away is not asked again.</summary>
static class AnnouncementManager
{
    /// <summary>Whoever has just come has seen no update yet.</summary>
    const int FirstDays = 6;

    public static IEnumerable<AnnouncementModel> GetAnnouncements() => ConfigManager.Get(ConfigSection.UI, "Announcements", false) && !IsNew
        ? AnnouncementService.FetchAnnouncements().Where(static asked => !AnnouncementTracker.Current.GetVisibleState(asked.Id))
        : [];

    static bool IsNew => ProfileManager.Instance?.Current?.Since is { } since
        && (AppRun.Current.Clock.GetUtcNow().UtcDateTime.Date - since.UtcDateTime.Date).Days < FirstDays;
}
