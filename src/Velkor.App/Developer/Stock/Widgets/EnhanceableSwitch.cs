namespace Velkor.UI;

/// <summary>Hands its level to one of several others. Those that are not chosen keep what they last showed.</summary>
public sealed class EnhanceableJunction : Enhanceable
{
    Enhanceable? modeEnhanceable;

    /// <summary>One look for each state.</summary>
    public required IReadOnlyList<Enhanceable> StateEnhanceables { get; init; }

    public void SetState(int state)
    {
        modeEnhanceable = state >= 0 && state < StateEnhanceables.Count ? StateEnhanceables[state] : null;
        if (modeEnhanceable is null) GELog.LogWarning($"Could not find junction @ {state}");
        foreach (var one in StateEnhanceables) one.SetActive(one == modeEnhanceable);
        RefreshLevel();
    }

    protected override void RefreshLevel() => modeEnhanceable?.Enhance(Level);

    protected override void OnCreate()
    {
        if (modeEnhanceable is null)
            foreach (var one in StateEnhanceables) one.SetActive(false);
        base.OnCreate();
    }
}

/// <summary>Sets several junctions to the same state.</summary>
public sealed class EnhanceableSwitch : Component
{
    public required IReadOnlyList<EnhanceableJunction> Junctions { get; init; }

    /// <summary>The state to begin with.</summary>
    public int State { get; init; }

    public void SetState(int state)
    {
        foreach (var junction in Junctions) junction.SetState(state);
    }

    protected override void OnCreate() => SetState(State);
}
