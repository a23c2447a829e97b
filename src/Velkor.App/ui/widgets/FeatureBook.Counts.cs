using Velkor.UI;

namespace Velkor;

/// <summary>Something waits in a feature that didn't, or no longer does. Grants need not be told of.</summary>
public sealed record ActivityChangedEvent(ActivityType Type) : IEvent;

public sealed partial class FeatureBook
{
    readonly Dictionary<ActivityType, Func<CancellationToken, Task<int?>>> counts = [];

    /// <summary>Says how many things wait in a feature, for all badges that count them; none when that could not be learned.</summary>
    public void Count(ActivityType type, Func<CancellationToken, Task<int?>> ask) => counts.Add(type, ask);

    internal async Task<int?> CountOf(ActivityType type, CancellationToken token) => counts.TryGetValue(type, out var ask) ? await ask(token) : null;
}
