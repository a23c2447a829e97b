using Velkor.Backend.Accounts;
using Velkor.Backend.Economy;
using Velkor.Backend.Feeds;
using Velkor.Backend.Queries;
using Velkor.Backend.Storage;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Articles;

/// <summary>An article as somebody finds it: in their language, with what they have read, liked and cut out of it.</summary>
internal sealed record ReadArticle(Article Article, string Language, bool Viewed, bool Liked, int Likes, (long Roots, long Answers) Comments, IReadOnlySet<string> Claimed, DateTimeOffset Date)
{
    /// <summary>For so long somebody new finds on top what explains, and then what is new.</summary>
    static readonly TimeSpan explainedFor = TimeSpan.FromDays(2);

    /// <summary>What had appeared long before somebody came is no news for them.</summary>
    static readonly TimeSpan newsFor = TimeSpan.FromDays(7);

    public static readonly Fields<ReadArticle> Fields = new Fields<ReadArticle>()
        .Add("id", static article => article.Article.Id)
        .Add("type", static article => article.Article.Type)
        .Add("title", static article => article.Title)
        .Add("publish_at", static article => article.Article.PublishAt)
        .Add("calculated_date", static article => article.Date);

    string Title => Article[Language, $"{Article.Key}/title"];

    public static List<ReadArticle> Of(Store store, string profile, string language, DateTimeOffset now)
    {
        var owner = Profile.Find(store, profile)!;
        var world = WorldCatalogue.Of(owner.App);
        var viewed = store.All("SELECT article FROM articles_views WHERE profile_id = ?1", static row => row.Text(0), profile).ToHashSet();
        var claimed = store.All("SELECT widget FROM articles_claims WHERE profile_id = ?1", static row => row.Text(0), profile).ToHashSet();
        var liked = store.All("SELECT article FROM articles_likes WHERE profile_id = ?1", static row => row.Text(0), profile).ToHashSet();
        var likes = store.All("SELECT article, count(*) FROM articles_likes WHERE app = ?1 GROUP BY article", static row => (Id: row.Text(0), Count: (int)row.Number(1)), owner.App)
            .ToDictionary(static entry => entry.Id, static entry => entry.Count);
        var comments = Post.Count(store, profile, new Feed(owner.App, Feed.Article, ""));
        // whoever sorts by it finds what is on top above the rest
        var explainedUntil = owner.CreatedAt + explainedFor;
        return
        [
            .. Article.In(world, GameTime.FirstDayOf(store, owner.App, now), now).Select(article => new ReadArticle(
                article, language, viewed.Contains(article.Id) || article.PublishAt < owner.CreatedAt - newsFor, liked.Contains(article.Id),
                likes.GetValueOrDefault(article.Id) + article.LikesOfCollectors(now), comments.GetValueOrDefault(article.Id), claimed,
                article.Explains && now < explainedUntil ? explainedUntil : article.PublishAt)),
        ];
    }

    public string StatusOf(Widget widget, DateTimeOffset now) => Claimed.Contains(widget.Id) ? "claimed" : now >= Article.GiftUntil ? "expired" : "unclaimed";

    public object ToRecord(World world, DateTimeOffset now) => new
    {
        Article.Id, Title, Article.Type, HeaderImage = Article.Picture, Article.PublishAt, CalculatedDate = Date, EnableFeed = Article.IsTalkedAbout(now), HiddenFeed = false,
        FeedId = $"article:{Article.Id}", FeedDefinition = new { RootPostCount = Comments.Roots, ReplyPostCount = Comments.Answers }, Likes, Liked, Viewed,
        Widgets = Article.Widgets.Select(widget =>
        {
            var (type, data) = widget.Describe(Article, Article[Language, widget.Key], GiftOf(widget, world));
            return new { widget.Id, ArticleId = Article.Id, Type = type, Data = data, Status = widget.Gift is null ? null : StatusOf(widget, now) };
        }),
    };

    public Bundle? GiftOf(Widget widget, World world) => widget.Gift?.In(world, Week.Of(Article.PublishAt).Number);
}
