namespace Velkor.Services;

/// <summary>
/// Look-ups of things by their ids. A screen full of tiles may ask for each one by itself: those of one frame become one call, and
/// everybody gets their own part of its answer. An answer that was lost is asked for again: small views have no room to say that it was.
/// </summary>
public sealed class IdLookup<TItem>
{
    readonly Func<IReadOnlyCollection<string>, CancellationToken, Task<ServiceResult<Dictionary<string, TItem>>>> fetch;
    readonly FrameBatch<IReadOnlyCollection<string>, Shared> batches;

    sealed record Shared(int Callers, ServiceResult<Dictionary<string, TItem>> Result);

    /// <param name="fetch">Asks the backend for some ids: each is named once, and no more than fit on a page.</param>
    public IdLookup(Func<IReadOnlyCollection<string>, CancellationToken, Task<ServiceResult<Dictionary<string, TItem>>>> fetch)
    {
        this.fetch = fetch;
        // A caller that gives up must not end the call of the others, so the shared call has no token.
        batches = new(async requests => new Shared(requests.Count, await FetchAll(requests.SelectMany(ids => ids), CancellationToken.None)),
            (ids, others) => !ids.Except(others.SelectMany(other => other)).Any());
    }

    public async Task<ServiceResult<Dictionary<string, TItem>>> Get(IReadOnlyCollection<string> ids, CancellationToken token = default)
    {
        // a filter that names no id would bring everything there is
        if (ids.Count == 0) return ServiceResult.Success.With(new Dictionary<string, TItem>());
        var (callers, result) = await batches.Join(ids);
        if (token.IsCancellationRequested) return ServiceResult.Cancelled.With<Dictionary<string, TItem>>(null);
        // one id that the backend refuses must not fail those who never asked for it
        if (result.Error is not null && callers > 1) return await FetchAll(ids, token);
        return result.With(result.Data?.Where(pair => ids.Contains(pair.Key)).ToDictionary());
    }

    async Task<ServiceResult<Dictionary<string, TItem>>> FetchAll(IEnumerable<string> ids, CancellationToken token)
    {
        var pages = await Task.WhenAll(ids.Distinct().Chunk(PagedRequest.DefaultPageCount).Select(page => NetworkUtility.Insist(() => fetch(page, token))));
        return Array.Find(pages, page => !page.HasData) ?? pages[0].With(pages.SelectMany(page => page.Data!).ToDictionary());
    }
}
