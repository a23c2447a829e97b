using Velkor.Services;

namespace Velkor.UI;

public sealed partial class LongList<T>
{
    /// <summary>Whoever jumps through thousands passes most pages by: they are asked for where the window comes to rest.</summary>
    const float SettlesAfter = 0.08f;

    readonly Dictionary<int, Routine> requests = [];
    (int First, int End) window;
    Routine? settling;
    PageFailure? failure;

    void FollowWindow()
    {
        var before = window;
        window = Cells.Shown;
        var hasJumped = before.End > before.First && (window.First >= before.End || window.End <= before.First);
        if (hasJumped) GiveUpRequests();
        if (hasJumped || settling?.IsRunning == true)
        {
            if (window != before || hasJumped) Routine.Restart(ref settling, Cells, Settle, Cells.WhileActive);
        }
        else FetchAround();
        ShowFailure();
    }

    async Task Settle(CancellationToken token)
    {
        await Wait.RealSeconds(SettlesAfter, token);
        FetchAround();
    }

    /// <summary>How far ahead pages are fetched: a whole window.</summary>
    int Ahead => window.End - window.First;

    /// <summary>Asks for the pages in view and next to it, and gives up those that are far away by now.</summary>
    void FetchAround()
    {
        if (!Cells.IsRunning) return;
        var wanted = data.MissingPages(window.First, window.End).Concat(data.MissingPages(window.First - Ahead, window.End + Ahead)).Distinct().ToList();
        // the window is a row larger and smaller by turns as it moves: what was just asked for is not far away because of that
        var near = data.MissingPages(window.First - 2 * Ahead, window.End + 2 * Ahead).ToList();
        foreach (var (page, request) in requests.Where(pair => !near.Contains(pair.Key)).ToList())
        {
            request.Stop();
            requests.Remove(page);
        }
        foreach (var page in wanted.Where(IsToBeAsked)) requests[page] = Routine.Start(Cells, token => Fetch(page, token), Cells.WhileActive);
    }

    /// <summary>A page that has failed is asked for again when people want it, or when they come back to it.</summary>
    bool IsToBeAsked(int page) => !requests.TryGetValue(page, out var request) || !request.IsRunning && !data.HasFailed(page);

    async Task Fetch(int page, CancellationToken token)
    {
        // what is answered at once would change the window while it is being looked at
        await Wait.NextFrame(token);
        await data.FetchPage(page, token);
    }

    /// <summary>Says in a gap that failed pages leave why it is there.</summary>
    void ShowFailure()
    {
        ServiceResult? reason = null;
        float top = 0, bottom = 0;
        for (var index = window.First; index < window.End; index++)
        {
            if (data.TryGetCachedData(index, out _) || data.FailureAt(index) is not { } result) continue;
            var cell = Cells.CellOf(index)!.Transform;
            if (reason is null) top = -cell.OffsetMax.Y;
            (reason, bottom) = (result, -cell.OffsetMin.Y);
        }
        if (reason is not null) (failure ??= PageFailure.Make(Cells.View.Viewport, Retry)).Show(reason, top - Cells.View.DistanceFromTop, bottom - Cells.View.DistanceFromTop);
        else failure?.Hide();
    }

    // what is on its way may still come
    void Retry()
    {
        foreach (var page in requests.Where(static pair => !pair.Value.IsRunning).Select(static pair => pair.Key).ToList()) requests.Remove(page);
        FetchAround();
    }

    void GiveUpRequests()
    {
        foreach (var request in requests.Values) request.Stop();
        requests.Clear();
    }
}
