using Velkor.Backend.Economy;
using Velkor.Backend.Queries;
using Velkor.Backend.Requests;
using Velkor.Backend.Storage;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Articles;

/// <summary>The newspaper of each world, with gifts to cut out.</summary>
internal sealed class ArticlesBackend : IFeature
{
    public string Name => "articles";

    public IReadOnlyList<string> Migrations { get; } =
    [
        """
        CREATE TABLE articles_views (profile_id TEXT NOT NULL REFERENCES accounts_profiles, article TEXT NOT NULL, PRIMARY KEY (profile_id, article)) WITHOUT ROWID;
        CREATE TABLE articles_likes (
            profile_id TEXT NOT NULL REFERENCES accounts_profiles, article TEXT NOT NULL, app TEXT NOT NULL, PRIMARY KEY (profile_id, article)) WITHOUT ROWID;
        CREATE INDEX articles_likes_article ON articles_likes (app, article);
        CREATE TABLE articles_claims (
            profile_id TEXT NOT NULL REFERENCES accounts_profiles, widget TEXT NOT NULL, at INTEGER NOT NULL, PRIMARY KEY (profile_id, widget)) WITHOUT ROWID;
        """,
    ];

    public void AddRoutes(RouteTable routes)
    {
        routes.Read("articles://articles/for_profile", static (call, store) =>
        {
            var world = WorldCatalogue.Of(call.App);
            return new { Articles = Query.Run(call.Body, All(call, store), ReadArticle.Fields).Items.Select(article => article.ToRecord(world, call.Now)) };
        });
        routes.Change("articles://articles/like", static (call, store) => Like(call, store, "INSERT OR IGNORE INTO articles_likes VALUES (?1, ?2, ?3)"));
        routes.Change("articles://articles/unlike", static (call, store) => Like(call, store, "DELETE FROM articles_likes WHERE profile_id = ?1 AND article = ?2 AND app = ?3"));
        routes.Change("articles://articles/view", static (call, store) =>
        {
            View(store, call.Profile, Find(call, store, call.Body.Part("filter_fields").Text("id")));
            return new { Viewed = true };
        }, quiet: true);
        routes.Change("articles://articles/mark_all_read", static (call, store) =>
        {
            var unread = All(call, store).FindAll(static article => !article.Viewed);
            foreach (var article in unread) View(store, call.Profile, article);
            return new { unread.Count };
        }, method: "GET");
        routes.Read("articles://articles/count_unread", static (call, store) => new { Num = All(call, store).Count(static article => !article.Viewed) }, method: "GET");
        routes.Read("articles://articles/widget_info", static (call, store) =>
        {
            var (article, widget) = FindWidget(call, store, call.Body.Text("widget_id"));
            return new { Widget = new { widget.Id, Status = article.StatusOf(widget, call.Now) } };
        });
        routes.Once("articles://claimable_widget_instances/claim", static (call, store) => Claim(call, store, call.Body.Part("filter_fields").Text("widget_id")));
    }

    static List<ReadArticle> All(Call call, Store store) => ReadArticle.Of(store, call.Profile, call.Language, call.Now);

    static ReadArticle Find(Call call, Store store, string id) =>
        All(call, store).Find(article => article.Article.Id == id) ?? throw new Refusal(ErrorCode.NotFoundInDatabase, "There is no such article", id);

    static (ReadArticle Article, Widget Widget) FindWidget(Call call, Store store, string id)
    {
        var article = Find(call, store, id.Split('.')[0]);
        return (article, article.Article.Widgets.FirstOrDefault(widget => widget.Id == id && widget.Gift is not null)
            ?? throw new Refusal(ErrorCode.NotFoundInDatabase, "There is no such gift", id));
    }

    static void View(Store store, string profile, ReadArticle article) => store.Run("INSERT OR IGNORE INTO articles_views VALUES (?1, ?2)", profile, article.Article.Id);

    static object Like(Call call, Store store, string change)
    {
        var article = Find(call, store, call.Body.Text("article_id"));
        store.Run(change, call.Profile, article.Article.Id, call.App);
        return new { Articles = new[] { Find(call, store, article.Article.Id).ToRecord(WorldCatalogue.Of(call.App), call.Now) } };
    }

    static object Claim(Call call, Store store, string id)
    {
        var (article, widget) = FindWidget(call, store, id);
        if (call.Now >= article.Article.GiftUntil) throw new Refusal(ErrorCode.ArticleNotClaimable, "This can't be claimed any more", id);
        if (store.Run("INSERT OR IGNORE INTO articles_claims VALUES (?1, ?2, ?3)", call.Profile, id, call.Now) == 0) throw new Refusal(ErrorCode.ArticleClaimed, "This was claimed before", id);
        return Grant.Pay(store, call.Profile, article.GiftOf(widget, WorldCatalogue.Of(call.App))!, $"gift {id}", call.Now);
    }
}
