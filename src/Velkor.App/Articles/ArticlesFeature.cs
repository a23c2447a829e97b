using Velkor.UI;

namespace Velkor.Articles;

/// <summary>The newspaper of the world in which the cards live.</summary>
public sealed class ArticlesFeature : Feature
{
    public override void Announce(FeatureBook book)
    {
        book.Screen<ArticlesInitializationData>(Navigator.Articles, ArticleListScreen.Build, static () => new([]));
        book.Screen<ArticleInitializationData>(Navigator.ArticleDetail, ArticleScreen.Build, static () => new(""));
        book.Count(ActivityType.Articles, static token => ArticleService.Instance.CountUnread(token));
        book.Home(HomePlace.News, NewsShelf.Build);
    }
}
