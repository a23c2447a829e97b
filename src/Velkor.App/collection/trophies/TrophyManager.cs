using Velkor.Services;
using Velkor.UI;

namespace Velkor.Trophies;

using Trophies = IReadOnlyDictionary<string, TrophyModel>;

/// <summary>Knows trophies by their ids, and fetches what people have earned. What many small views ask for in one frame becomes one call.</summary>
public sealed class TrophyManager : StartupSingleton<TrophyManager>, IStartupSystemAsync
{
    const uint CacheSeconds = 600, CacheCount = 200, CacheSlack = 10, RemainingSeconds = 60;

    readonly Cache<string, TrophyModel> trophyCache = new(CacheSeconds, CacheCount, CacheSlack);
    readonly IdLookup<TrophyModel> grouped = new(static async (ids, token) =>
        (await TrophyService.Instance.FindTrophyDefinitions(ids, token)).Select(static found => found.DistinctBy(static trophy => trophy.Id).ToDictionary(static trophy => trophy.Id, static trophy => new TrophyModel(trophy))));

    public Task<bool> StartupAsync() => Task.FromResult(true);

    public void ClearCache() => trophyCache.Clear();

    /// <summary>A page of what somebody has earned, the newest first.</summary>
    public async Task<ServiceResult<PageOf<TrophyModel>>> GetEarnedTrophyInstancesAsync(string profileId, string? search, int page, CancellationToken token = default) =>
        (await TrophyService.Instance.FindTrophyInstances(new(profileId, oldestFirst: false, search) { Page = page }, token))
            .Select(static found => new PageOf<TrophyModel>(found.ConvertAll(static trophy => new TrophyModel(trophy))));

    public Task<int?> GetTrophyCountAsync(string profileId, CancellationToken token = default) => TrophyService.Instance.GetTrophyCountOnly(profileId, token);

    /// <summary>The trophies by their ids; those that the backend does not know are left out. The message says why there is nothing at all.</summary>
    public async Task<(Trophies? Data, string? Message)> GetGroupedTrophyDefinitionsAsync(IReadOnlyCollection<string>? definitionIds, CancellationToken token = default)
    {
        if (definitionIds is null or { Count: 0 }) return (null, "Invalid request data");
        var ids = definitionIds.Where(static id => id != "").Distinct().ToList();
        var missing = ids.Where(id => !trophyCache.ContainsKey(id, RemainingSeconds)).ToList();
        if (missing.Count > 0)
        {
            var found = await grouped.Get(missing, token);
            if (!found.HasData) return (null, found.Message);
            foreach (var (id, trophy) in found.Data) trophyCache.Add(id, trophy);
        }
        return (ids.Where(id => trophyCache.ContainsKey(id)).ToDictionary(static id => id, id => trophyCache[id]!), null);
    }
}
