using Velkor.Services;

namespace Velkor.UI;

public sealed partial class PagedListData<T>
{
    /// <summary>A page on its way, and how many wait for it.</summary>
    sealed class Request
    {
        readonly CancellationTokenSource stop = new();
        int readers;

        public Task<ServiceResult> Answer { get; set; } = Task.FromResult(ServiceResult.Cancelled);
        public CancellationToken Token => stop.Token;

        CancellationTokenSource? attempt;

        public async Task<ServiceResult> Join(CancellationToken token)
        {
            readers++;
            try
            {
                return await Answer.WaitAsync(token);
            }
            catch (OperationCanceledException)
            {
                return ServiceResult.Cancelled;
            }
            finally
            {
                if (--readers == 0 && !Answer.IsCompleted) Stop();
            }
        }

        public void Stop() => stop.Cancel();

        /// <summary>Whoever waits gets what is true from now on.</summary>
        public void AskAgain() => attempt?.Cancel();

        /// <summary>Asks until an answer comes that is still wanted.</summary>
        public async Task<ServiceResult<PageOf<T>>> Ask(Func<CancellationToken, Task<ServiceResult<PageOf<T>>>> ask)
        {
            while (true)
            {
                using var mine = attempt = CancellationTokenSource.CreateLinkedTokenSource(stop.Token);
                try
                {
                    var answer = await ask(mine.Token);
                    if (!mine.IsCancellationRequested || stop.IsCancellationRequested) return answer;
                }
                catch (Exception) when (mine.IsCancellationRequested && !stop.IsCancellationRequested)
                {
                    // the page was not wanted any more
                }
                finally
                {
                    attempt = null;
                }
            }
        }
    }

    /// <summary>Fetches a page, together with all who wait for it already. A reader that gives up is answered at once.</summary>
    public async Task<ServiceResult> FetchPage(int page, CancellationToken token = default)
    {
        if (IsLocal) return ServiceResult.Success;
        // no page of the new list may stand among those of the old one
        if (isOutdated && page != 1 && await FetchPage(1, token) is { IsSuccess: false } failure) return failure;
        if (token.IsCancellationRequested) return ServiceResult.Cancelled;
        if (!requests.TryGetValue(page, out var request) || request.Token.IsCancellationRequested)
        {
            request = requests[page] = new Request();
            request.Answer = Fetch(page, request);
        }
        return await request.Join(token);
    }

    async Task<ServiceResult> Fetch(int page, Request request)
    {
        ServiceResult result;
        try
        {
            var answer = await request.Ask(token => fetch!(page, token));
            if (request.Token.IsCancellationRequested) return ServiceResult.Cancelled;
            result = answer;
            if (answer.HasData) Store(page, answer.Data);
            else if (answer.IsSuccess) Store(page, new PageOf<T>([]));
        }
        catch (Exception exception) when (!request.Token.IsCancellationRequested)
        {
            AppRun.Current.Log.Exception(exception, $"Page {page} of a list could not be read.");
            result = new ServiceResult(GeneralResponseCode.UNKNOWN_ERROR, exception.Message);
        }
        finally
        {
            if (requests.GetValueOrDefault(page) == request) requests.Remove(page);
        }
        if (!result.IsSuccess && result.Code != GeneralResponseCode.CANCELLED)
        {
            failures[page] = result;
            Changed.Invoke((FirstOf(page), FirstOf(page + 1)));
        }
        return result;
    }

    void Store(int page, PageOf<T> found)
    {
        var before = KnownCount;
        var wasOutdated = isOutdated;
        if (isOutdated)
        {
            things.Clear();
            updateTimes.Clear();
            (total, isOutdated) = (null, false);
        }
        // something has come or gone since the other pages were fetched: on them things stand where they no longer are
        if (total is not null && found.TotalCount is { } next && next != total) updateTimes.Clear();
        updateTimes[page] = Now;
        failures.Remove(page);
        var (first, end) = (FirstOf(page), FirstOf(page) + found.Things.Count);
        for (var i = 0; i < found.Things.Count; i++) things[first + i] = found.Things[i];
        isCounted = found.TotalCount is not null;
        if (found.TotalCount is { } count) total = count;
        else if (found.Things.Count < PageCount) total = end;
        else if (total < end) total = null;
        // what has gone at the end, or from this page
        foreach (var gone in things.Keys.Where(index => index >= total || index >= end && index < FirstOf(page + 1)).ToList()) things.Remove(gone);
        Changed.Invoke(wasOutdated || before != KnownCount ? (0, Math.Max(before, KnownCount)) : (first, FirstOf(page + 1)));
    }
}
