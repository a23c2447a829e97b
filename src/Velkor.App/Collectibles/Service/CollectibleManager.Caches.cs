namespace Velkor.Collectibles;

public sealed partial class CollectibleManager
{
    public const string DefaultCacheTag = "default";

    const uint CacheSeconds = 600, CacheCount = 200, CacheSlack = 10;

    /// <summary>How long a model must stay valid yet to be handed out.</summary>
    const uint RemainingSeconds = 60;

    readonly Dictionary<string, Cache<string, CollectibleModel>> collectiblesCaches = [];

    /// <summary>
    /// The models that whoever uses this tag has fetched, by the card's id; the id of another owner stands before it. Screens use the name of
    /// their type, and clear their cache when they go.
    /// </summary>
    public Cache<string, CollectibleModel>? GetCache(string? cacheTag)
    {
        if (cacheTag is null) return null;
        if (!collectiblesCaches.TryGetValue(cacheTag, out var cache)) collectiblesCaches[cacheTag] = cache = new(CacheSeconds, CacheCount, CacheSlack);
        return cache;
    }

    /// <summary>What stands before a card's id in the key of a cached model: nothing for the cards of whoever is signed in.</summary>
    public static string CachePrefix(string? profileId) => string.IsNullOrEmpty(profileId) || profileId == ProfileManager.Instance?.ProfileId ? "" : profileId;

    /// <summary>Lets go of the own copies of these cards, wherever they are remembered.</summary>
    public void RemoveCollectiblesFromCache(IEnumerable<string?>? ids)
    {
        foreach (var id in ids ?? [])
            if (id is not null)
                foreach (var cache in collectiblesCaches.Values) cache.Remove(id);
    }

    /// <summary>One model for each record.</summary>
    public static List<CollectibleModel> CreateCollectibleModelsFromData(IEnumerable<UnopenableCollectibleDefinitionDTO>? records, string ownerProfileId) =>
        [.. (records ?? []).Select(record => new CollectibleModel(record, ownerProfileId))];

    /// <summary>The same for cards of whoever is signed in; none without records.</summary>
    public static List<CollectibleModel>? ConvertCollectiblesDataToModel(IEnumerable<UnopenableCollectibleDefinitionDTO>? records) =>
        records is null ? null : CreateCollectibleModelsFromData(records, ProfileManager.Instance?.ProfileId ?? QurelPlayerPrefs.p_VorsaneProfileId.p_Value);

    static void Remember(Cache<string, CollectibleModel> cache, string prefix, IReadOnlyCollection<CollectibleModel> models)
    {
        if (cache.MaxCount < models.Count) cache.MaxCount = (uint)models.Count;
        foreach (var model in models)
            if (model.Id != "") cache.Add(prefix + model.Id, model);
    }
}
