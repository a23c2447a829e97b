using Velkor.UI;

namespace Velkor.Articles;

static class ArticleLike
{
    /// <summary>Likes an article, or no longer. It is seen at once, and taken back when the server doesn't agree.</summary>
    public static async Task Toggle(ArticleData before, Action<ArticleData> show)
    {
        var isLiked = !before.Liked;
        show(With(isLiked));
        AnalyticsManager.Instance?.Track(isLiked ? "article.liked_article" : "article.unliked_article", "article_id", before.Id);
        if (await NetworkUtility.Switch($"like {before.Id}", isLiked, likes => ArticleService.Instance.Like(before.Id, likes)) is not var (result, holds)) return;
        if (result.IsSuccess)
        {
            GlobalEventDispatcher.Existing.dispatcher.Dispatch(new ActivityChangedEvent(ActivityType.Articles));
            return;
        }
        show(With(holds));
        PopupManager.Instance?.DisplayServerErrorPopup(result);

        ArticleData With(bool likes) => likes == before.Liked ? before : before with { Liked = likes, Likes = before.Likes + (likes ? 1 : -1) };
    }
}
