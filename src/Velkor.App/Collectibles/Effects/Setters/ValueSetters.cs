using System.Numerics;

namespace Velkor.Collectibles;

public sealed class ShaderFloatSetter(string property) : ShaderSetter<float>(property)
{
    protected override float GetValue(VfxDataModel data) => AttributeKey is { } key && data.TryGetAttributeValue<float>(key, out var given) ? given : Value;
    protected override void Write(ShaderMaterial material, string property, float value) => material.SetFloat(property, value);
}

/// <summary>Reaches the shader as 0 or 1.</summary>
public sealed class ShaderBoolSetter(string property) : ShaderSetter<bool>(property)
{
    protected override bool GetValue(VfxDataModel data) => AttributeKey is { } key && data.TryGetAttributeValue<bool>(key, out var given) ? given : Value;
    protected override void Write(ShaderMaterial material, string property, bool value) => material.SetKeyword(property, value);
}

/// <summary>A colour of the effect's definition, or one that an option names, as in "#FF8000:1.5".</summary>
public sealed class ShaderColorSetter(string property) : ShaderSetter<Color>(property)
{
    /// <summary>Looked up when there is no option to look at.</summary>
    public VfxColorDataKey? DataKey { get; init; }

    protected override Color GetValue(VfxDataModel data) => VfxColors.Find(data, DataKey, AttributeKey) ?? Value;
    protected override void Write(ShaderMaterial material, string property, Color value) => material.SetColor(property, value);
}

/// <summary>Up to four numbers, from a text such as "0.5,1" or each from an option of its own. What is missing stands in the value.</summary>
public sealed class ShaderVectorSetter(string property) : ShaderSetter<Vector4>(property)
{
    /// <summary>The options for x, y, z and w; null where there is none.</summary>
    public IReadOnlyList<string?> PositionKeys { get; init; } = [];

    protected override Vector4 GetValue(VfxDataModel data)
    {
        var value = Value;
        if (AttributeKey is { } key && data.TryGetAttributeArray<float>(key, out var given))
            for (var i = 0; i < Math.Min(4, given!.Length); i++) value[i] = given[i];
        for (var i = 0; i < PositionKeys.Count; i++)
            if (PositionKeys[i] is { } own && data.TryGetAttributeValue<float>(own, out var number)) value[i] = number;
        return value;
    }

    protected override void Write(ShaderMaterial material, string property, Vector4 value) => material.SetVector(property, value);
}

/// <summary>A number that a word stands for.</summary>
public sealed class ShaderStringSelectionFloatSetter(string property) : ShaderSetter<float>(property)
{
    public required IReadOnlyDictionary<string, float> FloatList { get; init; }

    protected override float GetValue(VfxDataModel data) =>
        AttributeKey is { } key && data.TryGetAttributeValue<string>(key, out var word) && FloatList.TryGetValue(word ?? "", out var meant) ? meant : Value;

    protected override void Write(ShaderMaterial material, string property, float value) => material.SetFloat(property, value);
}

/// <summary>How the effect goes together with the card below it.</summary>
public sealed class ShaderBlendModeSetter() : ShaderSetter<ShaderBlendModeSetter.BlendMode>("_SrcBlend")
{
    public enum BlendMode { Ignore, Transparency, Add, Multiply, Multiply2X }

    // names are told apart by their letters' case, and a number is none
    protected override BlendMode GetValue(VfxDataModel data)
    {
        if (AttributeKey is not { } key || !data.TryGetAttributeValue<string>(key, out var name)) return Value;
        return Enum.GetValues<BlendMode>().FirstOrDefault(mode => $"{mode}" == name);
    }

    protected override void Write(ShaderMaterial material, string property, BlendMode value)
    {
        var (source, target) = value switch
        {
            BlendMode.Transparency => (5, 10),
            BlendMode.Add => (1, 1),
            BlendMode.Multiply => (2, 0),
            BlendMode.Multiply2X => (2, 3),
            _ => (-1, -1),
        };
        if (source < 0) return;
        material.SetFloat(property, source);
        material.SetFloat("_DstBlend", target);
    }
}

/// <summary>Lets the light on a card that lies flat wander with the tilt of the app: three angles, in radians.</summary>
public sealed class ShaderGyroSetter : BaseShaderSetter
{
    public float Speed { get; init; } = 1;

    public override bool FollowsGyro => true;

    public override Task<(bool Success, string? Error)> Apply(IReadOnlyList<ShaderMaterial> materials, CollectibleVfxData groupData, CancellationToken token) => Done;

    public override void SetterUpdate(IReadOnlyList<ShaderMaterial> materials, GyroscopeData gyroData)
    {
        var degrees = Angles.ToDegrees(Quaternion.Inverse(gyroData.calculatedAttitude));
        var offset = new Vector4(new Vector3(degrees.X, degrees.Y, -degrees.Z) * (Speed * MathF.PI / 180), 0);
        foreach (var material in materials) material.SetVector("_NormalOffset", offset);
    }
}

/// <summary>Colours as the data of effects names them.</summary>
static class VfxColors
{
    /// <summary>The colour that an option names, else that of the definition. None when neither says one.</summary>
    public static Color? Find(VfxDataModel data, VfxColorDataKey? dataKey, string? attributeKey)
    {
        if (attributeKey is not null && data.TryGetAttributeValue<string>(attributeKey, out var text) && !string.IsNullOrEmpty(text)) return ColorUtil.TryParseHtmlStringHDR(text);
        return dataKey is { } key && data.TryGetColor(key, out var color) ? color : null;
    }
}
