namespace Velkor.Collectibles;

/// <summary>
/// Effects that the template of a face brings with it, whatever card it shows. The card may change their colours, pictures and values before they are
/// made; with the next card they are as authored again.
/// </summary>
public sealed class EmbeddedVfx : Component
{
    VfxDataModelInitializer? changed;

    public VfxDataModelInitializer? EmbeddedVfxData { get; init; }

    /// <summary>What is to be made for the present card; see <see cref="VfxController.AddEmbedded"/>.</summary>
    public VfxDataModelInitializer? Data => changed ?? EmbeddedVfxData;

    /// <summary>Puts other effects in the place of the authored ones.</summary>
    public void SetData(VfxDataModelInitializer data) => changed = data;

    public void SetColor(VfxColorDataKey key, Color color) => Change(data => data with { Colors = With(data.Colors, key, color) });
    public void SetMask(VfxImageDataKey key, Picture? mask) => Change(data => data with { Masks = With(data.Masks, key, mask) });

    /// <summary>A number, a flag, a text, a colour or a picture.</summary>
    public void SetAttribute(string key, object? value) => Change(data => data with { Attributes = With(data.Attributes, key, value) });

    /// <summary>Goes back to what was authored.</summary>
    public void Cleanup() => changed = null;

    void Change(Func<VfxDataModelInitializer, VfxDataModelInitializer> change)
    {
        if (Data is { } data) changed = change(data);
    }

    static Dictionary<TKey, TValue> With<TKey, TValue>(IReadOnlyDictionary<TKey, TValue> table, TKey key, TValue value) where TKey : notnull =>
        new(table) { [key] = value };
}

/// <summary>The effects that a template brings: each of the named ones on each of the places, all with the same values.</summary>
public sealed record VfxDataModelInitializer(IReadOnlyList<int> Channels, IReadOnlyList<string> PairingKeys, IReadOnlyList<string> TemplateIds)
{
    public float Intensity { get; init; } = 0.7f;
    public IReadOnlyDictionary<VfxColorDataKey, Color> Colors { get; init; } = new Dictionary<VfxColorDataKey, Color>();
    public IReadOnlyDictionary<VfxImageDataKey, Picture?> Masks { get; init; } = new Dictionary<VfxImageDataKey, Picture?>();

    /// <summary>What the backend would say under "options". Lists of numbers are texts here as well: "0.5,1".</summary>
    public IReadOnlyDictionary<string, object?> Attributes { get; init; } = new Dictionary<string, object?>();

    public bool IsComplete => Channels.Count > 0 && PairingKeys.Count > 0 && TemplateIds.Count > 0;

    /// <summary>The effects for a place: one of each template, or none.</summary>
    public IEnumerable<VfxDataModel> GetModels(int channel, string pairingKey) =>
        Channels.Contains(channel) && PairingKeys.Contains(pairingKey) ? TemplateIds.Select(id => GetModel(channel, id)) : [];

    VfxDataModel GetModel(int channel, string templateId)
    {
        var definition = new CollectibleVfxDefinitionModel(templateId, Intensity, Colors.Select(static pair => new VfxDataColorPair(pair.Key, pair.Value)),
            attributeValues: new Dictionary<string, object?>(Attributes));
        return new VfxDataModel(channel, definition, Masks.Select(static pair => new VfxDataTexture2DPair(pair.Key, pair.Value)));
    }

    public override string ToString() => $"Channels = [{string.Join(", ", Channels)}], PairingKeys = [{string.Join(", ", PairingKeys)}], TemplateIds = [{string.Join(", ", TemplateIds)}]";
}
