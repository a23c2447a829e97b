using Velkor.Collectibles;

namespace Velkor.CollectibleDetail;

/// <summary>What can be done with a card that was opened from some place. Without a card the place alone decides.</summary>
public sealed record CollectibleDetailModeData
{
    /// <summary>In which lists a card may be put.</summary>
    public sealed record ListOptionData
    {
        public bool CanAddToWishlist { get; init; } = true;
        public bool CanAddToTradeList { get; init; } = true;
        public bool CanAddToFlaggedList { get; init; } = true;
        public bool CanAddToCuratedCollection { get; init; } = true;
        public bool CanShareToCollectorTimeline { get; init; } = true;
    }

    /// <param name="CanTradeFor">Somebody else's card can be asked for.</param>
    /// <param name="CanTradeAway">One's own copy can be offered.</param>
    public sealed record TradeOptionData(bool CanTradeFor, bool CanTradeAway);

    static readonly ListOptionData allLists = new();
    static readonly TradeOptionData allTrades = new(true, true);

    public static readonly CollectibleDetailModeData
        Default = new(),
        CantLock = new() { canLock = false },
        OtherWishList = new() { canFavorite = false, canLock = false, canShare = false, listOptions = allLists with { CanAddToTradeList = false }, tradeOptions = new(false, true) },
        SomeoneElsesCard = OtherWishList with { tradeOptions = new(true, false) },
        IgnoredPersonsCard = OtherWishList with { listOptions = allLists with { CanAddToTradeList = false, CanAddToFlaggedList = false }, tradeOptions = null },
        DefaultTrade = new() { canLock = false, canShare = false, tradeOptions = null },
        Fusion = new() { canLock = false, canShare = false },
        Contests = new() { canSearchInStore = false, canSetName = false, listOptions = allLists with { CanAddToFlaggedList = false }, tradeOptions = null },
        ContestEligibles = new() { canSetName = false },
        CuratedCollections = new() { listOptions = allLists with { CanAddToCuratedCollection = false } },
        OthersCuratedCollections = new() { canLock = false },
        CuratedCollectionSelection = new()
        {
            canFavorite = false, canLock = false, canShare = false, canSearchInStore = false, canSetName = false, tradeOptions = null,
            listOptions = new() { CanAddToWishlist = false, CanAddToTradeList = false, CanAddToFlaggedList = false, CanAddToCuratedCollection = false },
        },
        CollectorTimeline = new() { listOptions = allLists with { CanShareToCollectorTimeline = false } };

    bool canFavorite { get; init; } = true;
    bool canLock { get; init; } = true;
    bool canShare { get; init; } = true;
    bool canSearchInStore { get; init; } = true;
    bool canSetName { get; init; } = true;
    ListOptionData? listOptions { get; init; } = allLists;
    TradeOptionData? tradeOptions { get; init; } = allTrades;

    static bool IsOwned(CollectibleModel? card) => card is null or { MyOwnedCount: > 0 };

    public bool CanFavorite(CollectibleModel? card) => canFavorite && IsOwned(card);
    public bool CanLock(CollectibleModel? card) => canLock && IsOwned(card);

    /// <summary>A still picture would not do justice to a card with effects.</summary>
    public bool CanShare(CollectibleModel? card) => canShare && IsOwned(card) && card?.Vfx is not { HasVfx: true };
    public bool CanSearchInStore => canSearchInStore;

    /// <summary>Whether the set of a card is named, with the way there.</summary>
    public bool CanSetName => canSetName;

    public bool CanAddToWishlist => listOptions is { CanAddToWishlist: true };
    public bool CanAddToTradeList(CollectibleModel? card) => listOptions is { CanAddToTradeList: true } && card is not ({ Locked: true } or { Untradable: true }) && IsOwned(card);
    public bool CanAddToFlaggedList(CollectibleModel? card) => listOptions is { CanAddToFlaggedList: true } && IsOwned(card);

    public bool CanAddToCuratedCollection => listOptions is { CanAddToCuratedCollection: true } && GameConfig.HasCuratedCollectionsFor(GameConfig.Bundle)
        && FeatureStateSettings.GetFeatureState(FeatureStateSettings.FEATURE_KEY_CURATED_COLLECTIONS) == FeatureState.On;

    public bool CanShareToCollectorTimeline => listOptions is { CanShareToCollectorTimeline: true } && GameConfig.HasCollectorTimelineFor(GameConfig.Bundle)
        && FeatureStateSettings.GetFeatureState(FeatureStateSettings.FEATURE_KEY_COLLECTOR_TIMELINE) == FeatureState.On;

    /// <summary>Whether there is a list at all that the card can be put into; bookmarks alone are not worth a button.</summary>
    public bool CanAddToList(CollectibleModel? card) => CanAddToWishlist || CanAddToTradeList(card) || CanAddToCuratedCollection;

    static bool IsTradable(CollectibleModel? card) => card is null or { Untradable: false, Availability: not AvailabilityState.ComingSoon };
    public bool CanTradeFor(CollectibleModel? card) => tradeOptions is { CanTradeFor: true } && IsTradable(card);
    public bool CanTradeAway(CollectibleModel? card) => tradeOptions is { CanTradeAway: true } && IsOwned(card) && IsTradable(card);
    public bool CanTrade(CollectibleModel? card) => CanTradeFor(card) || CanTradeAway(card);
}
