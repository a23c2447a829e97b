using Velkor.CollectibleDetail;
using Velkor.Collection;
using Velkor.Trophies;

namespace Velkor;

/// <summary>What people own: cards, sets, trophies, and the collections that they put together themselves.</summary>
public static partial class LayoutDefinitions
{
    public enum SetsScreenType { AWARDS, SETS, CURATED_COLLECTIONS, TROPHIES }
    public enum CuratedCollectionsType { PERSONAL, PUBLIC }
    public enum CuratedCollectionScreenInitMode { VIEW, EDIT_CURATED_COLLECTIBLE }

    static ScreenEntry collectibleDetailData =>
        new(Navigator.CollectibleDetailMain, "NavMenu/COLLECTIBLE_DETAIL", FeatureStateSettings.FEATURE_KEY_COLLECTIBLE_DETAIL);
    static ScreenEntry userCollectionData => new(Navigator.UserCollection, "NavMenu/COLLECTION", FeatureStateSettings.FEATURE_KEY_COLLECTION);
    static ScreenEntry setCollectionData => new(Navigator.SetCollection, "NavMenu/SET_COLLECTION", FeatureStateSettings.FEATURE_KEY_SETS);
    static ScreenEntry setAwardProgressData => new(Navigator.SetAwardProgress, "NavMenu/SET_AWARD_PROGRESS", FeatureStateSettings.FEATURE_KEY_AWARDS);
    static ScreenEntry setDetailData => new(Navigator.SetDetail, "NavMenu/SET_DETAIL", FeatureStateSettings.FEATURE_KEY_SETS);
    static ScreenEntry trophiesData => new(Navigator.TrophiesMain, "NavMenu/TROPHIES", FeatureStateSettings.FEATURE_KEY_AWARDS);
    static ScreenEntry trophyDetailData => new(Navigator.TrophyDetail, "NavMenu/TROPHY_DETAIL", FeatureStateSettings.FEATURE_KEY_AWARDS);
    static ScreenEntry curatedCollectionsData => new(Navigator.CuratedCollections, "CuratedCollections/CURATED");
    static ScreenEntry curatedCollectionData => new(Navigator.CuratedCollection, "CuratedCollections/COLLECTIBLES");
    static ScreenEntry collectiblesSelectionData => new(Navigator.CollectiblesSelection);

    public static LayoutTemplateData GetUserCollectibleDetailScreen(CollectibleDetailInitializationData opened, ProfileViewModel? profileViewModel) =>
        Headless(collectibleDetailData.With(opened)) with { Profile = profileViewModel, IsWide = true };

    public static LayoutTemplateData GetLocalUserCollectibleDetailScreen(CollectibleDetailInitializationData opened) => GetUserCollectibleDetailScreen(opened, null);

    public static LayoutTemplateData GetUserCollectionScreen(UserCollectionInitializationData? opened, int startingTab, ProfileViewModel? profileViewModel) =>
        (Headless(userCollectionData.With(opened)) with { StartingTab = startingTab, IsWide = true }).Of(profileViewModel);

    public static LayoutTemplateData GetLocalUserCollectionScreen(UserCollectionInitializationData? opened = null, int startingTab = 0) =>
        GetUserCollectionScreen(opened, startingTab, null);

    public static LayoutTemplateData GetSetDetailScreen(SetDetailInitializationData opened) => Headless(setDetailData.With(opened)) with { IsWide = true };
    public static LayoutTemplateData GetTrophyDetailScreen(TrophyDetailInitializationData opened) => Plain(trophyDetailData.With(opened)) with { IsWide = true };

    /// <summary>Where curated collections exist they take the place of the trophies, which then stand alone.</summary>
    public static LayoutTemplateData GetSetsScreen(SetsScreenType tab) =>
        tab == SetsScreenType.TROPHIES && HasCuratedCollections ? GetTrophyScreen() : GetSetsArea(tab, CuratedCollectionsType.PERSONAL);

    public static LayoutTemplateData GetCuratedCollectionsScreen(CuratedCollectionsType collectionsType) => GetSetsArea(SetsScreenType.CURATED_COLLECTIONS, collectionsType);

    internal static bool HasCuratedCollections => GameConfig.HasCuratedCollectionsFor(GameConfig.Bundle) && !IsOff(FeatureStateSettings.FEATURE_KEY_CURATED_COLLECTIONS);

    static LayoutTemplateData GetSetsArea(SetsScreenType tab, CuratedCollectionsType collectionsType)
    {
        var own = OwnProfile.Current.Model;
        var last = trophiesData.With(own);
        if (HasCuratedCollections)
        {
            var showsAll = ConfigManager.Get(ConfigSection.Config, "ShowAllCuratedCollections", true);
            var mode = showsAll ? CuratedCollectionsMode.ALL_COLLECTIONS : CuratedCollectionsMode.USER_COLLECTIONS;
            last = curatedCollectionsData.With(new CuratedCollectionsInitializerData(mode, showsAll && collectionsType == CuratedCollectionsType.PUBLIC ? null : own?.Id));
        }
        return Tabbed(Math.Min((int)tab, 2), setAwardProgressData, setCollectionData, last) with { IsWide = true };
    }

    public static LayoutTemplateData GetTrophyScreen() => GetUserTrophyScreen(OwnProfile.Current.Model);

    public static LayoutTemplateData GetUserTrophyScreen(ProfileViewModel? userProfile)
    {
        var entry = trophiesData.With(userProfile);
        if (userProfile is not null && !OwnProfile.IsOwn(userProfile.Id)) entry = entry with
        {
            TitleKey = "",
            LiteralTitle = I2Loc.GetPossesive("Awards/TROPHY_CASE_POSSESIVE_S", "Awards/TROPHY_CASE_POSSESIVE_NO_S", userProfile.Username),
        };
        return Titled(entry).Of(userProfile) with { IsWide = true };
    }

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
            .WithTop(OwnProfile.IsOwn(profileId) ? LayoutTemplate.DisplayMode.Small : LayoutTemplate.DisplayMode.Full);

    public static LayoutTemplateData GetCollectiblesSelectionScreen(string? titleKey, CollectiblesSelectionSceneController.CollectiblesSelectionSceneData data) =>
        Headless(collectiblesSelectionData.With(data with { TitleKey = titleKey ?? data.TitleKey }, titleKey)) with { IsWide = true };
}
