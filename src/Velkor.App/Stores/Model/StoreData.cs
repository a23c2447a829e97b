using System.Text.Json.Serialization;
using Velkor.Packs;
using Velkor.Redemption;

namespace Velkor.Stores;

/// <summary>What something costs. Real money is named by the code under which it is paid.</summary>
public sealed class CurrencyCostData
{
    public bool Free { get; set; }
    public int Gems { get; set; }
    public int Coins { get; set; }
    public int Tickets { get; set; }

    [JsonPropertyName("iap")]
    public string? IapCode { get; set; }

    [JsonIgnore]
    public bool IsIap => !string.IsNullOrEmpty(IapCode);

    /// <summary>The price in money as people read it; empty while it is not known.</summary>
    [JsonIgnore]
    public string Price => IsIap ? IapManager.Instance?.DisplayPriceString(IapCode!) ?? "" : "";
}

/// <summary>The shelves of a store.</summary>
public sealed class StoreData
{
    [JsonPropertyName("profile_data")]
    public StoreProfileData? StoreProfileData { get; set; }
    public List<CategoryData>? Categories { get; set; }
    public Dictionary<string, PackDefinitionModel>? PackDefinitions { get; set; }
}

/// <summary>Products alone: the showcase, those that may hold certain cards, or those asked for by name.</summary>
public sealed class ProductsData
{
    public List<ProductData>? Products { get; set; }
    public List<ProductData>? ShowcaseProducts { get; set; }
    public Dictionary<string, PackDefinitionModel>? PackDefinitions { get; set; }

    [JsonPropertyName("profile_data")]
    public StoreProfileData? StoreProfileData { get; set; }
}

public sealed class StoreProfileData
{
    /// <summary>How often the person has bought each offer.</summary>
    [JsonPropertyName("store_item_purchases")]
    public Dictionary<string, int>? PurchaseCounts { get; set; }
}

public sealed class CategoryData
{
    public string Id { get; set; } = "";
    public string? Name { get; set; }
    public int SortOrder { get; set; }
    public string? InternalTag { get; set; }
    public List<ProductData>? Products { get; set; }
}

public sealed class ProductData
{
    public string Id { get; set; } = "";
    public string? Name { get; set; }

    [JsonPropertyName("des")]
    public string? Description { get; set; }

    [JsonPropertyName("img")]
    public string? Image { get; set; }
    public int SortOrder { get; set; }

    /// <summary>A picture of what it belongs to, as wide as a page.</summary>
    [JsonPropertyName("header_image")]
    public string? ProductHeaderImage { get; set; }

    /// <summary>Links to what it has to do with.</summary>
    public List<string>? Destinations { get; set; }
    public List<StoreItemData>? StoreItems { get; set; }
    public List<string>? ProfileTags { get; set; }

    [JsonPropertyName("restricted_profile_tags")]
    public List<string>? ProfileTagsRestricted { get; set; }

    [JsonPropertyName("release_at")]
    public DateTime? ReleaseDate { get; set; }

    [JsonPropertyName("expires_at")]
    public DateTime? ExpirationDate { get; set; }
}

public sealed class StoreItemData
{
    public string Id { get; set; } = "";

    /// <summary>How often one person can buy it; none below 1.</summary>
    public int PurchaseLimit { get; set; }
    public RedeemableData? Redeemable { get; set; }
    public CurrencyCostData? CurrencyCost { get; set; }

    /// <summary>Says whether it is sold out; without it the packs say so.</summary>
    public string? Status { get; set; }

    /// <summary>Whether the product stands among the tiers that home offers.</summary>
    public bool DpmEnabled { get; set; }

    /// <summary>What it is called beside the other offers of its product.</summary>
    public string? DpmLabel { get; set; }
}
