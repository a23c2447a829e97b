namespace Velkor.Collectibles;

/// <summary>Something collected, as its owner has it. It wraps the backend's description; only the owner's marks on it change.</summary>
public class BaseCollectibleModel(CollectibleDefinitionDTO dto, string ownerProfileId) : IEquatable<BaseCollectibleModel>
{
    public string OwnerProfileID { get; set; } = ownerProfileId;

    public bool Locked { get; set; } = dto.Locked;
    public bool Favorited { get; set; } = dto.Favorited;
    public bool WishListed { get; set; } = dto.WishListed;
    public bool TradeListed { get; set; } = dto.TradeListed;
    public bool Flagged { get; set; } = dto.Flagged;

    public string Id => dto.Id;
    public string? MongoId => dto.MongoId;
    public string? InternalName => dto.InternalName;
    public string? PrimaryName => dto.PrimaryName;
    public string? SecondaryName => dto.SecondaryName;
    public int Year => dto.Year;
    public string Image => dto.Image;
    public string Video => dto.Video;
    public string? PublishStatus => dto.PublishStatus;

    /// <summary>One of <see cref="AvailabilityState"/>.</summary>
    public string? Availability => dto.Availability;
    public int LimitedCount => dto.LimitedCount;
    public int PrintedCount => dto.PrintedCount;
    public int ActiveCount => dto.ActiveCount;
    public int BurnedCount => dto.BurnedCount;
    public string? CollectibleType => dto.CollectibleType;
    public bool Untradable => dto.Untradable;
    public float CalculatedBoost => (float)dto.CalculatedBoost;
    public int OwnedCount => dto.OwnedCount;
    public int MyOwnedCount => dto.MyOwnedCount;

    /// <summary>Copies that must be kept.</summary>
    public int RestrictedCount => dto.RestrictedCount;
    public IReadOnlyList<string>? SearchFields => dto.SearchFields;
    public bool IsAward => dto.Options is { IsAward: true };
    public bool HideCount => dto.Options is { HideCount: true };
    public string? VideoTitle => dto.Options?.Details?.VideoTitle;
    public string? VideoDescription => dto.Options?.Details?.VideoDescription;

    public string FullName => string.IsNullOrEmpty(SecondaryName) ? PrimaryName ?? ""
        : string.IsNullOrEmpty(PrimaryName) ? SecondaryName
        : $"{PrimaryName} {SecondaryName}";

    public string CalculatedBoostFormatted => FormatBoost(CalculatedBoost);
    public bool IsLimitedEdition => LimitedCount > 0;
    public int GetTotalCardInstanceCount => ActiveCount;
    public bool IsMyInstance => OwnerProfileID == ProfileManager.Instance?.ProfileId;

    /// <summary>With two decimals, or with one when the second is a zero: 1.25, 1.5, 2.0.</summary>
    public static string FormatBoost(float value)
    {
        var text = value.ToString("0.00", CultureUtility.Current);
        return text.EndsWith('0') ? text[..^1] : text;
    }

    public bool Equals(BaseCollectibleModel? other) => other is not null && Id == other.Id;
    public override bool Equals(object? other) => other is BaseCollectibleModel model && Equals(model);
    public override int GetHashCode() => Id.GetHashCode(StringComparison.Ordinal);
}

/// <summary>Whether packs and the store still have a card.</summary>
public static class AvailabilityState
{
    public const string ForSale = "for_sale", SoldOut = "sold_out", ComingSoon = "coming_soon";
}
