namespace Velkor.UI;

/// <summary>Says how large the thing it stands on is, for others that adapt to it, such as the frame of a carousel to its cells.</summary>
public sealed class RectTransformEnhanceableValueReference : Component, IUpdated
{
    public float BaseValue { get; init; }

    /// <summary>What is added to the base value.</summary>
    public IReadOnlyList<RectTransformEnhanceableValueData> ReferenceValues { get; init; } = [];

    /// <summary>Told in the frame after the object has moved or changed its size.</summary>
    public Signal ValueModified { get; } = new();

    public void OnUpdate()
    {
        if (!Transform.HasChanged) return;
        Transform.HasChanged = false;
        ValueModified.Invoke();
    }
}
