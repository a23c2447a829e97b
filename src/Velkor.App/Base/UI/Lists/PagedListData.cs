using System.Diagnostics.CodeAnalysis;
using Velkor.Services;

namespace Velkor.UI;

/// <summary>One page of a longer list.</summary>
/// <param name="TotalCount">How many things there are on all pages. Without it a page that is not full is the last one.</param>
public sealed record PageOf<T>(IReadOnlyList<T> Things, int? TotalCount = null);

/// <summary>
/// A list whose pages are fetched when somebody needs them. Readers of one page share its request, which is given up when none of them waits any
/// more. What is known stays readable while it is fetched anew.
/// </summary>
public sealed partial class PagedListData<T>
{
    readonly Dictionary<int, T> things = [];

    /// <summary>When each page came. A page without a time has to be fetched again, also when its things are known.</summary>
    readonly Dictionary<int, double> updateTimes = [];
    readonly Dictionary<int, ServiceResult> failures = [];
    readonly Dictionary<int, Request> requests = [];
    readonly Func<int, CancellationToken, Task<ServiceResult<PageOf<T>>>>? fetch;
    int? total;

    /// <summary>The server says how many things there are. Otherwise more may have come behind a last page that is full.</summary>
    bool isCounted;

    /// <summary>Something else is asked for now: the first page that comes replaces all that is known.</summary>
    bool isOutdated;

    /// <param name="fetch">Fetches a page; the first one is 1. A failure is told by the list itself, so it needs no popup.</param>
    public PagedListData(int pageCount, Func<int, CancellationToken, Task<ServiceResult<PageOf<T>>>> fetch) => (PageCount, this.fetch) = (Math.Max(1, pageCount), fetch);

    /// <summary>A list that is known as a whole.</summary>
    public PagedListData(IEnumerable<T> all)
    {
        PageCount = int.MaxValue;
        SetCache(all);
    }

    /// <summary>The most things on a page.</summary>
    public int PageCount { get; }

    /// <summary>How many things there are; none before that is known.</summary>
    public int? TotalCount => total;

    /// <summary>How many there are at least.</summary>
    public int KnownCount => total ?? End;

    /// <summary>Told with the things, from the first to the one after the last, that have changed, come or gone; a page that failed as well.</summary>
    public Signal<(int First, int End)> Changed { get; } = new();

    int End => things.Count == 0 ? 0 : things.Keys.Max() + 1;
    bool IsLocal => fetch is null;
    int PageAt(int index) => index / PageCount + 1;
    int FirstOf(int page) => (page - 1) * PageCount;
    static double Now => AppRun.Current.Stage.Time.RealSeconds;

    /// <summary>A thing that is known already.</summary>
    public bool TryGetCachedData(int index, [MaybeNullWhen(false)] out T thing) => things.TryGetValue(index, out thing);

    /// <summary>A thing, fetched if need be; none past the end, when its page cannot be had, and when the reader has given up.</summary>
    public async Task<T?> GetData(int index, CancellationToken token = default)
    {
        if (NeedsPageOf(index)) await FetchPage(PageAt(index), token);
        return token.IsCancellationRequested ? default : things.GetValueOrDefault(index);
    }

    /// <summary>All that is known, in the list's order.</summary>
    public List<T> GetAllData() => [.. things.OrderBy(static pair => pair.Key).Select(static pair => pair.Value)];

    /// <summary>Why the page of a thing could not be had, if that is so.</summary>
    public ServiceResult? FailureAt(int index) => failures.GetValueOrDefault(PageAt(index));

    internal bool HasFailed(int page) => failures.ContainsKey(page);

    /// <summary>Whether a thing may be there that is not known, or no longer up to date.</summary>
    public bool NeedsPageOf(int index) => !IsLocal && index >= 0 && (total is null || index < total) && !updateTimes.ContainsKey(PageAt(index));

    /// <summary>The pages that must be fetched to know some things, in order.</summary>
    public IEnumerable<int> MissingPages(int first, int end)
    {
        if (IsLocal) yield break;
        var most = total is { } count ? isCounted ? count : count + 1 : int.MaxValue;
        for (var page = PageAt(Math.Max(0, first)); FirstOf(page) < Math.Min(end, most); page++)
            if (!updateTimes.ContainsKey(page)) yield return page;
    }

    /// <summary>When the oldest of the pages came that hold some things; none when one of them is missing.</summary>
    public double? GetDataUpdateTime(int first, int end) =>
        MissingPages(first, end).Any() ? null : updateTimes.Where(pair => FirstOf(pair.Key) < end && FirstOf(pair.Key + 1) > first).Min(static pair => (double?)pair.Value);

    /// <summary>From now on every page is fetched again when it is needed. What is known stays until then.</summary>
    public void ResetActualPages()
    {
        updateTimes.Clear();
        failures.Clear();
    }

    /// <summary>Fetches again what is seen, and the rest when it is needed.</summary>
    public async Task<ServiceResult> RefreshData(int first, int end, CancellationToken token = default)
    {
        if (IsLocal) return ServiceResult.Success;
        ResetActualPages();
        // what was asked for before may be answered with what was true before
        foreach (var request in requests.Values.ToList()) request.AskAgain();
        var pages = MissingPages(first, Math.Max(end, first + 1)).DefaultIfEmpty(1).ToList();
        var results = await Task.WhenAll(pages.Select(page => FetchPage(page, token)));
        return Array.Find(results, static result => !result.IsSuccess) ?? ServiceResult.Success;
    }

    /// <summary>Asks for something else: a first page is fetched, and replaces all that was known when it comes.</summary>
    public Task<ServiceResult> Restart(CancellationToken token = default)
    {
        if (IsLocal) return Task.FromResult(ServiceResult.Success);
        foreach (var request in requests.Values.ToList()) request.Stop();
        requests.Clear();
        failures.Clear();
        isOutdated = true;
        return FetchPage(1, token);
    }

    /// <summary>Forgets everything.</summary>
    public void Clear()
    {
        var end = KnownCount;
        things.Clear();
        ResetActualPages();
        total = null;
        Changed.Invoke((0, end));
    }
}
