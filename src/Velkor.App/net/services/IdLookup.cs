namespace Velkor.Services;

/// <summary>
/// Look-ups of things by their ids. A screen full of tiles may ask for each one by itself: those of one frame become one call, and
/// everybody gets their own part of its answer.
/// </summary>
/// <param name="fetch">Asks the backend for some ids, each named once.</param>
public sealed class IdLookup<TItem>(
    Func<IReadOnlyCollection<string>, CancellationToken, Task<ServiceResult<Dictionary<string, TItem>>>> fetch)
{
    // One that gives up must not end the call of the others, so the shared call has no token.
    readonly FrameBatch<IReadOnlyCollection<string>, Shared> batches = new(
        async requests => new Shared(requests.Count, await fetch([.. requests.SelectMany(ids => ids).Distinct()], CancellationToken.None)),
        (ids, others) => !ids.Except(others.SelectMany(other => other)).Any());

    sealed record Shared(int Callers, ServiceResult<Dictionary<string, TItem>> Result);

    public async Task<ServiceResult<Dictionary<string, TItem>>> Get(IReadOnlyCollection<string> ids, CancellationToken token = default)
    {
        var (callers, result) = await batches.Join(ids);
        if (token.IsCancellationRequested) return ServiceResult.Cancelled.With<Dictionary<string, TItem>>(null);
        // one id that the backend refuses must not fail those who never asked for it
        if (!result.IsSuccess && callers > 1) return await fetch(ids, token);
        return result.With(result.Data?.Where(pair => ids.Contains(pair.Key)).ToDictionary());
    }
}
