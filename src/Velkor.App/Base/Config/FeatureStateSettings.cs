namespace Velkor;

public enum FeatureState { On, Off, TempOff }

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
}
