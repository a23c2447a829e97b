namespace Velkor;

/// <summary>Links to collections that people have put together: all of them, somebody's, or one.</summary>
static class CuratedCollectionLinks
{
    static string OwnId => ProfileManager.Existing.ProfileId;

    public static async Task<bool> Follow(DeepLink link)
    {
        var state = FeatureStateSettings.GetFeatureState(FeatureStateSettings.FEATURE_KEY_CURATED_COLLECTIONS);
        if (!GameConfig.HasCuratedCollectionsFor(GameConfig.Bundle) || state == FeatureState.Off) return false;
        if (state == FeatureState.TempOff)
        {
            LinkLookups.ShowStayTuned();
            return false;
        }
        return await FindScreen(link) is { } screen ? link.Open(screen) : LinkLookups.RefuseArguments(link, "curated collections");
    }

    static async Task<LayoutTemplateData?> FindScreen(DeepLink link) => link[0].ToLowerInvariant() switch
    {
        "" or "public" => ConfigManager.Get(ConfigSection.Config, "ShowAllCuratedCollections", true)
            ? LayoutDefinitions.GetCuratedCollectionsScreen(LayoutDefinitions.CuratedCollectionsType.PUBLIC)
            : null,
        "personal" => link[1] == "" || IsOwn(link, 1)
            ? LayoutDefinitions.GetCuratedCollectionsScreen(LayoutDefinitions.CuratedCollectionsType.PERSONAL)
            : LayoutDefinitions.GetUserCuratedCollectionsScreen(link[1]),
        "details" when link[1] != "" => await FindCollection(link, link[1]),
        _ => null,
    };

    static async Task<LayoutTemplateData?> FindCollection(DeepLink link, string id)
    {
        if (link[2] != "") return LayoutDefinitions.GetUserCuratedCollectionScreen(IsOwn(link, 2) ? OwnId : link[2], id);
        var answer = await Busy.While(() => LinkLookups.Instance.CuratedCollection(id));
        if (answer == LinkAnswer.SUCCESS) return LayoutDefinitions.GetUserCuratedCollectionScreen(OwnId, id);
        if (answer != LinkAnswer.COMING_SOON) LinkLookups.Explain(answer, "CuratedCollections/MSG_UNKNOWN_COLLECTION", "attempt_to_go_to_curated_collection_details",
            () => RoutineManager.Start(_ => Follow(link)));
        return null;
    }

    static bool IsOwn(DeepLink link, int index) => link.Says(index, "mine") || link.Says(index, OwnId);
}
