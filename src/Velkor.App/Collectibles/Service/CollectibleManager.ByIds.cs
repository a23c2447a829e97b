using Velkor.Services;

namespace Velkor.Collectibles;

using Models = Dictionary<string, CollectibleModel>;

public sealed partial class CollectibleManager
{
    /// <summary>All cards of a list of ids; each id is named once.</summary>
    public async Task<Models?> GetCollectiblesByIdAsync(
        IReadOnlyCollection<string>? collectibleIdList, string profileId, string? cacheTag, CancellationToken token = default, bool keepOrder = false) =>
        (await GetCollectiblesByIdAsync(collectibleIdList, profileId, cacheTag, token, 1, 0, "", keepOrder)).Found;

    /// <summary>The same for what isn't shown without its cards. Whoever shows it tells of a failure, in its own place.</summary>
    public async Task<ServiceResult<Models>> FetchCollectiblesById(IReadOnlyCollection<string> ids, string? cacheTag, CancellationToken token)
    {
        var (owner, cache, end) = (ProfileManager.Existing.ProfileId, GetCache(cacheTag), ServiceResult.Success);
        var found = await Complete(ids, cache, CachePrefix(owner), async misses =>
        {
            var request = new CollectibleFindRequest { PageCount = misses.Count, ProfileId = owner, Mode = CollectionMode.ALL_CARDS };
            var answer = await Service.FetchCollectiblesAsync(request.Where([new("id", misses)]), token);
            end = answer;
            if (!answer.HasData) return null;
            var models = CreateCollectibleModelsFromData(answer.Data.Collectibles, owner);
            if (cache is not null) Remember(cache, CachePrefix(owner), models);
            return models.ToDictionary(static model => model.Id);
        });
        return end.With(found);
    }

    /// <summary>One page of the cards of a list of ids.</summary>
    /// <param name="keepOrder">Whether they come in the order of the list and not in the backend's.</param>
    public Task<(Models? Found, int Count)> GetCollectiblesByIdAsync(IReadOnlyCollection<string>? collectibleIdList, string profileId, string? cacheTag,
        CancellationToken token, int page, int pageCount, string search = "", bool keepOrder = false) =>
        GetCollectiblesByIdAsync(collectibleIdList, profileId, cacheTag, token, page, pageCount, search, keepOrder ? CollectibleService.InOrderOfIds : null, null);

    /// <summary>
    /// One page of the cards of a list of ids, with how many there are on all pages. Only what is not remembered is fetched, unless a search, a
    /// filter or another order leaves the choice to the backend.
    /// </summary>
    /// <param name="cacheTag">See <see cref="GetCache"/>.</param>
    /// <param name="pageCount">All at once when it is below 1.</param>
    public async Task<(Models? Found, int Count)> GetCollectiblesByIdAsync(IReadOnlyCollection<string>? collectibleIdList, string profileId, string? cacheTag,
        CancellationToken token, int page, int pageCount, string search, List<Dictionary<string, object>>? sorts, IReadOnlyDictionary<string, object?>? filter)
    {
        if (collectibleIdList is null or { Count: 0 })
        {
            GELog.LogError($"{nameof(CollectibleManager)} failed to fetch collectibles because 'collectibleIdList' is null");
            return (null, 0);
        }
        var query = new Query(profileId, token, page, pageCount, search, sorts, filter);
        var isPaged = pageCount >= 1 && collectibleIdList.Count > pageCount;
        if (!query.IsPlain || isPaged && sorts is not { Count: > 0 }) return await Fetch(collectibleIdList, cacheTag, query);

        // the caller's order: only what is missing on its page is asked for
        var ids = isPaged ? collectibleIdList.Skip(pageCount * (page - 1)).Take(pageCount).ToList() : collectibleIdList;
        var found = await Complete(ids, GetCache(cacheTag), CachePrefix(profileId), async misses => (await Fetch(misses, cacheTag, query with { Page = 1 })).Found);
        return (found, found is null ? 0 : collectibleIdList.Count);
    }

    /// <summary>Cards in the order of their ids, those that are not remembered fetched. None when that failed.</summary>
    static async Task<Models?> Complete(
        IReadOnlyCollection<string> ids, Cache<string, CollectibleModel>? cache, string prefix, Func<IReadOnlyCollection<string>, Task<Models?>> fetch)
    {
        // taken at once: a full cache may let go of them for those that come
        var known = new Models(ids.Count);
        foreach (var id in ids)
            if (cache is not null && cache.TryGetValue(prefix + id, out var model, RemainingSeconds)) known[id] = model;
        var misses = ids.Where(id => id != "" && !known.ContainsKey(id)).Distinct().ToList();
        if (misses.Count > 0)
        {
            if (await fetch(misses) is not { } fetched) return null;
            foreach (var (id, model) in fetched) known[id] = model;
        }
        return ids.Distinct().Where(known.ContainsKey).ToDictionary(static id => id, id => known[id]);
    }

    sealed record Query(string ProfileId, CancellationToken Token, int Page, int PageCount, string Search, List<Dictionary<string, object>>? Sorts,
        IReadOnlyDictionary<string, object?>? Filter)
    {
        /// <summary>Whether the ids alone say which cards come.</summary>
        public bool IsPlain => string.IsNullOrEmpty(Search) && Filter is null or { Count: 0 }
            && (Sorts is null or { Count: 0 } || Sorts[0] is { Count: 1 } first && first.TryGetValue("ordered_ids", out var isOrdered) && isOrdered is true);
    }

    /// <summary>Asks the backend, remembers the models, and gives them in its order with its total.</summary>
    async Task<(Models? Found, int Count)> Fetch(IReadOnlyCollection<string> ids, string? cacheTag, Query query)
    {
        var answer = await Service.GetCollectiblesByIdAndFilterAsync(
            ids, query.ProfileId, token: query.Token, page: query.Page, pageCount: query.PageCount, search: query.Search, sorts: query.Sorts, filter: query.Filter);
        if (query.Token.IsCancellationRequested || answer?.Collectibles is not { } records) return (null, 0);
        var models = CreateCollectibleModelsFromData(records.Where(static record => record.Id != ""), query.ProfileId);
        if (GetCache(cacheTag) is { } cache) Remember(cache, CachePrefix(query.ProfileId), models);
        return (models.ToDictionary(static model => model.Id), answer.TotalCount);
    }
}
