namespace Velkor;

/// <summary>The screens of the collections that people put together themselves.</summary>
public static partial class LayoutDefinitions
{
    public enum CuratedCollectionsType { PERSONAL, PUBLIC }
    public enum CuratedCollectionScreenInitMode { VIEW, EDIT_CURATED_COLLECTIBLE }

    static ScreenEntry curatedCollectionsData => new(Navigator.CuratedCollections, "CuratedCollections/CURATED");
    static ScreenEntry curatedCollectionData => new(Navigator.CuratedCollection, "CuratedCollections/COLLECTIBLES");

    public static LayoutTemplateData GetCuratedCollectionsScreen(CuratedCollectionsType collectionsType) => GetSetsArea(SetsScreenType.CURATED_COLLECTIONS, collectionsType);

    internal static bool HasCuratedCollections => GameConfig.HasCuratedCollectionsFor(GameConfig.Bundle) && !IsOff(FeatureStateSettings.FEATURE_KEY_CURATED_COLLECTIONS);

    static LayoutTemplateData Curated(CuratedCollectionsInitializerData data)
    {
        var entry = curatedCollectionsData.With(data);
        return (GameConfig.Bundle == GameConfig.BundleName.Halvue ? Plain(entry) : Titled(entry)) with { IsWide = true };
    }

    public static LayoutTemplateData GetUserCuratedCollectionsScreen(ProfileViewModel? userProfile) =>
        Curated(new(CuratedCollectionsMode.USER_COLLECTIONS, userProfile?.Id)).Of(userProfile);

    public static LayoutTemplateData GetUserCuratedCollectionsScreen(string profileId) => Curated(new(CuratedCollectionsMode.USER_COLLECTIONS, profileId));

    /// <summary>Lets the person put a card into one of their collections.</summary>
    public static LayoutTemplateData AddCollectibleToExistingCuratedCollectionScreen(Collectibles.CollectibleModel card) =>
        Curated(new(CuratedCollectionsMode.ADD_COLLECTIBLE, OwnProfile.Current.Model?.Id, card));

    /// <summary>Lets the person choose one of their collections.</summary>
    public static LayoutTemplateData SelectExistingCuratedCollectionScreen(Action<CuratedCollections.CollectionInfo> selected) =>
        Curated(new(CuratedCollectionsMode.SELECT_COLLECTION, OwnProfile.Current.Model?.Id, Selected: selected));

    public static LayoutTemplateData GetUserCuratedCollectionScreen(string? profileId, string collectionId, CuratedCollectionScreenInitMode initMode = default) =>
        (Titled(curatedCollectionData.With(new CuratedCollectionInitializerData(collectionId, initMode))) with { IsWide = true })
            .Of(string.IsNullOrEmpty(profileId) ? null : new ProfileViewModel(profileId, ""));
}

/// <summary>What the screen of curated collections is used for.</summary>
public enum CuratedCollectionsMode { INVALID, USER_COLLECTIONS, ADD_COLLECTIBLE, ALL_COLLECTIONS, SELECT_COLLECTION }

/// <param name="ProfileId">Whose collections; none for everybody's.</param>
/// <param name="Card">What is to be put into one of them.</param>
/// <param name="Selected">Makes it a choice, and is told which one was pressed.</param>
public sealed record CuratedCollectionsInitializerData(
    CuratedCollectionsMode Mode = CuratedCollectionsMode.ALL_COLLECTIONS, string? ProfileId = null, Collectibles.CollectibleModel? Card = null, Action<CuratedCollections.CollectionInfo>? Selected = null);

public sealed record CuratedCollectionInitializerData(string CollectionId, LayoutDefinitions.CuratedCollectionScreenInitMode InitMode = default);
