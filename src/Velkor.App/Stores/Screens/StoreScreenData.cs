namespace Velkor.Stores;

/// <summary>What the store opens with: nothing for its front page.</summary>
/// <param name="Products">The packs that may hold certain cards.</param>
/// <param name="Title">A term, or a name that needs no translation: the language may be another one when somebody comes back.</param>
/// <param name="CardIds">Those cards.</param>
/// <param name="Shelf">The category that is seen alone.</param>
public sealed record StoreInitializationData(IReadOnlyList<Product>? Products = null, string Title = "", IReadOnlyList<string>? CardIds = null, string? Shelf = null);

/// <summary>What a product's page opens with.</summary>
public sealed record ProductDetailInitializationData(Product Product, ProductDetailInitializationData.StoreType Type = ProductDetailInitializationData.StoreType.Store)
{
    /// <summary>From where the page was opened.</summary>
    public enum StoreType { Store, Dynamic, DPM, DPM_Details, Deeplink, Spotlight, Currency, Campaign }
}
