using Velkor.Settings;

namespace Velkor.Core.AdjustableVisuals;

/// <summary>Visuals that people can do without. The numbers stand in stored settings.</summary>
public enum KeyType
{
    None = -1,

    /// <summary>What moves in the background.</summary>
    Ambient = 100,

    /// <summary>Rays, sparks and slow turns of a celebration.</summary>
    CollectibleRedemptionFX = 200,
}

/// <summary>Remembers which visuals the person wants. All are on at first.</summary>
public sealed class AdjustableVisualManager : StartupSingleton<AdjustableVisualManager>, IStartupSystemAsync
{
    readonly Dictionary<KeyType, AppSettingsPlayerPref<bool>> visualSettings = [];

    /// <summary>Told after a change.</summary>
    public event Action<KeyType, bool>? OnValueChanged;

    public Task<bool> StartupAsync()
    {
        foreach (var type in Enum.GetValues<KeyType>())
            if (type != KeyType.None) visualSettings[type] = new AppSettingsPlayerPref<bool>(true, GetPlayerPrefKey(type));
        return Task.FromResult(true);
    }

    public static string GetPlayerPrefKey(KeyType type) => $"AdjustableVisualEnabled_{type}";

    public bool GetValue(KeyType type) => visualSettings.GetValueOrDefault(type)?.GetValue<bool>() == true;

    public void SetValue(KeyType type, bool value)
    {
        if (!visualSettings.TryGetValue(type, out var setting) || setting.GetValue<bool>() == value) return;
        setting.SetValue(value);
        AnalyticsManager.Instance?.TrackSettingsChangedEvent($"visuals.{type}", $"{value}");
        OnValueChanged?.Invoke(type, value);
    }
}

/// <summary>Lets something follow the person's choice, from the first moment on.</summary>
public sealed class AdjustableVisualController : Component
{
    public required KeyType Type { get; init; }

    /// <summary>Told whether the visuals are wanted.</summary>
    public required Action<bool> UpdateVisuals { get; init; }

    protected override void OnCreate()
    {
        if (Type == KeyType.None || AdjustableVisualManager.Instance is not { } manager) return;
        manager.OnValueChanged += Hear;
        UpdateVisuals(manager.GetValue(Type));
    }

    protected override void OnDestroy() => AdjustableVisualManager.Instance?.OnValueChanged -= Hear;

    void Hear(KeyType type, bool value)
    {
        if (type == Type) UpdateVisuals(value);
    }
}
