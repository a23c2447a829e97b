using Velkor.Services;
using Velkor.Services.Packs;

namespace Velkor.Packs;

using Definitions = IReadOnlyDictionary<string, PackDefinitionModel>;

/// <summary>Knows kinds of packs by their ids. What many small views ask for in one frame becomes one call.</summary>
public sealed class PacksManager : StartupSingleton<PacksManager>, IStartupSystemAsync
{
    const uint CacheSeconds = 600, CacheCount = 200, CacheSlack = 10, RemainingSeconds = 60;

    readonly Cache<string, PackDefinitionModel> packDefinitionsCache = new(CacheSeconds, CacheCount, CacheSlack);
    readonly IdLookup<PackDefinitionModel> grouped = new(static async (ids, token) =>
    {
        var found = await PacksService.Instance.FindPackDefinitions(ids, token);
        return found.With(found.Data?.DistinctBy(static pack => pack.id).ToDictionary(static pack => pack.id));
    });

    public Task<bool> StartupAsync() => Task.FromResult(true);

    public void ClearCache() => packDefinitionsCache.Clear();

    /// <summary>The kinds by their ids; those that the backend does not know are left out. The message says why there is nothing at all.</summary>
    public async Task<(Definitions? Data, string? Message)> GetGroupedPackDefinitionsAsync(IReadOnlyCollection<string>? definitionIds, CancellationToken token = default)
    {
        if (definitionIds is null or { Count: 0 }) return (null, "Invalid request data");
        var ids = definitionIds.Where(static id => id != "").Distinct().ToList();
        var missing = ids.Where(id => !packDefinitionsCache.ContainsKey(id, RemainingSeconds)).ToList();
        if (missing.Count > 0)
        {
            var found = await grouped.Get(missing, token);
            if (!found.HasData) return (null, found.Message);
            foreach (var (id, pack) in found.Data) packDefinitionsCache.Add(id, pack);
        }
        return (ids.Where(id => packDefinitionsCache.ContainsKey(id)).ToDictionary(static id => id, id => packDefinitionsCache[id]!), null);
    }
}
