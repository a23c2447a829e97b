using Velkor.Home;
using Velkor.Services;
using Velkor.UI;

namespace Velkor.Articles;

/// <summary>The newest articles, at home. Whoever is new finds those that explain.</summary>
sealed class NewsShelf : HomeShelf<List<ArticleData>>
{
    const int Most = 2;

    SceneObject content = null!, paper = null!;
    List<string> shown = [];

    public static void Build(SceneObject shelf)
    {
        var content = shelf.AddColumn(Space.One, name: "News");
        content.AddShelfTitle("", "Home/VIEW_ALL", OpenAll).Localized("NavMenu/NEWS");
        var sheet = content.AddPaper(PaperCut.Sheet, 10);
        sheet.Stacked(Axis.Vertical, 0, new Margins(24));
        var paper = sheet.AddColumn(14);
        shelf.Add(new NewsShelf { content = content, paper = paper });
        content.SetActive(false);
    }

    protected override HomeChange ChangedBy => HomeChange.Grant | HomeChange.Article;

    protected override Task<ServiceResult<List<ArticleData>>> Ask(CancellationToken token) => ArticleService.Instance.Find([], "", token);

    protected override void Show(List<ArticleData> all)
    {
        var found = all.Take(Most).ToList();
        var looks = found.ConvertAll(LookOf);
        if (looks.SequenceEqual(shown)) return;
        shown = looks;
        ContentArea.Refill(paper, () =>
        {
            foreach (var (index, article) in found.Index())
            {
                if (index > 0) paper.AddLine(0.5f);
                paper.AddArticle(article, isAtHome: true);
            }
        });
        content.SetActive(found.Count > 0);
    }

    static void OpenAll()
    {
        AnalyticsManager.Instance?.TrackEvent("homescreen.article.view_all");
        NavigationManager.Existing.NavigateToArticles();
    }

    // all that is seen of it here
    static string LookOf(ArticleData article) => string.Join('\n',
        [article.Id, article.Title, $"{article.IsNew} {article.Liked} {article.Likes} {article.CommentCount}", .. (article.Widgets ?? []).Select(static widget => widget.Status)]);
}
