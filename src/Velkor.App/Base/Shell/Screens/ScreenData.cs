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

/// <param name="ProfileId">Whose collections; none for everybody's.</param>
/// <param name="Card">What is to be put into one of them.</param>
/// <param name="Selected">Makes it a choice, and is told which one was pressed.</param>
public sealed record CuratedCollectionsInitializerData(
    CuratedCollectionsMode Mode = CuratedCollectionsMode.ALL_COLLECTIONS, string? ProfileId = null, Collectibles.CollectibleModel? Card = null, Action<CuratedCollections.CollectionInfo>? Selected = null);

/// <param name="ProfileId">One's own opens what one has shown oneself; all others what everybody shows.</param>
public sealed record TimelineInitializerData(string? ProfileId = null, string? PostId = null);

public sealed record CuratedCollectionInitializerData(string CollectionId, LayoutDefinitions.CuratedCollectionScreenInitMode InitMode = default);

public enum TradeMode { Blind, Open }

/// <summary>The set to show, and which wave and variant of it.</summary>
public sealed record SetDetailInitializationData(string SetId, string WaveId = "", string VariantId = "")
{
    /// <summary>The set, when it is known already: it is then seen at once.</summary>
    public SetCollection.SetModel? Set { get; init; }
}
