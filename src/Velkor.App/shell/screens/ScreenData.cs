namespace Velkor;

/// <summary>Whose lists of wanted and offered cards are shown, and which of them; without a type both.</summary>
public sealed record TradeWishListInitializerData(string? ProfileId, ListSectionType? Type);

public enum ListSectionType { Tradelist, Wishlist }

/// <summary>The craft that is scrolled to.</summary>
public sealed record CraftingInitializerData(string? CraftId);

public sealed record ProfileDetailInitializationData(ProfileViewModel? ProfileViewModel);

/// <param name="AvatarId">The face that is tried on first; without one the person's own.</param>
public sealed record ProfileCustomizationInitializationData(string? AvatarId = null);

/// <summary>What the screen of curated collections is used for.</summary>
public enum CuratedCollectionsMode { INVALID, USER_COLLECTIONS, ADD_COLLECTIBLE, ALL_COLLECTIONS, SELECT_COLLECTION }

public enum TradeMode { Blind, Open }

/// <summary>The set to show, and which wave and variant of it.</summary>
public sealed record SetDetailInitializationData(string SetId, string WaveId = "", string VariantId = "")
{
    /// <summary>The set, when it is known already: it is then seen at once.</summary>
    public Collections.SetModel? Set { get; init; }
}
