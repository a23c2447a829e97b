using Velkor.Articles;

namespace Velkor
{
    public static partial class LayoutDefinitions
    {
        static ScreenEntry articleData => new(Navigator.Articles, "NavMenu/NEWS", FeatureStateSettings.FEATURE_KEY_NEWS);
        static ScreenEntry articleDetailData => new(Navigator.ArticleDetail, "NavMenu/NEWS_DETAIL", FeatureStateSettings.FEATURE_KEY_NEWS);

        /// <param name="types">Only articles of these kinds at first.</param>
        public static LayoutTemplateData GetArticlesScreen(params ArticleFilterType[] types) => Plain(articleData.With(new ArticlesInitializationData(types)));
        public static LayoutTemplateData GetArticleDetailScreen(ArticleInitializationData article) => Plain(articleDetailData.With(article));
    }
}

namespace Velkor.Articles
{
    public sealed record ArticlesInitializationData(IReadOnlyList<ArticleFilterType>? Types);

    /// <param name="CommentButtonClicked">The person wants to read what is said about it.</param>
    public sealed record ArticleInitializationData(string ArticleId, bool CommentButtonClicked = false);
}
