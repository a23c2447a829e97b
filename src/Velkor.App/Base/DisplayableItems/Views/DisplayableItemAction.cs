namespace Velkor.DisplayableItems;

/// <summary>Something that an item can be asked to do by name.</summary>
public sealed record DisplayableItemAction(string Id, Func<DisplayableItemActionParams?, CancellationToken, Task<bool>> Execute)
{
    public const string INTERACTION_NORMAL = "normal", INTERACTION_PRESSED = "pressed", ACTIVATE = "activate", DEACTIVATE = "deactivate", FOCUS = "focus",
        ROTATE_180 = "rotate_180", ANIMATION_PLAY = "animation_play", VFX_PLAY = "vfx_play", VFX_STOP = "vfx_stop", CELEBRATION_FX_PLAY = "cfx_play",
        CELEBRATION_FX_STOP = "cfx_stop";
}

/// <summary>How it shall be done.</summary>
/// <param name="isImmediate">At once, without being seen on the way.</param>
public sealed class DisplayableItemActionParams(bool isImmediate = false)
{
    public const string FORCE = "force", ROTATE_FRONT = "rotate_front", RANDOMIZE = "randomize", FOCUS_VALUE = "focus_value", FOCUS_UPDATE = "focus_update",
        TRIGGER = "trigger", SHOW = "show";

    readonly Dictionary<string, object?> parameters = [];

    public bool Immediate => isImmediate;

    public DisplayableItemActionParams SetParam(string key, object? value)
    {
        parameters[key] = value;
        return this;
    }

    /// <summary>The value, or the default when it is not set. One of another type has a line in the log: numbers are not converted.</summary>
    public T? GetParam<T>(string key, T? defaultVal = default)
    {
        if (!parameters.TryGetValue(key, out var value)) return defaultVal;
        if (value is T held) return held;
        GELog.LogWarning($"DisplayableItemActionParams.GetParam : key={key} is not of type={typeof(T).Name}! It is type={value?.GetType().Name}");
        return defaultVal;
    }
}
