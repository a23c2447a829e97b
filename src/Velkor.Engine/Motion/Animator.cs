namespace Velkor.Engine;

/// <summary>
/// Brings its object and what lies below from state to state. It moves by time whether anything is drawn or not, so events come also while its
/// canvas is off or the window minimised. A clip that has ended leaves its properties alone, for others to move.
/// </summary>
public sealed partial class Animator : Component, IAnimated
{
    AnimatorGraph? graph;
    BoundTrack[]?[] boundTracks = [];
    BoundTrack[] tracks = [];
    AnimatorState? current;
    float time, faded, fade;
    int passes, nextEvent;
    bool hasEnded, isResting;
    // goes up with every state entered, so that a step notices when a listener led elsewhere
    int entries;

    public AnimatorGraph? Graph
    {
        get => graph;
        set
        {
            value?.CheckNames();
            graph = value;
            boundTracks = new BoundTrack[]?[value?.States.Count ?? 0];
            values = new double[value?.Parameters.Count ?? 0];
            Reset();
            if (IsRunning) Begin();
        }
    }

    public float Speed { get; set; } = 1;

    /// <summary>Goes on where it was when its object is activated again, in place of beginning anew.</summary>
    public bool KeepsStateWhileInactive { get; set; }

    /// <summary>The state it is in; none before the first activation.</summary>
    public AnimatorState? Current => current;

    /// <summary>How far the current state is: 1 is its end, and a looping one goes on counting.</summary>
    public float NormalisedTime => passes + (current is not { Clip.Length: > 0 } ? hasEnded ? 1 : 0 : time / current.Clip.Length);

    /// <summary>A clip has come to one of its events; the text is empty for a plain one.</summary>
    public Signal<string> EventReached { get; } = new();

    /// <summary>A state has come to its end; a looping one says so at the end of every pass.</summary>
    public Signal<AnimatorState> StateEnded { get; } = new();


    /// <summary>
    /// Enters a state, at once and from any point of it. Its events from there on, and its end, are told from the next step on: also when it is
    /// entered at its very end. Returns false for an unknown name.
    /// </summary>
    public bool Play(NameId name, float normalisedTime = 0, float fadeSeconds = 0)
    {
        if (graph?.Find(name) is not { } state)
        {
            Stage.Run.Log.Warning($"{this} has no state '{name}'.");
            return false;
        }
        Enter(state, normalisedTime, fadeSeconds);
        return true;
    }

    void Enter(AnimatorState state, float normalisedTime, float fadeSeconds)
    {
        entries++;
        current = state;
        tracks = boundTracks[graph!.IndexOf(state)] ??= [.. state.Clip.Tracks.Select(track => track.Bind(Owner)).OfType<BoundTrack>()];
        time = Math.Clamp(normalisedTime, 0, 1) * state.Clip.Length;
        (fade, faded, passes, nextEvent) = (fadeSeconds, 0, 0, 0);
        (hasEnded, isResting) = (false, false);
        while (nextEvent < state.Clip.Events.Count && state.Clip.Events[nextEvent].Time < time) nextEvent++;
        if (fade > 0)
            foreach (var track in tracks) track.Remember();
        else Apply(time);
        state.Entered?.Invoke(this);
    }

    public void Animate(float seconds)
    {
        if (current is null) return;
        TakeTransition();
        if (isResting && current.Progress is null) return;
        var entry = entries;
        var length = current.Clip.Length;
        var loops = current.Loops && length > 0;
        Advance(seconds * Speed);
        if (!loops) time = Math.Min(time, length);
        Apply(loops ? time % length : time);
        // listeners come after the looks: they may lead into another state, which fades from here
        if (!TellEvents(entry) || time < length) return;
        if (!hasEnded)
        {
            hasEnded = !loops;
            StateEnded.Invoke(current);
            if (entry != entries) return;
        }
        if (loops)
        {
            passes++;
            nextEvent = 0;
            time %= length;
            TellEvents(entry);
        }
        else if (current.Next is { } next) Play(next, 0, current.NextFade);
        else isResting = faded >= fade;
    }

    void Advance(float seconds)
    {
        faded += seconds;
        if (current!.Progress is { } progress) time = Math.Clamp(GetFloat(progress), 0, 1) * current.Clip.Length;
        else time = Math.Max(0, time + seconds * current.Speed * (current.Pace is { } pace ? GetFloat(pace) : 1));
    }

    void Apply(float at)
    {
        var weight = faded < fade ? Easing.SineInOut(faded / fade) : 1;
        foreach (var track in tracks) track.Apply(at, weight);
    }

    bool TellEvents(int entry)
    {
        var events = current!.Clip.Events;
        while (nextEvent < events.Count && events[nextEvent].Time <= time)
        {
            EventReached.Invoke(events[nextEvent++].Text);
            if (entry != entries) return false;
        }
        return true;
    }

    void TakeTransition()
    {
        foreach (var transition in graph!.Transitions)
        {
            if (transition.From is { } from && from != current!.Name) continue;
            if (transition.Trigger is { } trigger)
            {
                if (!GetBool(trigger)) continue;
                ResetTrigger(trigger);
            }
            else if (transition.To == current!.Name || !transition.Condition!(this)) continue;
            Play(transition.To, 0, transition.Fade);
            return;
        }
    }

    protected internal override void OnEnable() => Begin();

    void Begin()
    {
        if (current is null && graph is { States.Count: > 0 }) Enter(graph.States[0], 0, 0);
    }

    // A disabled component keeps its state; only an object that was put away begins anew.
    protected internal override void OnDisable()
    {
        if (Enabled && !KeepsStateWhileInactive) Reset();
    }

    void Reset()
    {
        entries++;
        current = null;
        tracks = [];
        ResetParameters();
    }
}
