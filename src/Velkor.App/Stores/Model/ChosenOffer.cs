namespace Velkor.Stores;

/// <summary>Which offer of a product somebody has looked at last. Home and the product's page begin with it, until the app is closed.</summary>
static class ChosenOffer
{
    static readonly RunSlot<Dictionary<string, string>> chosen = new();

    static Dictionary<string, string> Chosen => chosen.Get(static () => []);

    public static StoreItem? Of(Product product) => product.StoreItems.FirstOrDefault(item => item.Id == Chosen.GetValueOrDefault(product.Id));

    public static void Keep(StoreItem item) => Chosen[item.ProductId] = item.Id;
}
