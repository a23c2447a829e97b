using Material.Icons;
using Velkor.Collectibles;
using Velkor.Stores;
using Velkor.Trophies;

namespace Velkor.UI.CountCollection;

/// <summary>
/// Something that is counted towards a goal, such as the cards that a mission asks for. Each kind knows how to fetch what is shown of it, and fills the
/// rows of a <see cref="CollectibleCountPanel"/>; a feature adds kinds of its own.
/// </summary>
public abstract class CountPanelData(string itemId, int totalCount)
{
    public string ItemId => itemId;

    /// <summary>-1 as long as it is not known.</summary>
    public int CurrentCount { get; set; } = -1;
    public int TotalCount => totalCount;

    /// <summary>Called once for all of this kind in a list, so that they are fetched together.</summary>
    /// <param name="cacheTag">Where cards are remembered; see <see cref="CollectibleManager.GetCache"/>.</param>
    protected internal virtual Task Fetch(IReadOnlyList<CountPanelData> ofKind, string? cacheTag, CancellationToken token) => Task.CompletedTask;

    protected internal abstract void InitPanelItem(CollectibleCountItem row, CollectibleCountPanel panel);

    protected static List<string> IdsOf(IEnumerable<CountPanelData> data) => [.. data.Select(static one => one.ItemId).Where(static id => id != "").Distinct()];
}

/// <summary>Copies of one card, or, without an id, any cards of one version.</summary>
public sealed class CollectibleCountPanelData(string itemId, int totalCount) : CountPanelData(itemId, totalCount)
{
    public string? ParallelId { get; init; }
    public CollectibleModel? CollectibleModel { get; private set; }

    protected internal override async Task Fetch(IReadOnlyList<CountPanelData> ofKind, string? cacheTag, CancellationToken token)
    {
        if (IdsOf(ofKind) is not { Count: > 0 } ids) return;
        var found = await CollectibleManager.Existing.GetGroupedCollectiblesByIdAsync(ids, cacheTag, token);
        foreach (var one in ofKind.Cast<CollectibleCountPanelData>())
        {
            if (found?.GetValueOrDefault(one.ItemId) is not { } card) continue;
            one.CollectibleModel = card;
            if (one.CurrentCount < 0) one.CurrentCount = card.OwnedCount;
        }
    }

    protected internal override void InitPanelItem(CollectibleCountItem row, CollectibleCountPanel panel)
    {
        if (CollectibleModel is { } card)
        {
            row.AddCard(card);
            row.Leads(card.FullName, () => panel.Open(card));
        }
        else if (!string.IsNullOrEmpty(ParallelId))
        {
            if (CollectibleManager.Existing.GetParallel(ParallelId) is { } parallel) row.AddVersion(parallel.Name ?? "", parallel.Color);
            else GELog.LogError($"Failed to get Parallel Model by '{ParallelId}' ID");
        }
    }
}

public sealed class TrophyCountPanelData(string itemId, int totalCount) : CountPanelData(itemId, totalCount)
{
    public TrophyModel? TrophyModel { get; private set; }

    protected internal override async Task Fetch(IReadOnlyList<CountPanelData> ofKind, string? cacheTag, CancellationToken token)
    {
        if (IdsOf(ofKind) is not { Count: > 0 } ids) return;
        var (found, _) = await TrophyManager.Existing.GetGroupedTrophyDefinitionsAsync(ids, token);
        foreach (var one in ofKind.Cast<TrophyCountPanelData>()) one.TrophyModel = found?.GetValueOrDefault(one.ItemId) ?? one.TrophyModel;
    }

    protected internal override void InitPanelItem(CollectibleCountItem row, CollectibleCountPanel panel)
    {
        if (TrophyModel is not { } trophy) return;
        row.AddPicture(URLs.GetThumbnailTrophyImageUrl(trophy.Image), PictureCategory.Award);
        row.Leads(trophy.Name ?? "", () =>
        {
            var trophies = panel.DataOf<TrophyCountPanelData>().Select(static one => one.TrophyModel).OfType<TrophyModel>().ToList();
            Navigator.Open(LayoutDefinitions.GetTrophyDetailScreen(new TrophyDetailInitializationData(trophies, trophies.IndexOf(trophy))));
        });
    }
}

/// <summary>Something to be made: a whole list of recipes, or one of them.</summary>
public sealed class CraftCountPanelData(string itemId, int totalCount, string title) : CountPanelData(itemId, totalCount)
{
    protected internal override void InitPanelItem(CollectibleCountItem row, CollectibleCountPanel panel)
    {
        row.AddPicture(URLs.GetPropImageUrl("forge"), PictureCategory.Default);
        row.SetOptionalTitle(title);
        row.Leads(title, () => Navigator.Open(LayoutDefinitions.GetCraftingScreen(ItemId), clearStack: true));
    }
}

/// <summary>Something that is bought in the store.</summary>
public sealed class ProductCountPanelData(string itemId, int totalCount) : CountPanelData(itemId, totalCount)
{
    Product? product;

    public bool EnableTapToProductDetails { get; init; } = true;

    protected internal override async Task Fetch(IReadOnlyList<CountPanelData> ofKind, string? cacheTag, CancellationToken token)
    {
        var lacking = ofKind.Cast<ProductCountPanelData>().Where(static one => one.product is null).ToList();
        if (IdsOf(lacking) is not { Count: > 0 } ids) return;
        var found = await StoreService.Instance.FetchProducts(ids, token);
        foreach (var one in lacking) one.product = found.Data?.Find(product => product.Id == one.ItemId);
    }

    protected internal override void InitPanelItem(CollectibleCountItem row, CollectibleCountPanel panel)
    {
        if (product is null) row.AddIcon(MaterialIconKind.StorefrontOutline);
        else row.AddPicture(URLs.GetStoreProductImageUrl(product.Data.Image), PictureCategory.Pack);
        if (EnableTapToProductDetails && product is { } shown)
            row.Leads(shown.Data.Name ?? "", () => Navigator.Open(LayoutDefinitions.GetProductDetailScreen(new ProductDetailInitializationData(shown, ProductDetailInitializationData.StoreType.Deeplink))));
    }
}

/// <summary>Anything else, in words, which may lead somewhere.</summary>
public sealed class TextCountPanelData(string textToDisplay, int totalCount, string? deeplink = null) : CountPanelData("", totalCount)
{
    protected internal override void InitPanelItem(CollectibleCountItem row, CollectibleCountPanel panel)
    {
        row.SetOptionalTitle(textToDisplay);
        if (!string.IsNullOrEmpty(deeplink)) row.Leads(textToDisplay, () => _ = DeepLinkManager.Existing.Navigate(deeplink, DeepLinkSource.CAMPAIGNS));
    }
}
