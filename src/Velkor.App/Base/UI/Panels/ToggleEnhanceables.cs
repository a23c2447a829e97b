namespace Velkor.UI;

/// <summary>Shows an object above level 0 only, or at level 0 only.</summary>
public sealed class ActiveToggleEnhanceable : Enhanceable
{
    public required SceneObject ToggleObject { get; init; }
    public bool ActiveAtMin { get; init; }

    protected override void RefreshLevel() => ToggleObject.SetActive(Level > 0 != ActiveAtMin);
}

/// <summary>Switches a component on and off.</summary>
public sealed class EnableToggleEnhanceable : Enhanceable
{
    public required Component Component { get; init; }

    /// <summary>On at level 0, and off at level 1, in place of the other way round.</summary>
    public bool EnabledAtMin { get; init; }

    /// <summary>On at its end only, and not on the way there.</summary>
    public bool EnabledAtExactValue { get; init; }

    protected override void RefreshLevel() => Component.Enabled = (EnabledAtMin, EnabledAtExactValue) switch
    {
        (false, false) => Level > 0,
        (false, true) => Level == 1,
        (true, false) => Level < 1,
        (true, true) => Level == 0,
    };
}
