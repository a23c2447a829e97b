namespace Velkor.UI;

/// <summary>A timeline with named moments. Whoever plays it can be called back at them and at its end.</summary>
public sealed class DirectorSet : Component, IUpdated
{
    readonly List<DirectorTimelineEvent> activeEvents = [];
    readonly List<DirectorTimelineEventCallback> eventCallbacks = [];
    Action? completedCallback;

    public required TimelinePlayer Director { get; init; }

    /// <summary>In any order.</summary>
    public IReadOnlyList<DirectorTimelineEvent> TimelineEvents { get; set; } = [];

    /// <summary>Begins again at the end of each pass.</summary>
    public bool Loop { get; init; }

    /// <summary>Told at the end of each pass.</summary>
    public Signal OnComplete { get; } = new();

    /// <summary>Whether the last play has come to its end or was stopped.</summary>
    public bool IsComplete { get; private set; }
    public double Duration => Director.Duration;

    /// <summary>Plays from a time on. Events at that very time are told before this returns, earlier ones not at all.</summary>
    /// <param name="completed">Called once, at the end of this play, unless it is stopped or played anew before.</param>
    public void Play(double startTime = 0, Action? completed = null, params IEnumerable<DirectorTimelineEventCallback> callbacks)
    {
        Stop();
        Disarm();
        // the order is stable: events at one time keep theirs
        activeEvents.AddRange(TimelineEvents.Where(one => one.Time >= startTime).OrderBy(one => one.Time));
        eventCallbacks.AddRange(callbacks);
        completedCallback = completed;
        Director.Time = startTime;
        // it stays at the end until that was seen here, also when it begins there
        Director.AtEnd = TimelineEnd.Hold;
        IsComplete = false;
        Director.Play();
        TellDueEvents();
    }

    /// <summary>Stops without calling anybody back.</summary>
    public void Stop()
    {
        IsComplete = true;
        Director.Stop();
    }

    /// <summary>Shows the beginning, and forgets whom to call back.</summary>
    public void Reset()
    {
        Disarm();
        Director.Stop();
        Director.Evaluate();
        Director.Stop();
    }

    /// <summary>Shows the end without calling anybody back.</summary>
    public void JumpToEnd()
    {
        if (IsComplete) return;
        IsComplete = true;
        ShowEnd();
    }

    /// <summary>The first event of a key that is still to come.</summary>
    public DirectorTimelineEvent? GetActiveEvent(string key) => activeEvents.Find(one => one.Key == key);

    public void OnUpdate()
    {
        if (IsComplete || !Director.IsPlaying) return;
        TellDueEvents();
        if (IsComplete || Director.Time < Duration) return;
        JumpToEnd();
        var completed = completedCallback;
        completedCallback = null;
        OnComplete.Invoke();
        completed?.Invoke();
        // somebody who was told may have played it anew
        if (Loop && IsComplete) Play();
    }

    // Whoever is told may stop the timeline or play it anew: what is due is taken off the lists first.
    void TellDueEvents()
    {
        while (!IsComplete && activeEvents.Count > 0 && Director.Time >= activeEvents[0].Time)
        {
            var due = activeEvents[0];
            activeEvents.RemoveAt(0);
            var callbacks = eventCallbacks.FindAll(one => one.Key == due.Key);
            eventCallbacks.RemoveAll(one => one.Key == due.Key);
            due.Event?.Invoke();
            foreach (var one in callbacks) one.Callback();
        }
    }

    void ShowEnd()
    {
        Director.Pause();
        Director.Time = Duration;
        Director.Evaluate();
        Director.Stop();
    }

    void Disarm()
    {
        activeEvents.Clear();
        eventCallbacks.Clear();
        completedCallback = null;
    }
}
