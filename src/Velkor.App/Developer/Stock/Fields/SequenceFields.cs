using Velkor.UI;

namespace Velkor.Core.PropertyField;

/// <summary>Says how far a meter will fill when its sequence runs.</summary>
public sealed class MeterProgressPropertyField : PropertyField
{
    public required SequenceActionMeterProgress MeterProgressAction { get; init; }

    public override Task<(bool Success, string? Error)> SetValue(object? value)
    {
        if (value is not ProgressValue progress) return Failed("Value is not a ProgressValue!");
        MeterProgressAction.Init(progress);
        return Done;
    }
}

/// <summary>Says how far a number will count when its sequence runs.</summary>
public sealed class SequenceActionIncrementCountPropertyField : PropertyField
{
    public required SequenceActionIncrementCountTransition ActionTransition { get; init; }

    public override Task<(bool Success, string? Error)> SetValue(object? value)
    {
        if (value is int whole) ActionTransition.Init(whole);
        else if (value is float real) ActionTransition.Init(real);
        else GELog.LogError("Unsupported numeric type!");
        return Done;
    }
}

/// <summary>Leaves a step of a sequence out, or takes it in.</summary>
public sealed class SequenceActionTogglePropertyField : PropertyField
{
    public required SequenceActionToggle ActionToggle { get; init; }
    public bool Invert { get; init; }

    public override Task<(bool Success, string? Error)> SetValue(object? value)
    {
        ActionToggle.IsActive = Flag.Of(value) != Invert;
        return Done;
    }
}
