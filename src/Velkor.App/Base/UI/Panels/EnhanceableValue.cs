namespace Velkor.UI;

/// <summary>
/// A number at level 0 and at level 1. What is measured of other objects is added to either end, as it is when it is asked for.
/// </summary>
public sealed class EnhanceableValue(float minValue, float maxValue)
{
    public float MinValue { get; set; } = minValue;
    public float MaxValue { get; set; } = maxValue;
    public IReadOnlyList<RectTransformEnhanceableValueData> MinData { get; set; } = [];
    public IReadOnlyList<RectTransformEnhanceableValueData> MaxData { get; set; } = [];

    /// <summary>Goes on beyond both ends, for curves that swing.</summary>
    public float GetValueAtLevel(float level) => float.Lerp(MinValue + MinData.Sum(Measure), MaxValue + MaxData.Sum(Measure), level);

    static float Measure(RectTransformEnhanceableValueData measure) => measure.Value;
}

public enum RectProperty { Width, Height, AnchoredPosX, AnchoredPosY, ScaleX, ScaleY, Rotation }

/// <summary>Something measured of an object, or the negative of it.</summary>
public sealed record RectTransformEnhanceableValueData(Transform Rect, RectProperty Property, bool Invert = false)
{
    public float Value => Invert ? -Measured : Measured;

    float Measured => Property switch
    {
        RectProperty.Width => Rect.Width,
        RectProperty.Height => Rect.Height,
        RectProperty.AnchoredPosX => Rect.AnchoredPosition.X,
        RectProperty.AnchoredPosY => Rect.AnchoredPosition.Y,
        RectProperty.ScaleX => Rect.Scale.X,
        RectProperty.ScaleY => Rect.Scale.Y,
        _ => Rect.EulerDegrees.Z,
    };
}
