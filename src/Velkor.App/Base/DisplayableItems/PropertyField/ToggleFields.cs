namespace Velkor.Core.PropertyField;

/// <summary>Shows some objects while the value is true, and others while it is not.</summary>
public class ObjectTogglePropertyField : PropertyField
{
    public IReadOnlyList<SceneObject> ShowIfTrue { get; init; } = [];
    public IReadOnlyList<SceneObject> ShowIfFalse { get; init; } = [];

    public override Task<(bool Success, string? Error)> SetValue(object? value)
    {
        var isOn = IsEqual(value);
        foreach (var item in ShowIfTrue) item.SetActive(isOn);
        foreach (var item in ShowIfFalse) item.SetActive(!isOn);
        return Done;
    }

    protected virtual bool IsEqual(object? value) => Flag.Of(value);
}

/// <summary>Shows one picture while the value is true, and another while it is not.</summary>
public sealed class SpriteTogglePropertyField : PropertyField
{
    public required IReadOnlyList<SpriteImageToggle> ImageToggles { get; init; }

    public override Task<(bool Success, string? Error)> SetValue(object? value)
    {
        var isOn = Flag.Of(value);
        foreach (var toggle in ImageToggles) toggle.Image.Picture = (isOn ? toggle.OnSprite : toggle.OffSprite)?.Share();
        return Done;
    }
}

public sealed record SpriteImageToggle(Image Image, Picture? OnSprite, Picture? OffSprite);

/// <summary>Draws labels with one shader while the value is true, and with another while it is not.</summary>
public sealed class TextMaterialTogglePropertyField : PropertyField
{
    public required IReadOnlyList<TextMaterialToggle> TextMaterialToggles { get; init; }

    public override Task<(bool Success, string? Error)> SetValue(object? value)
    {
        var isOn = Flag.Of(value);
        foreach (var toggle in TextMaterialToggles) toggle.Text.Material = isOn ? toggle.OnMaterial : toggle.OffMaterial;
        return Done;
    }
}

public sealed record TextMaterialToggle(Label Text, ShaderMaterial? OnMaterial, ShaderMaterial? OffMaterial);

/// <summary>Shows objects while a number passes a test.</summary>
public sealed class NumericObjectTogglePropertyField : PropertyField
{
    public required PropertyFieldNumericObject Evaluation { get; init; }
    public required IReadOnlyList<SceneObject> ToggleObjects { get; init; }

    public override Task<(bool Success, string? Error)> SetValue(object? value)
    {
        float number;
        switch (value)
        {
            case float real: number = real; break;
            case int whole: number = whole; break;
            default:
                GELog.LogError("Value is not a number!");
                return Failed("Invalid data type");
        }
        var passes = Evaluation.Evaluate(number);
        foreach (var item in ToggleObjects) item.SetActive(passes);
        return Done;
    }
}

/// <summary>Shows objects while a text passes a test.</summary>
public sealed class StringObjectTogglePropertyField : PropertyField
{
    public required PropertyFieldStringObject Evaluation { get; init; }
    public required IReadOnlyList<SceneObject> ToggleObjects { get; init; }

    public override Task<(bool Success, string? Error)> SetValue(object? value)
    {
        var passes = Evaluation.Evaluate((string?)value);
        foreach (var item in ToggleObjects) item.SetActive(passes);
        return Done;
    }
}

public enum ComparisonType { IsEqual, NotEqual, GreaterThan, GreaterThanOrEqual, LessThan, LessThanOrEqual }

public sealed record PropertyFieldNumericObject(ComparisonType Comparison, float Value)
{
    /// <summary>How far apart two numbers may be that count as one.</summary>
    const float Tolerance = 0.02f;

    public bool Evaluate(float number)
    {
        switch (Comparison)
        {
            case ComparisonType.IsEqual: return MathF.Abs(number - Value) < Tolerance;
            case ComparisonType.NotEqual: return !(MathF.Abs(number - Value) < Tolerance);
            case ComparisonType.GreaterThan: return number > Value;
            case ComparisonType.GreaterThanOrEqual: return number >= Value;
            case ComparisonType.LessThan: return number < Value;
            case ComparisonType.LessThanOrEqual: return number <= Value;
            default:
                GELog.LogError("Comparison is not supoorted!");
                return false;
        }
    }
}

/// <param name="IsEqual">Whether the text must be one of the values, or none of them.</param>
public sealed record PropertyFieldStringObject(bool IsEqual, params string[] Values)
{
    public bool Evaluate(string? text) => Values.Contains(text) == IsEqual;
}

static class Flag
{
    /// <summary>None is off. What is no flag is a fault of whoever bound it.</summary>
    public static bool Of(object? value) => value is not null && (bool)value;
}
