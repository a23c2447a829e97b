namespace Velkor;

/// <summary>
/// Makes one call of all that are asked for in one frame. A later one joins as long as the call is under way, if it covers what is asked
/// for. All who joined get the same result.
/// </summary>
/// <param name="call">Runs at the end of the frame with everything that was asked for.</param>
/// <param name="isCovered">Whether the running call for some requests also answers a new one.</param>
public sealed class FrameBatch<TRequest, TResult>(
    Func<IReadOnlyList<TRequest>, Task<TResult>> call, Func<TRequest, IEnumerable<TRequest>, bool> isCovered)
{
    readonly List<Batch> pending = [];

    sealed class Batch
    {
        public readonly List<TRequest> Requests = [];
        public readonly TaskCompletionSource<TResult> Result = new();
        public bool IsUnderWay;
    }

    public Task<TResult> Join(TRequest request)
    {
        var batch = pending.Find(batch => !batch.IsUnderWay || isCovered(request, batch.Requests));
        if (batch is null)
        {
            pending.Add(batch = new Batch());
            var opened = batch;
            ComponentEventSender.Existing.SendEvent(() => _ = Run(opened));
        }
        batch.Requests.Add(request);
        return batch.Result.Task;
    }

    async Task Run(Batch batch)
    {
        batch.IsUnderWay = true;
        try
        {
            var result = await call([.. batch.Requests]);
            pending.Remove(batch);
            batch.Result.SetResult(result);
        }
        catch (Exception exception)
        {
            pending.Remove(batch);
            batch.Result.SetException(exception);
        }
    }
}
