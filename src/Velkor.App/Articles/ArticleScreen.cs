using Material.Icons;
using Velkor.Feeds;
using Velkor.Notifications;
using Velkor.UI;

namespace Velkor.Articles;

/// <summary>One article, from its title to its last gift, and what people think of it.</summary>
sealed class ArticleScreen : Component
{
    const float BarHeight = 100;

    ContentArea area = null!;
    SceneObject bar = null!;
    Button like = null!;
    VectorIcon heart = null!;
    Label likes = null!, comments = null!;
    SceneObject talk = null!;
    FeedTray? tray;
    ArticleData? article;
    ArticleFilms films = null!;
    bool wantsTalk;

    public static void Build(SceneObject screen, ArticleInitializationData opened)
    {
        var made = new ArticleScreen { wantsTalk = opened.CommentButtonClicked };
        SceneObject page = null!;
        var area = made.area = ContentArea.Make<ArticleData>(
            screen.New("Article").Fill(bottom: BarHeight), token => ArticleService.Instance.Find(opened.ArticleId, token), found => made.Show(screen, page, found), out var content);
        page = content.AddScrollingPage(Space.OneAndHalf);
        area.Empty = static () => (MaterialIconKind.NewspaperVariantOutline, I2Loc.Get("News/ARTICLE_NOT_FOUND"), "");
        made.bar = screen.AddPanel("Bar", Theme.Current.Surface, 0).Bottom(BarHeight);
        made.bar.Add(new ClearFoot(BarHeight));
        var tools = made.bar.AddPage().AddRow(Space.One, name: "Tools").Fill();
        tools.Get<StackGroup>()!.Align = Point.Left;
        var place = tools.AddRow(Space.Half, new Margins(Space.One, 0), "Like").Asks(height: Space.Touch);
        place.Get<StackGroup>()!.Align = Point.Centre;
        made.heart = place.AddIcon(MaterialIconKind.HeartOutline, 40);
        made.likes = place.AddText("", weight: Kit.Bold).OneLine();
        made.like = place.Pressable(made.ToggleLike);
        var talk = made.talk = tools.AddRow(Space.Half, new Margins(Space.One, 0), "Comments").Asks(height: Space.Touch);
        talk.Get<StackGroup>()!.Align = Point.Centre;
        talk.AddIcon(MaterialIconKind.CommentOutline, 40);
        made.comments = talk.AddText("", weight: Kit.Bold).OneLine();
        talk.Pressable(() => made.Talk(screen)).Label = I2Loc.Get("Social/Comments");
        made.bar.SetActive(false);
        made.films = screen.Add<ArticleFilms>();
        screen.Add(made);
    }

    void Show(SceneObject screen, SceneObject page, ArticleData found)
    {
        // whoever comes back goes on where they were, also in a film
        if (article is null || WordsOf(article) != WordsOf(found)) ContentArea.Refill(page, () => Fill(page, found));
        article = found;
        bar.SetActive(true);
        talk.Get<Button>()!.Interactable = found.EnableFeed || !found.HiddenFeed;
        comments.Text = found is { EnableFeed: false, HiddenFeed: true } ? I2Loc.Get("Social/CommentsOff") : found.CommentCount > 0 ? $"{found.CommentCount}" : "";
        ShowLikes();
        if (found.IsNew) View(found);
        if (!wantsTalk || found is { EnableFeed: false, HiddenFeed: true }) return;
        wantsTalk = false;
        Talk(screen);
    }

    static string WordsOf(ArticleData article) => article.Title + string.Concat((article.Widgets ?? []).Select(static widget => widget.Data?.GetRawText()));

    void Fill(SceneObject page, ArticleData found)
    {
        films.Clear();
        var paper = page.AddPaper(PaperCut.Sheet, 14);
        paper.Stacked(Axis.Vertical, 18, new Margins(28, 24, 28, 28));
        paper.AddHeadline(found.Title ?? "", 58);
        paper.AddQuietText($"{ArticleTypes.TitleOf(found.Type)} · {UIUtility.GetTimestamp(found.PublishAt)}");
        foreach (var widget in found.Widgets ?? []) ArticleWidgets.Add(paper, widget, films);
    }

    void Talk(SceneObject screen)
    {
        if (article is null) return;
        if (Login.LoginNavigationHandler.ShowGuestPopup("article_detail_toggle_comments", () => Talk(screen))) return;
        tray ??= PopupTray.Add(screen, new FeedTray(new(FeedType.Articles, article.Id), area.Renew, article.EnableFeed));
        tray.Show();
        AnalyticsManager.Instance?.Track("article.viewed_comments", "article_id", article.Id);
    }

    void ShowLikes()
    {
        likes.Text = $"{article!.Likes}";
        like.Label = I2Loc.Get(article.Liked ? "News/UNLIKE" : "News/LIKE");
        heart.Path = Icons.Path(article.Liked ? MaterialIconKind.Heart : MaterialIconKind.HeartOutline);
        heart.Color = article.Liked ? Sticker.Red : Theme.Current.QuietText;
    }

    void View(ArticleData found) => Run(async _ =>
    {
        if ((await ArticleService.Instance.View(found.Id)).IsSuccess) GlobalEventDispatcher.Existing.dispatcher.Dispatch(new ActivityChangedEvent(ActivityType.Articles));
    });

    void ToggleLike() => Run(async _ =>
    {
        if (article is { } before) await ArticleLike.Toggle(before, shown =>
        {
            article = shown;
            if (!IsDestroyed) ShowLikes();
        });
    });
}
