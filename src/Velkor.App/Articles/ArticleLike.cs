using Velkor.UI;

namespace Velkor.Articles;

static class ArticleLike
{
    /// <summary>Likes an article, or no longer. It is seen at once, and taken back when the server doesn't agree.</summary>
    public static async Task Toggle(ArticleData before, Action<ArticleData> show)
    {
        var isLiked = !before.Liked;
        show(before with { Liked = isLiked, Likes = before.Likes + (isLiked ? 1 : -1) });
        AnalyticsManager.Instance?.Track(isLiked ? "article.liked_article" : "article.unliked_article", "article_id", before.Id);
        var result = await ArticleService.Instance.Like(before.Id, isLiked);
        if (result.IsSuccess)
        {
            GlobalEventDispatcher.Existing.dispatcher.Dispatch(new ActivityChangedEvent(ActivityType.Articles));
            return;
        }
        show(before);
        PopupManager.Instance?.DisplayServerErrorPopup(result);
    }
}
