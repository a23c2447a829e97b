using Velkor.UI;

namespace Velkor.Stores;

/// <summary>What a product has to do with: its picture, and the ways there.</summary>
static class ProductLinks
{
    const float PictureShape = 0.625f;

    /// <summary>What a link is called, by the place that it leads to. Others have no button.</summary>
    static readonly IReadOnlyDictionary<string, string> terms = new Dictionary<string, string>
    {
        ["collection"] = "NavMenu/COLLECTION", ["sets"] = "Store/SEE_SET", ["store"] = "NavMenu/STORE", ["currencystore"] = "NavMenu/STORE", ["product"] = "NavMenu/STORE",
        ["fusion"] = "NavMenu/FUSION", ["trade"] = "NavMenu/TRADES", ["tradefeed"] = "NavMenu/FEED", ["news"] = "NavMenu/NEWS", ["article"] = "Common/Article",
        ["wheel"] = "NavMenu/PRIZE_WHEEL", ["inbox"] = "NavMenu/NOTIFICATIONS", ["missions"] = "NavMenu/MISSIONS", ["home"] = "NavMenu/HOME",
        ["awards"] = "NavMenu/SET_AWARD_PROGRESS", ["profile"] = "ProfileMenu/PROFILE", ["contests"] = "NavMenu/CONTESTS", ["trophies"] = "NavMenu/TROPHIES",
        ["ads"] = "Store/FREE_COINS", ["campaigns"] = "NavMenu/EVENTS", ["http"] = "Store/GO_TO_PAGE", ["https"] = "Store/GO_TO_PAGE", ["progressions"] = "NavMenu/SEASON",
    };

    public static void Add(SceneObject page, ProductData product)
    {
        if (product.ProductHeaderImage is { Length: > 0 } image)
        {
            var picture = page.New("Picture").Asks(height: page.Transform.Width * PictureShape);
            picture.Add(new PictureHeight { Shape = PictureShape });
            picture.Add(new Mask { Radius = Space.Corner });
            picture.AddPicture(category: PictureCategory.Set).Show(URLs.GetStoreProductHeaderImageUrl(image));
        }
        var links = DeepLinkButtonPanel.Make(page);
        links.Show(product.Destinations ?? [], static link => terms.TryGetValue(link.Host, out var term) ? I2Loc.Get(term) : null);
        links.DeeplinkClicked.Add(static link =>
        {
            AnalyticsManager.Instance?.Track("store.link_clicked", "link", link.Url);
            _ = DeepLinkManager.Existing.Navigate(link.Url, DeepLinkSource.PRODUCT);
        });
    }

    sealed class PictureHeight : Component, ISizeWatcher
    {
        public required float Shape { get; init; }

        public void OnSizeChanged() => Owner.Asks(height: MathF.Round(Transform.Width * Shape));
    }
}
