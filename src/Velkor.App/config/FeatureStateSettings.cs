namespace Velkor;

public enum FeatureState { On, Off, TempOff }

/// <summary>Where a module is shown.</summary>
public enum FeatureStateScene { Master, Home, Profile }

/// <summary>Which features are on, off, or off for a while. Configuration says so; what it does not mention is on.</summary>
public static partial class FeatureStateSettings
{
    public static FeatureState GetFeatureState(string feature, FeatureState defaultValue = FeatureState.On) =>
        ConfigManager.Get(ConfigSection.FeatureStates, feature, defaultValue);

    /// <summary>The state of a feature below another one, which can only switch it off further.</summary>
    public static FeatureState GetFeatureState(string feature, string? parentFeature, FeatureState defaultValue = FeatureState.On)
    {
        var own = GetFeatureState(feature, defaultValue);
        return string.IsNullOrEmpty(parentFeature) ? own : GetFeatureState(parentFeature) switch
        {
            FeatureState.On => own,
            FeatureState.TempOff => own == FeatureState.Off ? FeatureState.Off : FeatureState.TempOff,
            _ => FeatureState.Off,
        };
    }

    /// <summary>Shows or hides a tile of the home screen. One that is off for a while stays as it is.</summary>
    public static void SetStateForSection(SceneObject view, FeatureState state)
    {
        if (state != FeatureState.TempOff) view.SetActive(state == FeatureState.On);
    }
}
