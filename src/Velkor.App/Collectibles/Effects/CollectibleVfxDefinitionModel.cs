/*
 * Holds what one effect is set up from: template name, intensity, and tables of colours, pictures
 * and free values. One constructor reads a backend DTO, the other takes values that the app
 * already has, and both fill the same tables, so readers need not know the source. The tables are
 * filled during construction, and the TryGet methods then look keys up in them. Free values stay
 * untyped until a reader asks for a type.
 */
namespace Velkor.Collectibles;

public enum VfxColorDataKey { Primary }

/// <summary>
/// The DTO constructor fills Primary alone; Primary_T can come in through the template constructor.
/// </summary>
public enum VfxImageDataKey { Primary, Primary_T }

/// <summary>A picture of an effect: the address of one that is fetched, or one that is there already.</summary>
public readonly record struct VfxPicture(string? Url, Picture? Texture);

public sealed record VfxDataColorPair(VfxColorDataKey Key, Color Color);

public sealed record VfxDataTexture2DPair(VfxImageDataKey Key, Picture? Texture);

/// <summary>An effect with its colours, pictures and values: from the backend, or as a template of the app stores it.</summary>
public sealed class CollectibleVfxDefinitionModel
{
    /// <summary>
    /// Lazy, so a backend colour text is parsed at the first TryGetColor and the result is kept.
    /// </summary>
    readonly Dictionary<VfxColorDataKey, Lazy<Color>> colors = [];
    readonly Dictionary<VfxImageDataKey, VfxPicture> imageSamplers = [];
    readonly IDictionary<string, object?> attributeValues;

    /// <summary>
    /// Without a DTO the template is null, the intensity 0 and each table empty.
    /// </summary>
    public CollectibleVfxDefinitionModel(CollectibleVfxDefinitionDTO? dto)
    {
        (Template, Intensity) = (dto?.Template, dto?.Intensity ?? 0);
        // A missing or empty text adds no entry, so TryGetColor answers false instead of parsing
        // it.
        if (dto?.Color?.Primary is { Length: > 0 } color) colors[VfxColorDataKey.Primary] = new(() => ColorUtil.TryParseHtmlStringHDR(color));
        if (dto?.ImageSampler?.Primary is { Length: > 0 } sampler)
            imageSamplers[VfxImageDataKey.Primary] = new VfxPicture(URLs.GetVfxDefinitionImageSamplerUrl(sampler), null);
        attributeValues = dto is null ? new Dictionary<string, object?>() : new Dictionary<string, object?>(dto.Options);
    }

    /// <param name="attributeValues">Not copied: later changes of the table hold for the effect, too.</param>
    public CollectibleVfxDefinitionModel(string template, float intensity, IEnumerable<VfxDataColorPair>? colors = null,
        IEnumerable<VfxDataTexture2DPair>? imageSamplers = null, IDictionary<string, object?>? attributeValues = null)
    {
        (Template, Intensity, this.attributeValues) = (template, intensity, attributeValues ?? new Dictionary<string, object?>());
        foreach (var pair in colors ?? []) AddOnce(this.colors, pair.Key, new Lazy<Color>(pair.Color));
        foreach (var pair in imageSamplers ?? []) AddOnce(this.imageSamplers, pair.Key, new VfxPicture(null, pair.Texture));
    }

    public string? Template { get; }
    public float Intensity { get; }

    public bool TryGetColor(VfxColorDataKey key, out Color color)
    {
        var isKnown = colors.TryGetValue(key, out var found);
        // An unknown key leaves found null, which gives Color.Clear; reading Value is what runs a
        // pending parse.
        color = found?.Value ?? Color.Clear;
        return isKnown;
    }

    public bool TryGetImageSampler(VfxImageDataKey key, out VfxPicture sampler) => imageSamplers.TryGetValue(key, out sampler);

    public bool TryGetAttributeValue<T>(string key, out T? value, T? fallback = default) =>
        ConvertUtility.TryConvertValue(attributeValues, key, out value, fallback);

    public bool TryGetAttributeArray<T>(string key, out T[]? value, T[]? fallback = null) =>
        ConvertUtility.TryConvertStringToArray(attributeValues, key, out value, fallback);

    /// <summary>
    /// The first value wins: for Primary red, then Primary blue, red stays and a warning is logged.
    /// </summary>
    internal static void AddOnce<TKey, TValue>(Dictionary<TKey, TValue> table, TKey key, TValue value) where TKey : notnull
    {
        if (!table.TryAdd(key, value)) GELog.LogWarning($"Key already exists! {key}");
    }
}
