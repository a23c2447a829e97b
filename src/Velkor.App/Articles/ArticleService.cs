using System.Text.Json;
using System.Text.Json.Serialization;
using Velkor.Redemption;
using Velkor.Services;

namespace Velkor.Articles;

/// <summary>What an article can be about, in the order of the filter.</summary>
public enum ArticleFilterType { Content, CommunityAnnouncements, DevAnnouncements, VipInfo, Misc, HowToPlay }

/// <param name="Type">See <see cref="ArticleTypes"/>.</param>
/// <param name="CalculatedDate">Lies ahead for what is kept on top.</param>
public sealed record ArticleData(
    string Id, string? Title, string? Type, string? HeaderImage, DateTime PublishAt, DateTime CalculatedDate, bool EnableFeed, bool HiddenFeed, string? FeedId, int Likes, bool Liked,
    List<WidgetData>? Widgets, FeedDefinitionData? FeedDefinition, bool? Viewed)
{
    [JsonIgnore]
    public int CommentCount => (FeedDefinition?.RootPostCount ?? 0) + (FeedDefinition?.ReplyPostCount ?? 0);

    [JsonIgnore]
    public bool IsNew => Viewed == false;
}

/// <summary>How much was said below something.</summary>
public sealed record FeedDefinitionData(int RootPostCount, int ReplyPostCount);

/// <summary>A piece of an article.</summary>
/// <param name="Data">What its type needs.</param>
/// <param name="Status">"unclaimed", "claimed" or "expired", where there is something to take.</param>
public sealed record WidgetData(string Id, string? ArticleId, string? Type, JsonElement? Data, string? Status);

public sealed record ArticlesData(List<ArticleData>? Articles);
public sealed record WidgetUpdateData(WidgetData? Widget);

/// <summary>The newspaper at the backend.</summary>
public sealed class ArticleService : Service<ArticleService>
{
    const string Articles = "articles://articles/";

    /// <summary>More than ever stand in it.</summary>
    const int Most = 100;

    /// <param name="types">Only these; without any, all.</param>
    public async Task<ServiceResult<List<ArticleData>>> Find(IReadOnlyCollection<ArticleFilterType> types, string search, CancellationToken token)
    {
        var request = new SortedPagedRequest { PageCount = Most };
        request.Sorts.Add(new() { ["calculated_date"] = false });
        if (types.Count > 0) request.FilterFields["type"] = types.Select(ArticleTypes.NameOf).ToList();
        if (search != "") request.FilterFields["title"] = new { Like = search };
        return (await Post<ArticlesData>(Articles + "for_profile", request, token)).Select(static found => found.Articles);
    }

    /// <summary>None when there is no such article.</summary>
    public async Task<ServiceResult<ArticleData>> Find(string id, CancellationToken token) => (await Find([id], token)).Select(static found => found.FirstOrDefault());

    /// <summary>Those that there are.</summary>
    public async Task<ServiceResult<List<ArticleData>>> Find(IReadOnlyCollection<string> ids, CancellationToken token)
    {
        var request = new SortedPagedRequest { PageCount = Most };
        request.FilterFields["id"] = ids;
        return (await Post<ArticlesData>(Articles + "for_profile", request, token)).Select(static found => found.Articles);
    }

    public Task<ServiceResult> Like(string article, bool likes) => Post(Articles + (likes ? "like" : "unlike"), new { ArticleId = article });

    public Task<ServiceResult> View(string article) => Post(Articles + "view", new { FilterFields = new { Id = article } });

    public Task<ServiceResult<CountResponse>> MarkAllAsRead() => NetworkUtility.Insist(() => Get<CountResponse>(Articles + "mark_all_read"));

    public async Task<int?> CountUnread(CancellationToken token) => (await Get<Unread>(Articles + "count_unread", token: token)).Data?.Num;

    public async Task<WidgetData?> FindWidget(string widget) => (await Post<WidgetUpdateData>(Articles + "widget_info", new { WidgetId = widget })).Data?.Widget;

    public Task<ServiceResult<RedemptionResponseData>> Claim(string widget, string operationId) =>
        Post<RedemptionResponseData>("articles://claimable_widget_instances/claim", new { FilterFields = new { WidgetId = widget }, OperationId = operationId });

    sealed record Unread(int Num);
}
