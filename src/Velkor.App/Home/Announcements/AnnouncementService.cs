namespace Velkor.Announcements;

/// <summary>Builds what is asked at home. The server only says whether anything is.</summary>
static class AnnouncementService
{
    public const string RateAndReviewId = "ANNOUNCEMENT.19.20.0";
    public const string EmailOptInId = RateAndReviewId + ".EmailOptIn";
    const string PollInternalTag = "poll1_992019";

    static readonly string[] improvable = ["navigation", "content_and_odds", "sets_collection", "social", "awards", "trading", "localization"];

    public static IReadOnlyList<AnnouncementModel> FetchAnnouncements()
    {
        var asked = new List<AnnouncementModel>
        {
            new RateAndReviewModel(RateAndReviewId,
                new("Announcements/ENJOY", "Announcements/LOVE_IT", "Announcements/NOT_REALLY"),
                new("Announcements/REVIEW", "Announcements/SURE", "Announcements/NOT_NOW"),
                new("Announcements/IMPROVE", "Announcements/OR_REVIEW", [.. improvable.Append(CraftingTag).Select(static tag => new PollOptionData($"Announcements/{tag}", $"{PollInternalTag}.{tag}"))])),
        };
        if (ProfileManager.Instance?.Current is { HasConfirmedEmail: true, EmailOptIn: null })
            asked.Add(new EmailOptInModel(EmailOptInId, new("Common/EMAIL_OPT_IN_TEXT", "Common/Yes", "Common/No")));
        return asked;
    }

    // each edition makes its cards in a place of its own
    static string CraftingTag => GameConfig.App switch
    {
        GameConfig.AppName.Halvue => "workshop",
        GameConfig.AppName.Zorbick => "workbench",
        _ => "fusion",
    };
}
