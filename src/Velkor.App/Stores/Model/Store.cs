using Velkor.Packs;
using Velkor.Redemption;

namespace Velkor.Stores;

/// <summary>A store as the person sees it: shelves with products, each with one or more offers.</summary>
public sealed class Store(StoreData data)
{
    public IReadOnlyList<Category> Categories { get; } =
    [
        .. (data.Categories ?? []).Select(category => new Category(category, data.PackDefinitions, data.StoreProfileData?.PurchaseCounts)).OrderBy(static category => category.Data.SortOrder),
    ];

    public IEnumerable<Product> GetAllProducts => Categories.SelectMany(static category => category.Products);
}

public sealed class Category(CategoryData data, Dictionary<string, PackDefinitionModel>? packs, Dictionary<string, int>? counts)
{
    public CategoryData Data => data;
    public string Id => data.Id;

    public string Name => NameOf(data.Name ?? "");

    public IReadOnlyList<Product> Products { get; } =
        [.. (data.Products ?? []).Select(product => new Product(product, data.Id, packs, counts)).Where(static product => product.IsValidForUser).OrderBy(static product => product.Data.SortOrder)];

    /// <summary>Some are called by a term, others by a name that needs no translation, such as a year.</summary>
    public static string NameOf(string title) => title.Contains('/', StringComparison.Ordinal) ? I2Loc.Get(title) : title;
}

public sealed class Product(ProductData data, string categoryId, Dictionary<string, PackDefinitionModel>? packs, Dictionary<string, int>? counts)
{
    const int DefaultMinutes = 360;

    public ProductData Data => data;
    public string Id => data.Id;
    public string CategoryId => categoryId;
    public IReadOnlyList<StoreItem> StoreItems { get; } =
        [.. (data.StoreItems ?? []).Select(item => new StoreItem(item, categoryId, data.Id, packs) { UserPurchaseCount = counts?.GetValueOrDefault(item.Id) ?? 0 })];

    static DateTime Now => AppRun.Current.Clock.GetUtcNow().UtcDateTime;

    public bool DoesExpire => data.ExpirationDate is not null;
    public bool IsExpired => data.ExpirationDate <= Now;
    public bool IsNew => data.ReleaseDate is { } date && (Now - date).TotalMinutes <= ConfigManager.Get(ConfigSection.UI, "ProductExpirationTimeoutMin", DefaultMinutes);
    public bool IsExpiringSoon =>
        data.ExpirationDate is { } date && date > Now && (date - Now).TotalMinutes <= ConfigManager.Get(ConfigSection.UI, "NewProductDurationMin", DefaultMinutes);

    /// <summary>Something of it can be bought now.</summary>
    public bool IsAvailable => !IsExpired && StoreItems.Any(static item => item.IsAvailable);

    /// <summary>What costs least of what can be had.</summary>
    public StoreItem Cheapest => StoreItems.Where(static item => item.IsAvailable).MinBy(static item => item.Cost.Coins) ?? StoreItems[0];

    /// <summary>The term that says why nothing of it can be bought.</summary>
    public string ReasonItIsGone => !IsExpired && StoreItems.FirstOrDefault(static item => item.IsPurchasable) is { } left ? left.ReasonItIsGone : "Store/SOLD_OUT";

    /// <summary>Whether the product is offered to this person: some are for people with certain tags, or to all but them.</summary>
    public bool IsValidForUser
    {
        get
        {
            var own = ProfileManager.Instance?.Current?.Tags ?? [];
            return data.ProfileTagsRestricted?.Any(own.Contains) != true && data.ProfileTags?.All(own.Contains) != false;
        }
    }
}

/// <summary>An offer: what it brings, and for what.</summary>
public sealed class StoreItem(StoreItemData data, string categoryId, string productId, Dictionary<string, PackDefinitionModel>? packs)
{
    public StoreItemData Data => data;
    public string Id => data.Id;
    public string CategoryId => categoryId;
    public string ProductId => productId;
    public Redeemable Redeemable { get; } = new(data.Redeemable, packs ?? []);
    public CurrencyCostData Cost => data.CurrencyCost ?? new CurrencyCostData();
    public int UserPurchaseCount { get; set; }

    public bool IsIap => Cost.IsIap;

    /// <summary>One card of a pack, of which there are some each day.</summary>
    public bool IsLooseCard => data.DpmLabel == "SINGLE";
    public bool IsSoldOut => data.Status is { } status ? status == "sold_out" : Redeemable.IsSoldOut;
    public bool IsPurchasable => !Redeemable.IsExpired && !IsSoldOut;
    public bool IsAtPurchaseLimit => data.PurchaseLimit >= 1 && UserPurchaseCount >= data.PurchaseLimit;

    /// <summary>Whether the person can buy it.</summary>
    public bool IsAvailable => IsPurchasable && !IsAtPurchaseLimit;

    /// <summary>The term that says why it cannot be bought: there are none left, or the person has had theirs.</summary>
    public string ReasonItIsGone => IsPurchasable && IsAtPurchaseLimit ? "Store/LIMIT_REACHED" : "Store/SOLD_OUT";

    /// <summary>Coins and gems go at once, so people are asked before. The payment asks by itself.</summary>
    public bool RequiresPurchaseConfirmation => Cost.Gems > 0 || Cost.Coins > 0;
}

/// <summary>Somebody has bought something here.</summary>
public sealed record ProductPurchasedEvent(StoreItem PurchasedStoreItem) : IEvent;

/// <summary>Something cannot be had any more, though it is still seen on offer.</summary>
public sealed record ProductSoldOutEvent(StoreItem StoreItem) : IEvent;
