namespace Velkor.Services;

/// <summary>An <see cref="IdLookup{TItem}"/> that does not ask again for what was found some minutes ago.</summary>
public sealed class RememberedLookup<TItem>(Func<IReadOnlyCollection<string>, CancellationToken, Task<ServiceResult<Dictionary<string, TItem>>>> fetch)
{
    const uint CacheSeconds = 600, CacheCount = 200, CacheSlack = 10, RemainingSeconds = 60;

    readonly Cache<string, TItem> known = new(CacheSeconds, CacheCount, CacheSlack);
    readonly IdLookup<TItem> lookup = new(fetch);

    public void Clear() => known.Clear();

    /// <summary>The things by their ids; those that the backend does not know are left out. The message says why there is nothing at all.</summary>
    public async Task<(IReadOnlyDictionary<string, TItem>? Data, string? Message)> Get(IReadOnlyCollection<string>? wanted, CancellationToken token)
    {
        if (wanted is null or { Count: 0 }) return (null, "Invalid request data");
        var ids = wanted.Where(static id => id != "").Distinct().ToList();
        var missing = ids.Where(id => !known.ContainsKey(id, RemainingSeconds)).ToList();
        if (missing.Count > 0)
        {
            var found = await lookup.Get(missing, token);
            if (!found.HasData) return (null, found.Message);
            foreach (var (id, item) in found.Data) known.Add(id, item);
        }
        return (ids.Where(id => known.ContainsKey(id)).ToDictionary(static id => id, id => known[id]!), null);
    }
}
