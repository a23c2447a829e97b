namespace Velkor;

/// <summary>Links to one article, product, set or campaign; without an id they lead to all of them.</summary>
static class ContentLinks
{
    static LinkLookups Lookups => LinkLookups.Instance;

    public static async Task<bool> OpenArticle(DeepLink link)
    {
        if (link.Arguments.Count == 0)
        {
            NavigationManager.Existing.NavigateToArticles(link.ClearsStack);
            return true;
        }
        if (await Busy.While(() => Lookups.Article(link[0])) is { } article) return link.Open(LayoutDefinitions.GetArticleDetailScreen(article));
        LinkLookups.Show("News/ARTICLE_NOT_FOUND", "Common/Error");
        return false;
    }

    public static async Task<bool> OpenProduct(DeepLink link)
    {
        if (link.Arguments.Count == 0) return link.Open(LayoutDefinitions.GetStoreScreen());
        var found = await Busy.While(() => Lookups.Product(link[0]));
        if (found.HasData) return link.Open(LayoutDefinitions.GetProductDetailScreen(found.Data));
        if (found.IsSuccess) LinkLookups.Show("Store/NO_PRODUCT_FOUND", "Store/NO_DYNAMIC_PRODUCTS_TITLE");
        else PopupManager.Instance?.DisplayServerErrorPopup(found);
        return false;
    }

    public static Task<bool> OpenSet(DeepLink link) => Task.FromResult(link.Open(link.Arguments.Count == 0
        ? LayoutDefinitions.GetSetsScreen(LayoutDefinitions.SetsScreenType.SETS)
        : LayoutDefinitions.GetSetDetailScreen(new SetDetailInitializationData(link[0], WaveId: link[1], VariantId: link[2]))));

    public static async Task<bool> OpenCampaign(DeepLink link)
    {
        if (link.Arguments.Count == 0) return link.Open(LayoutDefinitions.GetCampaignHubScreen());
        // where all of them are it is also said why they could not be fetched
        if ((await Busy.While(() => Lookups.Campaigns()))?.FirstOrDefault(campaign => campaign.Id == link[0]) is not { } found) return link.Open(LayoutDefinitions.GetCampaignHubScreen());
        // a campaign always lies above what the person was doing
        return (link with { ClearsStack = false }).Open(found.JourneyId is { } journey
            ? LayoutDefinitions.GetCampaignJourneyScreen(journey, found.HasFeed)
            : LayoutDefinitions.GetCampaignJoinScreen(found.Id));
    }
}
