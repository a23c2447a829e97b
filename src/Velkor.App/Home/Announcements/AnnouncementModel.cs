namespace Velkor.Announcements;

public enum AnnouncementType { RateAndReview, EmailOptIn, Poll }

/// <summary>Something that the app asks at home.</summary>
/// <param name="FrontPageData">What is seen first.</param>
public abstract record AnnouncementModel(AnnouncementType AnnouncementType, string Id, AnnouncementPageData FrontPageData);

/// <summary>Whether people enjoy the app; then whether they would say so elsewhere, or what could be better.</summary>
public sealed record RateAndReviewModel(string Id, AnnouncementPageData FrontPageData, AnnouncementPageData LoveItData, PollPageData PollPageData)
    : AnnouncementModel(AnnouncementType.RateAndReview, Id, FrontPageData);

/// <summary>Whether news may come by e-mail.</summary>
public sealed record EmailOptInModel(string Id, AnnouncementPageData FrontPageData) : AnnouncementModel(AnnouncementType.EmailOptIn, Id, FrontPageData);

/// <summary>A question with two answers. All texts are terms.</summary>
public sealed record AnnouncementPageData(string PageBody, string PositiveText, string NegativeText);

/// <summary>A question with many answers.</summary>
public sealed record PollPageData(string Body, string ReviewText, IReadOnlyList<PollOptionData> PollOptionData);

/// <param name="SwrveKey">The name under which this answer is counted.</param>
public sealed record PollOptionData(string Text, string SwrveKey);
