using Velkor.UI;

namespace Velkor;

/// <summary>Something waits in a feature that didn't, or no longer does. Grants need not be told of.</summary>
public sealed record ActivityChangedEvent(ActivityType Type) : IEvent;

public sealed partial class FeatureBook
{
    readonly Dictionary<ActivityType, Func<CancellationToken, Task<int?>>> counts = [];
    readonly Dictionary<ActivityType, (long Frame, Task<int?> Answer)> asked = [];

    /// <summary>Says how many things wait in a feature, for all badges that count them; none when that could not be learned.</summary>
    public void Count(ActivityType type, Func<CancellationToken, Task<int?>> ask) => counts.Add(type, ask);

    /// <summary>All badges that hear of a change at once share one question.</summary>
    internal Task<int?> CountOf(ActivityType type)
    {
        if (!counts.TryGetValue(type, out var ask)) return Task.FromResult<int?>(null);
        var frame = AppRun.Current.Stage.Time.Frame;
        if (!asked.TryGetValue(type, out var last) || last.Frame != frame) last = asked[type] = (frame, ask(default));
        return last.Answer;
    }
}
