using System.Collections.Concurrent;
using System.Text.Json;

namespace Velkor;

/// <summary>
/// Keeps what the app counts in a file of the data folder, one JSON object a line. Writing holds nobody up, and a full disk is no concern
/// of whoever tells something.
/// </summary>
sealed class EventLog(AppRun run) : IDisposable
{
    const long LargestFile = 4 << 20;
    const int MostWaiting = 1000;

    static readonly RunSlot<EventLog> slot = new();

    readonly ConcurrentQueue<string> waiting = new();
    readonly Lock writing = new();
    int isScheduled;
    volatile bool isAllowed;
    bool isClosed;

    public static EventLog Current => slot.Get(static () => new EventLog(AppRun.Current));

    public string Path => System.IO.Path.Combine(run.DataFolder, "events.jsonl");

    /// <param name="isAllowed">Until the person has allowed it nothing is written: it waits for what they say.</param>
    public void Add(string name, IReadOnlyDictionary<string, string> values, bool isAllowed)
    {
        this.isAllowed = isAllowed;
        waiting.Enqueue(JsonSerializer.Serialize(new { Event = name, Values = values }, JsonSerializerOptions.Web));
        if (!isAllowed) KeepNewest();
        else if (Interlocked.Exchange(ref isScheduled, 1) == 0) _ = run.Outside.Run(Write);
    }

    /// <summary>The person has refused: what has waited for that is gone.</summary>
    public void Forget() => waiting.Clear();

    void KeepNewest()
    {
        while (waiting.Count > MostWaiting) waiting.TryDequeue(out _);
    }

    /// <summary>
    /// Writes what waits. Lines that cannot be written wait for the next event; after a thousand the oldest are given up.
    /// </summary>
    void Write()
    {
        lock (writing)
        {
            Volatile.Write(ref isScheduled, 0);
            if (isClosed || !isAllowed) return;
            try
            {
                if (new FileInfo(Path) is { Exists: true, Length: > LargestFile }) File.Move(Path, Path + ".old", overwrite: true);
                var lines = waiting.ToArray();
                File.AppendAllLines(Path, lines);
                foreach (var _ in lines) waiting.TryDequeue(out string? _);
            }
            catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
            {
                run.Log.Warning($"Events cannot be written: {exception.Message}");
                KeepNewest();
            }
        }
    }

    public void Dispose()
    {
        Write();
        lock (writing) isClosed = true;
    }
}
