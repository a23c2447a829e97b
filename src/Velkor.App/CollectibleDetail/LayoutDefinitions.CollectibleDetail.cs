using Velkor.CollectibleDetail;

namespace Velkor;

/// <summary>A card's own screen.</summary>
public static partial class LayoutDefinitions
{
    static ScreenEntry collectibleDetailData =>
        new(Navigator.CollectibleDetailMain, "NavMenu/COLLECTIBLE_DETAIL", FeatureStateSettings.FEATURE_KEY_COLLECTIBLE_DETAIL);

    public static LayoutTemplateData GetUserCollectibleDetailScreen(CollectibleDetailInitializationData opened, ProfileViewModel? profileViewModel) =>
        Headless(collectibleDetailData.With(opened)) with { Profile = profileViewModel, IsWide = true };

    public static LayoutTemplateData GetLocalUserCollectibleDetailScreen(CollectibleDetailInitializationData opened) => GetUserCollectibleDetailScreen(opened, null);
}
