using Velkor.Collection;

namespace Velkor;

/// <summary>The screens of a collection: the binder, sets and awards.</summary>
public static partial class LayoutDefinitions
{
    public enum SetsScreenType { AWARDS, SETS, CURATED_COLLECTIONS, TROPHIES }

    static ScreenEntry userCollectionData => new(Navigator.UserCollection, "NavMenu/COLLECTION", FeatureStateSettings.FEATURE_KEY_COLLECTION);
    static ScreenEntry setCollectionData => new(Navigator.SetCollection, "NavMenu/SET_COLLECTION", FeatureStateSettings.FEATURE_KEY_SETS);
    static ScreenEntry setAwardProgressData => new(Navigator.SetAwardProgress, "NavMenu/SET_AWARD_PROGRESS", FeatureStateSettings.FEATURE_KEY_AWARDS);
    static ScreenEntry setDetailData => new(Navigator.SetDetail, "NavMenu/SET_DETAIL", FeatureStateSettings.FEATURE_KEY_SETS);
    static ScreenEntry collectiblesSelectionData => new(Navigator.CollectiblesSelection);

    public static LayoutTemplateData GetUserCollectionScreen(UserCollectionInitializationData? opened, int startingTab, ProfileViewModel? profileViewModel) =>
        (Headless(userCollectionData.With(opened)) with { StartingTab = startingTab, IsWide = true }).Of(profileViewModel);

    public static LayoutTemplateData GetLocalUserCollectionScreen(UserCollectionInitializationData? opened = null, int startingTab = 0) =>
        GetUserCollectionScreen(opened, startingTab, null);

    public static LayoutTemplateData GetSetDetailScreen(SetDetailInitializationData opened) => Headless(setDetailData.With(opened)) with { IsWide = true };

    /// <summary>Where curated collections exist they take the place of the trophies, which then stand alone.</summary>
    public static LayoutTemplateData GetSetsScreen(SetsScreenType tab) =>
        tab == SetsScreenType.TROPHIES && HasCuratedCollections ? GetTrophyScreen() : GetSetsArea(tab, CuratedCollectionsType.PERSONAL);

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

    public static LayoutTemplateData GetCollectiblesSelectionScreen(string? titleKey, CollectiblesSelectionSceneController.CollectiblesSelectionSceneData data) =>
        Headless(collectiblesSelectionData.With(data with { TitleKey = titleKey ?? data.TitleKey }, titleKey)) with { IsWide = true };
}

/// <summary>The set to show, and which wave and variant of it.</summary>
public sealed record SetDetailInitializationData(string SetId, string WaveId = "", string VariantId = "")
{
    /// <summary>The set, when it is known already: it is then seen at once.</summary>
    public SetCollection.SetModel? Set { get; init; }

    /// <summary>In which that set is described.</summary>
    public Language Language { get; } = Localization.Current.Language;
}
