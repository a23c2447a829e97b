using Velkor.Core.PropertyField;
using Velkor.Textures;

namespace Velkor.Collectibles;

/// <summary>Shows a picture that an option names.</summary>
public sealed class VfxAttributeGraphicTexture(string attributeKey, params IReadOnlyList<Image> graphics) : CollectibleVfxAttribute
{
    (string Url, Picture Texture)? loaded;

    /// <summary>Shown when the data names none, or it cannot be had.</summary>
    public Picture? DefaultValue { get; init; }

    public override async Task<(bool Success, string? Error)> EvaluateAttributeAsync(CollectibleVfxData groupData, CancellationToken token)
    {
        if (groupData.VfxDataModel.TryGetAttributeTextureUrl(attributeKey, out var url) && await VfxPictures.Fetch(url!, groupData, token) is { } fetched) loaded = fetched;
        if (token.IsCancellationRequested) return (false, "Cancelled");
        if ((loaded?.Texture ?? DefaultValue) is not { } texture) return (false, $"There is no picture for '{attributeKey}'");
        foreach (var graphic in graphics) graphic.Picture = texture.Share();
        return (true, null);
    }

    public override void Cleanup()
    {
        foreach (var graphic in graphics) graphic.Picture = null;
        if (loaded is { } held) TextureManager.Existing.FreeTexture(held.Url, held.Texture);
        loaded = null;
    }
}

public sealed class VfxAttributeGraphicColor(params IReadOnlyList<Graphic> graphics) : CollectibleVfxAttribute
{
    public Color Color { get; init; } = Color.White;
    public VfxColorDataKey? DataKey { get; init; }
    public string? AttributeKey { get; init; }

    public override Task<(bool Success, string? Error)> EvaluateAttributeAsync(CollectibleVfxData groupData, CancellationToken token)
    {
        var color = VfxColors.Find(groupData.VfxDataModel, DataKey, AttributeKey) ?? Color;
        foreach (var graphic in graphics) graphic.Color = color;
        return Done;
    }
}

/// <summary>Shows values of the card itself in the effect.</summary>
public sealed class VfxAttributeCollectibleModel(PropertyFieldEvaluatorGroup<CollectibleModel.Property> propertyGroup) : CollectibleVfxAttribute
{
    public override Task<(bool Success, string? Error)> EvaluateAttributeAsync(CollectibleVfxData groupData, CancellationToken token) =>
        groupData.Model is { } model ? propertyGroup.Evaluate(model) : Done;

    public override void Cleanup() => propertyGroup.Cleanup();
}
