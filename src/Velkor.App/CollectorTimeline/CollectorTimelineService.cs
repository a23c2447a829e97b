using System.Collections.Immutable;
using Velkor.Collectibles;
using Velkor.Profile;
using Velkor.Services;
using Velkor.UI;

namespace Velkor.CollectorTimeline;

/// <summary>What somebody shows: cards with a few words, or one of their lists.</summary>
public enum TimelinePostInfoType { Regular, WishList, TradeList, Curated }

public sealed record TimelineLiker(string ProfileId, string? UserName, string? AvatarId);

/// <summary>Something that somebody shows to everybody.</summary>
/// <param name="Items">Each card by its id, with the kind of thing that it is.</param>
/// <param name="TotalNumber">How many cards there are; a long list sends only its first.</param>
/// <param name="MostRecentLikers">Who liked it last, the latest first.</param>
public sealed record TimelinePostInfo(
    string Id, string ProfileId, string? PostText, string? ListType, List<Dictionary<string, string>>? Items, int? TotalNumber, string? CuratedCollectionId, DateTime CreatedAt, int NumLikers,
    bool LikedByMe, List<TimelineLiker>? MostRecentLikers)
{
    /// <summary>Who shows it, and the cards as they are seen.</summary>
    public ProfileViewModel? Author { get; init; }
    public IReadOnlyList<CollectibleModel> Cards { get; init; } = [];

    public string Text => PostText ?? "";
    public bool IsMine => OwnProfile.IsOwn(ProfileId);
    public IEnumerable<string> CardIds => (Items ?? []).SelectMany(static item => item.Keys);
    public int CardCount => TotalNumber ?? Items?.Count ?? 0;

    public TimelinePostInfoType Type => (TimelinePostInfoType)Math.Max(0, CollectorTimelineService.Kinds.IndexOf(ListType));

    /// <summary>The one to name among those who like it.</summary>
    public ProfileViewModel? RecentLiker => MostRecentLikers is [var liker, ..] ? new(liker.ProfileId, liker.UserName ?? "") { AvatarId = liker.AvatarId ?? "" } : null;

    /// <summary>The post as it is once the person likes it, or does so no more.</summary>
    public TimelinePostInfo WithLike(bool likes)
    {
        if (likes == LikedByMe) return this;
        var others = (MostRecentLikers ?? []).FindAll(static liker => !OwnProfile.IsOwn(liker.ProfileId));
        if (likes && OwnProfile.Current.Model is { } me) others.Insert(0, new(me.Id, me.Username, me.AvatarId));
        return this with { LikedByMe = likes, NumLikers = Math.Max(0, NumLikers + (likes ? 1 : -1)), MostRecentLikers = others };
    }
}

/// <summary>What is to be shown.</summary>
/// <param name="Cards">Their ids; of a long list the first.</param>
public sealed record TimelineDraft(TimelinePostInfoType Type, string Text, IReadOnlyList<string> Cards, int Total, string? CollectionId = null);

/// <summary>Which posts somebody looks for.</summary>
/// <param name="IsPersonal">Only their own.</param>
public sealed record TimelineQuery(bool IsPersonal = false, string Search = "", string Sort = "created_at", bool Ascends = false);

/// <summary>The collectors' timeline at the backend.</summary>
public sealed class CollectorTimelineService : Service<CollectorTimelineService>
{
    public const int PageCount = 15;

    const string Posts = "social://collector_timelines";

    /// <summary>What the backend calls the kinds of posts, in their order.</summary>
    internal static readonly ImmutableArray<string?> Kinds = [null, "wish", "trade", "curated"];

    /// <summary>What the person can do about a refusal.</summary>
    public static readonly IReadOnlyDictionary<int, string> Refusals = new Dictionary<int, string>
    {
        [ErrorCodes.POST_TOO_LONG] = "CollectorTimeline/MSG_POST_TEXT_TOO_LONG", [ErrorCodes.POST_INAPPROPRIATE] = "CollectorTimeline/MSG_POST_TEXT_INAPPROPRIATE_OR_INVALID_TAG",
        [ErrorCodes.POST_HAS_TOO_MANY_CARDS] = "CollectorTimeline/MSG_MAX_COLLECTIBLES_LIMIT_EXCEEDED", [ErrorCodes.PROFILE_UNABLE_TO_COMMENT] = "Trades/UNABLE_TO_COMMENT",
        [ErrorCodes.COOLDOWN_EXCEPTION] = "Feed/TOO_SOON", [ErrorCodes.WRITTEN_ENOUGH] = "Feed/ENOUGH_TODAY", [ErrorCodes.NOT_FOUND_IN_DATABASE] = "CollectorTimeline/GONE",
    };

