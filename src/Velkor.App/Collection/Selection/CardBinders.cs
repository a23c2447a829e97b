using Velkor.Collectibles;

namespace Velkor;

/// <summary>The binders out of which people choose cards that they want to show.</summary>
static class CardBinders
{
    public static IReadOnlyList<CollectionMode> All =>
    [
        new(ScreenTypes.MY_COLLECTION, "Cards/My Cards"), new(ScreenTypes.ALL_COLLECTION, "Cards/All Cards"), new(ScreenTypes.MY_LOCKED, "Cards/My Locked Cards"),
        new(ScreenTypes.MY_FAVORITED, "Cards/Favorites"), new(ScreenTypes.MY_WISHLIST, "Cards/Wish List"), new(ScreenTypes.MY_TRADELIST, "Cards/Trade List"), new(ScreenTypes.MY_FLAGGED, "Cards/FLAGGED"),
    ];
}
