using Velkor.Profile;
using Velkor.Services;
using Velkor.UI;

namespace Velkor.Feeds;

/// <summary>What people talk about.</summary>
public enum FeedType { Trade, Articles, Contests, Campaigns }

/// <summary>Where a conversation is.</summary>
/// <param name="SourceId">The thing that people talk about; empty for trades.</param>
public sealed record FeedAddress(FeedType Type, string SourceId = "")
{
    static readonly string[] sources = ["trading", "article", "contest", "campaigns"];

    static readonly PersonalPrefRecord<DateTime>[] lastComments = [new("last_trade_post"), new("last_news_post"), new("last_contests_post"), new("last_campaigns_post")];

    public string Source => sources[(int)Type];
    public string Id => $"{Source}:{SourceId}";

    /// <summary>When the person last wrote in a conversation of this kind, in universal time.</summary>
    public PlayerPrefRecord<DateTime> LastComment => lastComments[(int)Type];

    /// <summary>None for an id that means no conversation.</summary>
    public static FeedAddress? Read(string id) =>
        id.Split(':', 2) is [var source, var sourceId] && Array.IndexOf(sources, source) is var type and >= 0 ? new((FeedType)type, sourceId) : null;
}

/// <summary>When something last happened in a thread, and when the person last looked at it.</summary>
public sealed record ActivityData(DateTime? LastActivityAt, DateTime? LastViewedAt);

/// <param name="EnableFeed">Whether people can still say something about it.</param>
public sealed record FeedArticle(string Id, string? Title, bool EnableFeed = true);
public sealed record FeedJourney(string JourneyId, string? CampaignId, string? Title, string? Status);

/// <summary>Something that somebody has written.</summary>
/// <param name="ParentId">The comment that it answers; none for what begins a thread.</param>
public sealed record FeedPostModel(
    string Id, string FeedDefinitionId, string ProfileId, string? Comment, string? ParentId, DateTime CreatedAt, int LikersCount, bool Liked, int ReplyCount, ActivityData? Activity,
    FeedArticle? Article, FeedJourney? Journey)
{
    public ProfileViewModel Author { get; init; } = null!;

    public string Text => Comment ?? "";
    public bool IsUserPost => OwnProfile.IsOwn(ProfileId);
    public bool HasBeenViewed => Activity is not { LastActivityAt: { } active } || Activity.LastViewedAt >= active;
    public string? SourceTitle => Article?.Title ?? Journey?.Title;

    /// <summary>A search finds who has written something, and what.</summary>
    public bool Fits(string search) => UIUtility.Finds(search, Author.Username, Text);
}

/// <summary>How the person wants to read a conversation.</summary>
public sealed record FeedChoice(FeedService.CommentSortType Sort = FeedService.CommentSortType.NEWEST, bool OnlyFollowed = false, bool OnlyAdmins = false)
{
    public bool IsFiltered => OnlyFollowed || OnlyAdmins;
}

/// <summary>Comments and threads at the backend.</summary>
public sealed class FeedService : Service<FeedService>
{
    public enum CommentSortType { NEWEST, OLDEST, MOST_LIKED }

    public const int PageCount = 50;

    const string Posts = "feed://feed_posts/";

    sealed record FeedData(List<FeedPostModel>? FeedPosts, Dictionary<string, ProfileData>? Profiles)
    {
        /// <summary>What nobody is known to have written is left out.</summary>
        public PageOf<FeedPostModel> ToPage()
        {
            var authors = ProfileViewModel.ById(Profiles);
            return new([.. (FeedPosts ?? []).Where(post => authors.ContainsKey(post.ProfileId)).Select(post => post with { Author = authors[post.ProfileId] })]);
        }
    }

    sealed record FindFeedResponse(FeedData? Feed);
    sealed record CountAnswer(int Count);
    public sealed record FeedPostResponse(string? PostId);

    public async Task<ServiceResult<PageOf<FeedPostModel>>> FindFeed(FeedAddress feed, FeedChoice choice, int page, CancellationToken token, int pageCount = PageCount) =>
        (await Post<FindFeedResponse>(Posts + "find_feed", new
        {
            FeedDefinitionId = feed.Id, Page = page, PageCount = pageCount,
            FilterFields = new { Following = choice.OnlyFollowed ? true : (bool?)null, Admins = choice.OnlyAdmins ? true : (bool?)null },
            Sorts = choice.Sort switch
            {
                CommentSortType.MOST_LIKED => new[] { new Dictionary<string, bool> { ["likers_count"] = false }, new() { ["created_at"] = false } },
                var sort => [new() { ["created_at"] = sort == CommentSortType.OLDEST }],
            },
        }, token)).Select(static found => found.Feed?.ToPage());

    /// <summary>A thread: first what began it, then what was answered.</summary>
    public async Task<ServiceResult<PageOf<FeedPostModel>>> ShowThread(string post, int page, CancellationToken token) =>
        (await Post<FeedData>(Posts + "show_thread", new { PostId = post, Page = page, PageCount }, token)).Select(static found => found.ToPage());

    public async Task<ServiceResult<PageOf<FeedPostModel>>> GetThreadsForProfile(int page, CancellationToken token) =>
        (await Post<FeedData>(Posts + "threads_for_profile", new { Page = page, PageCount }, token)).Select(static found => found.ToPage());

    public async Task<int?> GetUnreadThreadCount(CancellationToken token) => (await Get<CountAnswer>(Posts + "unviewed_count_for_profile", token)).Data?.Count;

    /// <param name="press">Names what the person has sent: the same is said once.</param>
    public Task<ServiceResult<FeedPostResponse>> PostComment(FeedAddress feed, string comment, string press) => Post<FeedPostResponse>(Posts + "post", new { FeedDefinitionId = feed.Id, Comment = comment, OperationId = press });

    /// <inheritdoc cref="PostComment"/>
    public Task<ServiceResult<FeedPostResponse>> ReplyToComment(string post, string comment, string press) => Post<FeedPostResponse>(Posts + "reply", new { ParentId = post, Comment = comment, OperationId = press });

    public Task<ServiceResult> LikePost(string post, bool liked) => Post(Posts + "like", new { PostId = post, Like = liked });
    public Task<ServiceResult> FlagPost(string post) => Post(Posts + "flag", new { PostId = post, Flag = true });
    public async Task<ServiceResult> DeletePost(string post) => Deleted(await Post(Posts + "delete", new { PostId = post }));
}