    sealed record Found(FoundPosts? CollectorTimelinePosts);
    sealed record FoundPosts(List<TimelinePostInfo>? Posts, Dictionary<string, ProfileData>? Profiles, int TotalCount);
    sealed record Added(List<TimelinePostInfo>? CollectorTimelines);
    sealed record Likers(List<Liker>? CollectorTimelineLikers);
    sealed record Liker(string LikerProfileId);

    public async Task<ServiceResult<PageOf<TimelinePostInfo>>> GetPostsInfo(TimelineQuery query, int page, CancellationToken token, int pageCount = PageCount)
    {
        var found = await Post<Found>(Posts + "/find", new
        {
            Page = page, PageCount = pageCount, query.Search, Sorts = new[] { new Dictionary<string, bool> { [query.Sort] = query.Ascends } }, FilterFields = new { Personal = query.IsPersonal },
        }, token);
        if (found.Data?.CollectorTimelinePosts is not { } answer) return found.With<PageOf<TimelinePostInfo>>(null);
        var posts = answer.Posts ?? [];
        var people = ProfileViewModel.ById(answer.Profiles);
        var ids = posts.SelectMany(SeenOf).Distinct().ToList();
        var cards = await CollectibleManager.Existing.FetchCollectiblesById(ids, nameof(CollectorTimeline), token);
        if (!cards.HasData) return cards.With<PageOf<TimelinePostInfo>>(null);
        return found.With(new PageOf<TimelinePostInfo>(posts.ConvertAll(post => post with { Author = people.GetValueOrDefault(post.ProfileId), Cards = CardsOf(post) }), answer.TotalCount));

        List<CollectibleModel> CardsOf(TimelinePostInfo post) => [.. SeenOf(post).Select(id => cards.Data.GetValueOrDefault(id)).OfType<CollectibleModel>()];
        static IEnumerable<string> SeenOf(TimelinePostInfo post) => post.Type == TimelinePostInfoType.Regular ? post.CardIds : post.CardIds.Take(CollectorTimelinePostView.Folded);
    }

    /// <param name="press">Names the press: the same one shows one post.</param>
    public async Task<ServiceResult<TimelinePostInfo>> AddPost(TimelineDraft draft, string press)
    {
        var items = draft.Cards.Select(static card => new Dictionary<string, string> { [card] = "collectible" });
        var added = await Post<Added>(Posts,
            new { PostText = draft.Text, Items = items, TotalNumber = draft.Total, CuratedCollectionId = draft.CollectionId, ListType = Kinds[(int)draft.Type], OperationId = press });
        TimelineShelf.Renew();
        return added.Select(static answer => answer.CollectorTimelines?.FirstOrDefault());
    }

    public Task<ServiceResult> LikePost(string id, bool likes) => Post(Posts + "/like", new { Preferences = new Dictionary<string, bool> { [id] = likes } });

    public async Task<ServiceResult<List<string>>> GetPostLikers(string id, CancellationToken token) =>
        (await Post<Likers>(Posts + "/likers", new { FilterFields = new { CollectorTimelinePostId = id } }, token)).Select(static found => found.CollectorTimelineLikers?.ConvertAll(static liker => liker.LikerProfileId));

    public async Task<ServiceResult> DeletePost(string id)
    {
        var deleted = await Delete(Posts, id);
        TimelineShelf.Renew();
        return deleted;
    }

    /// <summary>Whoever has reported it before has done so.</summary>
    public async Task<ServiceResult> FlagPost(string id)
    {
        var result = await Post(Posts + "/flag", new { PostId = id });
        TimelineShelf.Renew();
        return result.ServerCode == ErrorCodes.ALREADY_DONE ? ServiceResult.Success : result;
    }
}
