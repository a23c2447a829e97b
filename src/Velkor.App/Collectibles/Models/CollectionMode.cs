/*
 * Holds the strings that select a view of the binder, and pairs a screen type with the term of its
 * label. Two vocabularies live side by side: modes, which a card request carries in its Mode, and
 * screen types, which key the Screens table of the binder settings. One does not stand in for the
 * other.
 */
namespace Velkor.Collectibles;

/// <summary>One way of looking at a binder that a screen offers.</summary>
public sealed class CollectionMode(string screenType, string labelTerm)
{
    public const string ALL_CARDS = "all", MY_CARDS = "mine", LOCKED = "locked", UNLOCKED = "unlocked", FAVORITES = "favorites",
        WISHLIST = "wishlist", TRADELIST = "tradelist", FLAGGED = "flagged";

    /// <summary>One of <see cref="ScreenTypes"/>.</summary>
    public string GetScreenType => screenType;
    /// <summary>
    /// Looked up on each read; the text is not kept here.
    /// </summary>
    public string GetLabel => I2Loc.Get(labelTerm);
}

/// <summary>The binder screens, as the backend's settings name them.</summary>
public static class ScreenTypes
{
    /// <summary>
    /// Some names share a value: MY_FAVORITES is MY_FAVORITED, FLAGGED is MY_FLAGGED and UNLOCKED
    /// is FUSION, so one switch cannot have a case for both of a pair.
    /// </summary>
    public const string ALL_COLLECTION = "ALL_COLLECTION", MY_COLLECTION = "MY_COLLECTION", MY_LOCKED = "MY_LOCKED",
        MY_FAVORITED = "MY_FAVORITED", MY_FAVORITES = MY_FAVORITED, MY_WISHLIST = "MY_WISHLIST", MY_FLAGGED = "MY_FLAGGED", FLAGGED = MY_FLAGGED,
        MY_TRADELIST = "MY_TRADELIST", OTHER_COLLECTION = "OTHER_COLLECTION", OTHER_LOCKED = "OTHER_LOCKED", OTHER_FAVORITED = "OTHER_FAVORITED",
        OTHER_WISHLIST = "OTHER_WISHLIST", OTHER_TRADELIST = "OTHER_TRADELIST", CARDGET_TARGETED = "TRADE_GET_TARGETED",
        CARDGET_BLIND = "TRADE_GET_BLIND", CARDSGIVE_BLIND = "TRADE_GIVE_BLIND", CARDSGIVE_TARGETED = "TRADE_GIVE_TARGETED",
        FUSION = "FUSION", UNLOCKED = FUSION, CONTESTS = "CONTEST_LINEUP", CURATED_COLLECTION = "CURATED_COLLECTION",
        SET_VARIANTS = "SET_VARIANTS", SETS = "sets";
}
