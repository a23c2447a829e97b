namespace Velkor.Collectibles;

/// <summary>
/// All that one effect on one card needs to know. It comes from the card, which names a definition and may change its values, or from a template.
/// </summary>
public sealed class VfxDataModel
{
    readonly VfxChannelDTO.VfxDataDTO? dto;
    readonly CollectibleVfxDefinitionModel? vfxDefinition;
    readonly Dictionary<VfxImageDataKey, VfxPicture> masks = [];

    public VfxDataModel(int channel, VfxChannelDTO.VfxDataDTO dto)
    {
        (this.dto, RenderLayer, Channel) = (dto, CollectibleVfx.RenderLayer.Main, channel);
        if (!VfxManager.Instance.TryGetDefinition(dto.Id, out vfxDefinition))
            GELog.LogError($"VfxDataModel.VfxDataModel() Failed to find vfx definition! This vfx id={dto.Id} will not show properly.");
        if (dto.Mask is not { Primary.Length: > 0 } mask) return;
        masks[VfxImageDataKey.Primary] = new VfxPicture(URLs.GetCollectibleVfxMaskUrl(mask.Primary), null);
        masks[VfxImageDataKey.Primary_T] = new VfxPicture(URLs.GetCollectibleVfxMaskUrl(mask.Primary_T), null);
    }

    public VfxDataModel(int channel, CollectibleVfxDefinitionModel definition, IEnumerable<VfxDataTexture2DPair>? masks = null)
    {
        (vfxDefinition, RenderLayer, Channel) = (definition, CollectibleVfx.RenderLayer.Overlay, channel);
        foreach (var pair in masks ?? []) CollectibleVfxDefinitionModel.AddOnce(this.masks, pair.Key, new VfxPicture(null, pair.Texture));
    }

    public CollectibleVfx.RenderLayer RenderLayer { get; set; }
    public int Channel { get; set; }

    /// <summary>None for an effect that is not known; such a one shows nothing.</summary>
    public string? Template => vfxDefinition?.Template;
    public float Intensity => vfxDefinition?.Intensity ?? 1;

    public bool TryGetColor(VfxColorDataKey key, out Color color)
    {
        color = Color.Clear;
        return vfxDefinition?.TryGetColor(key, out color) == true;
    }

    public bool TryGetImageSampler(VfxImageDataKey key, out VfxPicture sampler)
    {
        sampler = default;
        return vfxDefinition?.TryGetImageSampler(key, out sampler) == true;
    }

    public bool TryGetMask(VfxImageDataKey key, out VfxPicture mask)
    {
        if (masks.TryGetValue(key, out mask)) return true;
        mask = new VfxPicture("", null);
        return false;
    }

    /// <summary>What the card says counts before what the definition says, also when it cannot be read.</summary>
    public bool TryGetAttributeValue<T>(string key, out T? value, T? fallback = default)
    {
        value = fallback;
        if (vfxDefinition is null) return false;
        return IsOverridden(key) ? ConvertUtility.TryConvertValue(dto!.OverrideOptions, key, out value, fallback) : vfxDefinition.TryGetAttributeValue(key, out value, fallback);
    }

    /// <summary>Reads "0.5,1".</summary>
    public bool TryGetAttributeArray<T>(string key, out T[]? value, T[]? fallback = null)
    {
        value = fallback;
        if (vfxDefinition is null) return false;
        return IsOverridden(key) ? ConvertUtility.TryConvertStringToArray(dto!.OverrideOptions, key, out value, fallback) : vfxDefinition.TryGetAttributeArray(key, out value, fallback);
    }

    /// <summary>The address of a picture that is named by a value.</summary>
    public bool TryGetAttributeTextureUrl(string key, out string? url, string? fallback = null)
    {
        url = fallback;
        if (vfxDefinition is null) return false;
        if (IsOverridden(key) && ConvertUtility.TryConvertValue<string, object?>(dto!.OverrideOptions, key, out var own, null))
            url = URLs.VFXOPTION_OVERRRIDE_IMAGE_URL + own;
        else if (vfxDefinition.TryGetAttributeValue<string>(key, out var common))
            url = URLs.VFXOPTION_IMAGE_URL + common;
        else return false;
        return true;
    }

    bool IsOverridden(string key) => dto?.OverrideOptions.ContainsKey(key) == true;
}
