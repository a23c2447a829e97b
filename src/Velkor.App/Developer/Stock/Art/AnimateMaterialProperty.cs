using System.Numerics;

namespace Velkor.Art;

/// <summary>
/// Lets a timeline or an animator move a value of a shader: whatever sets one of its values writes that into all materials. What is already there is
/// not written again.
/// </summary>
public sealed class AnimateMaterialProperty : Component
{
    /// <summary>For tracks and clips that move it.</summary>
    public static readonly MotionProperty<AnimateMaterialProperty, float> Number = new(static of => of.FloatValue, static (of, value) => of.FloatValue = value);
    public static readonly MotionProperty<AnimateMaterialProperty, Color> Tint = new(static of => of.ColorValue, static (of, value) => of.ColorValue = value);

    const float Tolerance = 1e-10f;

    /// <summary>The name that the shader gives it.</summary>
    public required string Property { get; init; }

    /// <summary>Those that wear a material.</summary>
    public IReadOnlyList<Graphic> Graphics { get; init; } = [];

    /// <summary>Further materials, such as those of sheets.</summary>
    public IReadOnlyList<ShaderMaterial> Materials { get; init; } = [];

    public float FloatValue
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            Write(material => material.SetFloat(Property, value));
        }
    }

    public Vector4 VectorValue
    {
        get;
        set
        {
            if (Vector4.DistanceSquared(field, value) < Tolerance) return;
            field = value;
            Write(material => material.SetVector(Property, value));
        }
    }

    public Color ColorValue
    {
        get;
        set
        {
            if (Vector4.DistanceSquared(field.ToVector(), value.ToVector()) < Tolerance) return;
            field = value;
            Write(material => material.SetColor(Property, value));
        }
    }

    void Write(Action<ShaderMaterial> write)
    {
        foreach (var graphic in Graphics)
            if (graphic.Material is { } material) write(material);
        foreach (var material in Materials) write(material);
    }
}
