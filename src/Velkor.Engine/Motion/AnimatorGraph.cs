namespace Velkor.Engine;

/// <summary>One state of an animator: a clip, and what follows it.</summary>
public sealed class AnimatorState(string name, MotionClip? clip = null)
{
    public string Name => name;
    public NameId Id { get; } = name;
    public MotionClip Clip { get; } = clip ?? new MotionClip();
    public bool Loops { get; init; }
    public float Speed { get; init; } = 1;

    /// <summary>The state that follows when the clip has ended; without one the last values stay.</summary>
    public string? Next { get; init; }

    /// <summary>Seconds to fade into <see cref="Next"/>.</summary>
    public float NextFade { get; init; }

    /// <summary>A float parameter that sets how far the clip is, from 0 to 1, in place of time.</summary>
    public string? Progress { get; init; }

    /// <summary>A float parameter that multiplies the speed.</summary>
    public string? Pace { get; init; }

    /// <summary>Called whenever an animator enters this state.</summary>
    public Action<Animator>? Entered { get; init; }
}

public enum ParameterKind { Float, Bool, Trigger }

public readonly record struct AnimatorParameter(string Name, ParameterKind Kind, double Default);

readonly record struct AnimatorTransition(NameId? Trigger, Func<Animator, bool>? Condition, string? From, string To, float Fade);

/// <summary>
/// The states, parameters and transitions of an animator, authored once and shared by all its copies. The first state is the one it begins in.
/// </summary>
public sealed class AnimatorGraph
{
    readonly List<AnimatorState> states = [];
    readonly List<AnimatorParameter> parameters = [];
    readonly List<AnimatorTransition> transitions = [];
    readonly Dictionary<int, int> stateIndices = [], parameterIndices = [];

    public IReadOnlyList<AnimatorState> States => states;
    public IReadOnlyList<AnimatorParameter> Parameters => parameters;
    internal List<AnimatorTransition> Transitions => transitions;

    public AnimatorGraph Add(AnimatorState state)
    {
        stateIndices.Add(state.Id.Value, states.Count);
        states.Add(state);
        return this;
    }

    public AnimatorGraph AddFloat(string name, float value = 0) => Add(name, ParameterKind.Float, value);
    public AnimatorGraph AddBool(string name, bool value = false) => Add(name, ParameterKind.Bool, value ? 1 : 0);

    AnimatorGraph Add(string name, ParameterKind kind, double value)
    {
        parameterIndices.Add(new NameId(name).Value, parameters.Count);
        parameters.Add(new AnimatorParameter(name, kind, value));
        return this;
    }

    /// <summary>Goes to a state when a trigger is set: from any state, the same one included, or only from the one named.</summary>
    public AnimatorGraph OnTrigger(string trigger, string to, float fade = 0, string? from = null)
    {
        if (IndexOfParameter(trigger) < 0) Add(trigger, ParameterKind.Trigger, 0);
        transitions.Add(new AnimatorTransition(trigger, null, from, to, fade));
        return this;
    }

    /// <summary>Goes to a state, unless the animator is there already, as soon as a condition on its parameters holds.</summary>
    public AnimatorGraph When(Func<Animator, bool> condition, string to, float fade = 0, string? from = null)
    {
        transitions.Add(new AnimatorTransition(null, condition, from, to, fade));
        return this;
    }

    public AnimatorState? Find(NameId state) => stateIndices.TryGetValue(state.Value, out var index) ? states[index] : null;

    /// <summary>A misspelt name is found when the graph is first used, not when somebody waits for its state.</summary>
    internal void CheckNames()
    {
        var names = transitions.SelectMany(transition => new[] { transition.From, transition.To }).Concat(states.Select(state => state.Next));
        foreach (var name in names)
            if (name is not null && Find(name) is null) throw new InvalidOperationException($"The animator has no state '{name}', but a transition names it.");
    }

    internal int IndexOf(AnimatorState state) => stateIndices[state.Id.Value];
    internal int IndexOfParameter(NameId name) => parameterIndices.GetValueOrDefault(name.Value, -1);
}
