using Velkor.Core.Art;

namespace Velkor.Core.PropertyField;

/// <summary>Picks a picture by key.</summary>
public sealed class ImageSpriteMapPropertyField : PropertyField
{
    public required IReadOnlyList<Image> Images { get; init; }
    public Picture? DefaultSprite { get; init; }
    public KeyTable<Picture> Lookup { get; init; } = new();

    public override Task<(bool Success, string? Error)> SetValue(object? value)
    {
        if ((Lookup[TextOf(value)] ?? DefaultSprite) is not { } sprite) return MissedKey(value);
        foreach (var image in Images) image.Picture = sprite.Share();
        return Done;
    }
}

/// <summary>Picks a shader for graphics by key: pictures, labels, the planes of an effect.</summary>
public sealed class MaterialMapPropertyField : PropertyField
{
    public required IReadOnlyList<Graphic> Graphics { get; init; }
    public ShaderMaterial? DefaultMaterial { get; init; }
    public KeyTable<ShaderMaterial> Lookup { get; init; } = new();

    public override Task<(bool Success, string? Error)> SetValue(object? value)
    {
        if ((Lookup[TextOf(value)] ?? DefaultMaterial) is not { } material) return MissedKey(value);
        foreach (var graphic in Graphics) graphic.Material = material;
        return Done;
    }
}

/// <summary>Sets a part of the view between its two states by key.</summary>
public sealed class EnhanceableValueMapPropertyField : PropertyField
{
    public required UI.Enhanceable Enhanceable { get; init; }
    public float DefaultValue { get; init; }
    public KeyTable<float> Lookup { get; init; } = new();

    public override Task<(bool Success, string? Error)> SetValue(object? value)
    {
        var key = TextOf(value);
        Enhanceable.Enhance(Lookup.Has(key) ? Lookup[key] : DefaultValue);
        return Done;
    }
}

/// <summary>Fires a trigger of an animator by key. On a hidden object it waits until that is seen.</summary>
public sealed class AnimatorTriggerPropertyField : PropertyField
{
    string? enableTrigger;

    public required Animator Animator { get; init; }
    public string DefaultValue { get; init; } = "";
    public KeyTable<string> Lookup { get; init; } = new();

    public override Task<(bool Success, string? Error)> SetValue(object? value)
    {
        var trigger = Lookup[TextOf(value)] ?? DefaultValue;
        if (trigger == "") return Failed(null);
        SetTrigger(trigger);
        return Done;
    }

    public void SetTrigger(string trigger)
    {
        enableTrigger = Owner.IsActive ? null : trigger;
        if (Owner.IsActive) Animator.SetTrigger(trigger);
    }

    protected override void OnEnable()
    {
        if (enableTrigger is { } trigger) SetTrigger(trigger);
    }
}

/// <summary>Says by key which triggers a part of the view may fire later.</summary>
public sealed class AnimatorTriggerGroupMapPropertyField : PropertyField
{
    public required AnimatorTriggerGroup AnimatorTriggerGroup { get; init; }
    public IReadOnlyList<NameId> DefaultValues { get; init; } = [];
    public KeyTable<IReadOnlyList<NameId>> Lookup { get; init; } = new();

    public override Task<(bool Success, string? Error)> SetValue(object? value)
    {
        AnimatorTriggerGroup.SetTriggers(Lookup[TextOf(value)] ?? DefaultValues);
        return Done;
    }
}
