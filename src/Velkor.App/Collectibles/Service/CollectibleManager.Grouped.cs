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
            var fetched = (await grouped.Get(misses, token)).Data;
            // somebody else may have signed in meanwhile
            if (fetched is not null && cache is not null) Remember(cache, CachePrefix(owner), fetched.Values);
            return fetched;
        });
    }

    async Task<ServiceResult<Models>> FetchTogether(IReadOnlyCollection<string> ids, CancellationToken token)
    {
        var (found, _) = await Fetch(ids, null, new Query(ProfileManager.Existing.ProfileId, token, 1, 0, "", null, null));
        return found is not null ? ServiceResult.Success.With(found)
            : token.IsCancellationRequested ? ServiceResult.Cancelled.With<Models>(null)
            : new ServiceResult(GeneralResponseCode.UNKNOWN_ERROR, "The cards could not be fetched").With<Models>(null);
    }
}
