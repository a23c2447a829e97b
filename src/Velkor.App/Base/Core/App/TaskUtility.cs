namespace Velkor;

public static class TaskUtility
{
    /// <summary>Something that went well, and has ended already. A page has hundreds of those.</summary>
    [field: SharedByAllRuns("a task that has ended is the same for everybody")]
    public static Task<(bool Ok, string? Message)> Done { get; } = Task.FromResult<(bool, string?)>((true, null));

    /// <summary>Joins running tasks into one result, with the messages of those that failed. The token is only looked at when all have ended.</summary>
    public static async Task<(bool Ok, string? Message)> WhenAll(IReadOnlyCollection<Task<(bool Ok, string? Message)>>? tasks, CancellationToken token = default)
    {
        if (tasks is null or { Count: 0 }) return (true, null);
        var results = await Task.WhenAll(tasks);
        if (token.IsCancellationRequested) return (false, "Cancelled");
        return results.All(result => result.Ok) ? (true, null) : (false, string.Join(", ", results.Where(result => !result.Ok).Select(result => result.Message)));
    }

    public static async Task<bool> WhenAll(IReadOnlyCollection<Task<bool>>? tasks, CancellationToken token = default)
    {
        if (tasks is null or { Count: 0 }) return true;
        var results = await Task.WhenAll(tasks);
        return !token.IsCancellationRequested && results.All(ok => ok);
    }
}
