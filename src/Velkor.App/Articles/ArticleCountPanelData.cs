using Material.Icons;
using Velkor.UI.CountCollection;

namespace Velkor.Articles;

/// <summary>What is said about an article. It leads there.</summary>
sealed class ArticleCountPanelData(string itemId, int totalCount) : CountPanelData(itemId, totalCount)
{
    ArticleData? article;

    protected internal override async Task Fetch(IReadOnlyList<CountPanelData> ofKind, string? cacheTag, CancellationToken token)
    {
        if (IdsOf(ofKind) is not { Count: > 0 } ids) return;
        var found = await ArticleService.Instance.Find(ids, token);
        foreach (var one in ofKind.Cast<ArticleCountPanelData>()) one.article = found.Data?.Find(article => article.Id == one.ItemId) ?? one.article;
    }

    protected internal override void InitPanelItem(CollectibleCountItem row, CollectibleCountPanel panel)
    {
        row.AddIcon(MaterialIconKind.NewspaperVariantOutline);
        if (article is not { } found) return;
        row.SetOptionalTitle(found.Title ?? "");
        row.Leads(found.Title ?? "", () => ArticlePieces.Open(found, comments: true));
    }
}
