using Velkor.Services;

namespace Velkor.Collectibles;

using Models = Dictionary<string, CollectibleModel>;

public sealed partial class CollectibleManager
{
    readonly IdLookup<CollectibleModel> grouped;

    /// <summary>
    /// Some of the own cards, for one of many small views: what they all ask for in one frame becomes one call. None when it failed or was given up.
    /// </summary>
    /// <param name="cacheTag">Without one nothing is remembered.</param>
    public async Task<Models?> GetGroupedCollectiblesByIdAsync(IReadOnlyCollection<string>? collectibleIdList, string? cacheTag, CancellationToken token = default)
    {
        if (collectibleIdList is null or { Count: 0 })
        {
            GELog.LogError($"{nameof(CollectibleManager)} failed to fetch collectibles because 'collectibleIdList' is null");
            return null;
        }
        var cache = string.IsNullOrEmpty(cacheTag) ? null : GetCache(cacheTag);
        var owner = ProfileManager.Existing.ProfileId;
        return await Complete(collectibleIdList, cache, "", async misses =>
        {
            var fetched = await grouped.Get(misses, token);
            if (!fetched.HasData) PopupManager.Instance?.DisplayServerErrorPopup(fetched);
            // somebody else may have signed in meanwhile
            else if (cache is not null) Remember(cache, CachePrefix(owner), fetched.Data.Values);
            return fetched.Data;
        });
    }
}
