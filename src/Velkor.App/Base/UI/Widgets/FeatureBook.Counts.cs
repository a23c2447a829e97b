using Velkor.Redemption;
using Velkor.UI;

namespace Velkor;

/// <summary>Something waits in a feature that didn't, or no longer does. Grants need not be told of.</summary>
public sealed record ActivityChangedEvent(ActivityType Type) : IEvent
{
    /// <summary>Anything may be different now.</summary>
    public static void TellOfAll()
    {
        foreach (var type in Enum.GetValues<ActivityType>()) GlobalEventDispatcher.Instance?.dispatcher.Dispatch(new ActivityChangedEvent(type));
    }
}

public sealed partial class FeatureBook
{
    /// <summary>Time brings things, too, and nobody tells of them.</summary>
    static readonly TimeSpan countsKeepFor = TimeSpan.FromMinutes(1);

    readonly Dictionary<ActivityType, Func<CancellationToken, Task<int?>>> counts = [];
    readonly Dictionary<ActivityType, (string? Profile, DateTimeOffset At, long Frame, Task<int?> Answer)> asked = [];
    bool hearsOfCounts;

    /// <summary>Says how many things wait in a feature, for all badges that count them; none when that could not be learned.</summary>
    public void Count(ActivityType type, Func<CancellationToken, Task<int?>> ask) => counts.Add(type, ask);

    /// <summary>Forgets counts when something may have changed them. It has to hear of that before any badge does.</summary>
    internal void HearOfCounts()
    {
        if (hearsOfCounts || GlobalEventDispatcher.Instance?.dispatcher is not { } dispatcher) return;
        hearsOfCounts = true;
        dispatcher.AddListener<RedemptionAcquiredEvent>(_ => asked.Clear());
        dispatcher.AddListener<ActivityChangedEvent>(changed => asked.Remove(changed.Type));
    }

    /// <summary>All badges that hear of a change at once share one question.</summary>
    /// <param name="isKnownEnough">What was said a moment ago will do, since nothing has changed it: so it is for the screens that somebody goes to next.</param>
    internal Task<int?> CountOf(ActivityType type, bool isKnownEnough)
    {
        // nothing waits for whoever has signed out
        if (!counts.TryGetValue(type, out var ask) || ProfileManager.Instance is { Current: null }) return Task.FromResult<int?>(null);
        var (profile, now, frame) = (ProfileManager.Instance?.ProfileId, AppRun.Current.Clock.GetUtcNow(), AppRun.Current.Stage.Time.Frame);
        var isKnown = asked.TryGetValue(type, out var last) && last.Profile == profile && (last.Frame == frame || (isKnownEnough && (now - last.At).Duration() < countsKeepFor
            && last.Answer is { IsCompleted: false } or { IsCompletedSuccessfully: true, Result: not null }));
        if (!isKnown) last = asked[type] = (profile, now, frame, ask(default));
        return last.Answer;
    }
}
