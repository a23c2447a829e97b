using Material.Icons;
using Velkor.Engine.Text;
using Velkor.UI;

namespace Velkor.Articles;

/// <summary>How an article is announced, wherever that is.</summary>
static class ArticlePieces
{
    const float RowHeight = 156;

    public static void Open(ArticleData article, bool comments = false, bool isAtHome = false)
    {
        if (isAtHome) AnalyticsManager.Instance?.TrackHomescreen_ArticleViewed(article.Id);
        else AnalyticsManager.Instance?.TrackArticleViewed(article.Id);
        Navigator.Open(LayoutDefinitions.GetArticleDetailScreen(new(article.Id, comments)));
    }

    /// <summary>On the front page: its picture, its title and what people think of it.</summary>
    public static void AddFrontPage(this SceneObject paper, ArticleData article)
    {
        var column = paper.AddColumn(14, name: article.Id);
        AddSigns(ArticlePicture.Add(column, URLs.GetNewsImageUrl(article.HeaderImage)), article, 108, 96);
        column.AddHeadline(article.Title ?? "", 50);
        AddFoot(column, $"{ArticleTypes.TitleOf(article.Type)} · {UIUtility.GetTimestamp(article.PublishAt)}", article);
        column.Pressable(() => Open(article)).Label = article.Title ?? "";
    }

    /// <summary>Further below: a small picture with its words beside it.</summary>
    public static void AddArticle(this SceneObject paper, ArticleData article, bool isAtHome = false)
    {
        var row = paper.New(article.Id).Asks(height: RowHeight);
        row.AddPicture(corner: 6).Show(URLs.GetNewsImageUrl(article.HeaderImage));
        var picture = row.Find("Picture")!.At(Point.Left, 232, 146);
        AddSigns(picture, article, 76, 62);
        var words = row.AddColumn(6, name: "Words").Fill(256, 2, 0, 0);
        words.Get<StackGroup>()!.Align = Point.Left;
        var title = words.AddTitle(article.Title ?? "", 34);
        (title.MaxLines, title.Overflow, title.SmallestFontSize) = (2, TextOverflow.Ellipsis, 28);
        words.AddQuietText($"{ArticleTypes.TitleOf(article.Type)} · {UIUtility.GetShortTimestamp(article.PublishAt)}").OneLine();
        AddCounts(words.AddRow(6, name: "Counts").Asks(height: 34), article, 28);
        row.Pressable(() => Open(article, isAtHome: isAtHome)).Label = article.Title ?? "";
    }

    /// <summary>"New" is the sticker, a parcel means something to take, a pin that it stays on top.</summary>
    static void AddSigns(SceneObject picture, ArticleData article, float sticker, float parcel)
    {
        if (article.IsNew) picture.AddSticker(I2Loc.Get("News/NEW"), sticker, Point.TopRight, 14, 18, 10);
        if (article.CalculatedDate > AppRun.Current.Clock.GetUtcNow().UtcDateTime)
            picture.AddIcon(MaterialIconKind.Pin, sticker * 0.5f, Sticker.Red).Owner.Laid(Point.TopLeft, sticker * 0.5f, sticker * 0.5f, 8, 10, -18);
        var gifts = (article.Widgets ?? []).Where(static widget => widget.Type == "claimable_widget").ToList();
        if (gifts.Count > 0) picture.AddThing(URLs.GetPropImageUrl("parcel"), parcel, parcel, Point.BottomRight, -14, 12, 7, 10).Grey = gifts.Exists(ArticleGift.Waits) ? 0 : 1;
    }

    static void AddFoot(SceneObject column, string text, ArticleData article)
    {
        var row = column.AddRow(8, name: "Foot").Asks(height: 40);
        row.Get<StackGroup>()!.Align = Point.Left;
        row.AddQuietText(text).OneLine().Owner.Asks(0, flexibleWidth: 1);
        AddCounts(row, article, 32);
    }

    static void AddCounts(SceneObject row, ArticleData article, float size)
    {
        row.Get<StackGroup>()!.Align = Point.Left;
        AddLike(row, article, size);
        if (!article.EnableFeed) return;
        var (talk, _, _) = AddCount(row, "Comments", MaterialIconKind.CommentOutline, article.CommentCount, size);
        talk.Clicked.Add(() => Open(article, comments: true));
        talk.Label = $"{I2Loc.Get("Social/Comments")} {article.CommentCount}";
    }

    static void AddLike(SceneObject row, ArticleData article, float size)
    {
        var now = article;
        var (like, heart, likes) = AddCount(row, "Like", MaterialIconKind.HeartOutline, article.Likes, size);
        var quiet = heart.Color;
        Show(article);
        like.Clicked.Add(() => RoutineManager.Start(_ => ArticleLike.Toggle(now, Show)));

        void Show(ArticleData shown)
        {
            now = shown;
            if (row.IsDestroyed) return;
            heart.Path = Icons.Path(now.Liked ? MaterialIconKind.Heart : MaterialIconKind.HeartOutline);
            heart.Color = now.Liked ? Sticker.Red : quiet;
            likes.Text = $"{now.Likes}";
            like.Label = $"{I2Loc.Get(now.Liked ? "News/UNLIKE" : "News/LIKE")} {now.Likes}";
        }
    }

    static (Button Button, VectorIcon Sign, Label Number) AddCount(SceneObject row, string name, MaterialIconKind kind, int number, float size)
    {
        var item = row.AddRow(6, new Margins(0, 0, Space.One, 0), name);
        item.Get<StackGroup>()!.Align = Point.Left;
        var (sign, label) = (item.AddIcon(kind, size), item.AddText($"{number}", TypeSize.Small, weight: Kit.Bold).OneLine());
        // whoever presses the line above means the article
        item.Reaches(size, above: Space.Half);
        return (item.Pressable(static () => { }), sign, label);
    }
}
