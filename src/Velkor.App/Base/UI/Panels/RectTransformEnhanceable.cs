namespace Velkor.UI;

/// <summary>
/// What the followers that change sizes and places share: a list of properties, each with its value at either end. Callers can set the ends
/// without knowing which kind it is.
/// </summary>
public abstract class RectTransformBaseEnhanceable : Enhanceable
{
    protected abstract IEnumerable<EnhanceableValue> Values { get; }

    /// <summary>Sets what all properties are at level 0. It is seen with the next level.</summary>
    /// <param name="refValues">What is added to it; without a list the present one stays.</param>
    public void SetMinValues(float value, IReadOnlyList<RectTransformEnhanceableValueData>? refValues = null)
    {
        foreach (var one in Values) (one.MinValue, one.MinData) = (value, refValues ?? one.MinData);
    }

    /// <summary>Sets what all properties are at level 1. It is seen with the next level.</summary>
    /// <inheritdoc cref="SetMinValues"/>
    public void SetMaxValues(float value, IReadOnlyList<RectTransformEnhanceableValueData>? refValues = null)
    {
        foreach (var one in Values) (one.MaxValue, one.MaxData) = (value, refValues ?? one.MaxData);
    }
}

/// <inheritdoc/>
public abstract class RectTransformBaseEnhanceable<TProperty> : RectTransformBaseEnhanceable
{
    readonly List<(TProperty Property, EnhanceableValue Value)> inputs = [];

    protected override IEnumerable<EnhanceableValue> Values => inputs.Select(static input => input.Value);

    public void AddInput(TProperty property, EnhanceableValue value) => inputs.Add((property, value));
    public void AddInput(TProperty property, float minValue, float maxValue) => AddInput(property, new(minValue, maxValue));

    protected override void RefreshLevel()
    {
        foreach (var (property, value) in inputs) Apply(property, value.GetValueAtLevel(Level));
    }

    protected abstract void Apply(TProperty property, float value);
}

/// <summary>Moves, resizes, scales or turns an object.</summary>
public sealed class RectTransformEnhanceable : RectTransformBaseEnhanceable<RectProperty>
{
    public required Transform Rect { get; set; }

    protected override void Apply(RectProperty property, float value)
    {
        switch (property)
        {
            case RectProperty.Width: Rect.SetWidth(value); break;
            case RectProperty.Height: Rect.SetHeight(value); break;
            case RectProperty.AnchoredPosX: Rect.AnchoredPosition = Rect.AnchoredPosition with { X = value }; break;
            case RectProperty.AnchoredPosY: Rect.AnchoredPosition = Rect.AnchoredPosition with { Y = value }; break;
            case RectProperty.ScaleX: Rect.Scale = Rect.Scale with { X = value }; break;
            case RectProperty.ScaleY: Rect.Scale = Rect.Scale with { Y = value }; break;
            case RectProperty.Rotation: Rect.EulerDegrees = Rect.EulerDegrees with { Z = value }; break;
        }
    }
}
