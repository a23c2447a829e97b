using Velkor.InspectMode;

namespace Velkor.Collectibles;

/// <summary>
/// One effect that lies over a face of a card. Its template says what it consists of and which values of the card's data shape it; it is set up for one
/// card, given back, and set up for another. What a card has changed of it is gone then.
/// </summary>
public sealed class CollectibleVfx : Component
{
    /// <summary>Where an effect lies in the stack of a card's looks.</summary>
    public enum RenderLayer { Main = 1, Overlay = 2 }

    /// <summary>By what name timelines and attributes reach the looks of an effect.</summary>
    public enum MaterialOptions { SurfaceMaterial, PrimaryMaterial, SecondaryMaterial }

    readonly Dictionary<MaterialOptions, (ShaderMaterial Authored, Graphic[] Surfaces)> authored = [];
    readonly Dictionary<MaterialOptions, ShaderMaterial> materials = [];
    CancellationTokenSource? setup;

    /// <summary>What was coloured from outside, with the colours that it had before.</summary>
    readonly Dictionary<Graphic, Color> tinted = [];

    /// <summary>What the data does to the effect, in this order.</summary>
    public IReadOnlyList<CollectibleVfxAttribute> AttributesSequence { get; init; } = [];

    /// <summary>Pictures and other graphics whose colour can be changed from outside.</summary>
    public IReadOnlyList<Graphic> Graphics { get; init; } = [];

    /// <summary>Sprays whose colour can be changed from outside.</summary>
    public IReadOnlyList<Particles> Sprays { get; init; } = [];

    /// <summary>Whether there is something to be touched.</summary>
    public bool HasInspectInteraction { get; init; }

    /// <summary>None while it is set up for no card.</summary>
    public int? Channel { get; private set; }

    /// <summary>Draws surfaces with a material. Each card gets a copy of it.</summary>
    public CollectibleVfx Cover(MaterialOptions key, ShaderMaterial material, params Graphic[] surfaces)
    {
        authored.Add(key, (material, surfaces));
        return this;
    }

    /// <summary>
    /// Shapes the effect after a card's data. It stays hidden until <see cref="SetActive"/>. One that cannot be set up says so in the log and never shows:
    /// the card is then seen without it.
    /// </summary>
    public async Task<(bool Success, string? Error)> Initialize(VfxView view, CollectibleModel? model, VfxDataModel vfxDataModel, CancellationToken token)
    {
        Cleanup();
        Owner.SetActive(false);
        var own = setup = CancellationTokenSource.CreateLinkedTokenSource(token);
        foreach (var (key, (material, _)) in authored) Wear(key, material.Copy());
        var result = await Evaluate(new CollectibleVfxData(this, view, model, vfxDataModel), own.Token);
        if (own.IsCancellationRequested) return (false, "Cancelled");
        if (!result.Success)
        {
            GELog.LogError($"The effect '{vfxDataModel.Template}' of '{model?.FullName}' cannot be set up: {result.Error}");
            Cleanup();
            return result;
        }
        foreach (var material in materials.Values) material.SetFloat("_Intensity", vfxDataModel.Intensity);
        Channel = vfxDataModel.Channel;
        return result;
    }

    async Task<(bool Success, string? Error)> Evaluate(CollectibleVfxData data, CancellationToken token)
    {
        try
        {
            foreach (var attribute in AttributesSequence)
            {
                var result = await attribute.EvaluateAttributeAsync(data, token);
                if (!result.Success || token.IsCancellationRequested) return result;
            }
            return (true, null);
        }
        catch (Exception exception) when (exception is InvalidOperationException or FormatException or ArgumentException)
        {
            return (false, exception.Message);
        }
    }

    /// <summary>Forgets the card.</summary>
    public void Cleanup()
    {
        if (setup is null) return;
        setup.Cancel();
        (setup, Channel) = (null, null);
        foreach (var attribute in AttributesSequence) attribute.Cleanup();
        foreach (var spray in Sprays) spray.Clear();
        foreach (var (key, material) in materials)
        {
            foreach (var surface in authored[key].Surfaces) surface.Material = null;
            material.Dispose();
        }
        materials.Clear();
        foreach (var (graphic, color) in tinted) graphic.Color = color;
        tinted.Clear();
    }

    internal ShaderMaterial GetMaterial(MaterialOptions key) => materials[key];

    /// <summary>Puts another material in the place of the one that the surfaces have. The effect takes it over.</summary>
    internal void Wear(MaterialOptions key, ShaderMaterial material)
    {
        if (materials.Remove(key, out var worn)) worn.Dispose();
        materials[key] = material;
        foreach (var surface in authored[key].Surfaces) surface.Material = material;
    }

    internal Routine Start(Func<CancellationToken, Task> routine) => RunWhileActive(routine);

    // What follows comes from outside, by channel: from the view that shows the card, or from a timeline.

    public void SetActive(int channel, bool active)
    {
        if (channel == Channel) Owner.SetActive(active);
    }

    public void SetMaterialFloat(int channel, MaterialOptions key, string property, float value)
    {
        if (channel == Channel && materials.TryGetValue(key, out var material)) material.SetFloat(property, value);
    }

    public void SetMaterialColor(int channel, MaterialOptions key, string property, Color color)
    {
        if (channel == Channel && materials.TryGetValue(key, out var material)) material.SetColor(property, color);
    }

    public void SetGraphicFloat(int channel, float alpha) => Tint(channel, Graphics, color => color.WithAlpha(alpha));
    public void SetGraphicColor(int channel, Color color) => Tint(channel, Graphics, _ => color);
    public void SetParticleFloat(int channel, float alpha) => Tint(channel, Sprays, color => color.WithAlpha(alpha));
    public void SetParticleColor(int channel, Color color) => Tint(channel, Sprays, _ => color);

    void Tint(int channel, IReadOnlyList<Graphic> graphics, Func<Color, Color> change)
    {
        if (channel != Channel) return;
        foreach (var graphic in graphics)
        {
            tinted.TryAdd(graphic, graphic.Color);
            graphic.Color = change(graphic.Color);
        }
    }

    public bool HasInteractionLayer(InteractionLayer layer) => layer == InteractionLayer.Vfx && HasInspectInteraction;

    public void EnableInteraction(InteractionLayer layer, bool enable)
    {
        if (!HasInteractionLayer(layer)) return;
        foreach (var attribute in AttributesSequence) attribute.EnableInteraction(enable);
    }

    protected override void OnDestroy()
    {
        Cleanup();
        foreach (var (material, _) in authored.Values) material.Dispose();
    }
}

/// <summary>What the attributes of an effect work with: the effect, the place it lies on, and the card.</summary>
/// <param name="Model">None where an effect is shown without a card.</param>
public sealed record CollectibleVfxData(CollectibleVfx Vfx, VfxView View, CollectibleModel? Model, VfxDataModel VfxDataModel);

/// <summary>One thing that a card's data does to an effect.</summary>
public abstract class CollectibleVfxAttribute
{
    public abstract Task<(bool Success, string? Error)> EvaluateAttributeAsync(CollectibleVfxData groupData, CancellationToken token);

    /// <summary>Lets people touch the effect, or not.</summary>
    public virtual void EnableInteraction(bool enable) { }

    /// <summary>Ends what goes on, and gives back what was fetched.</summary>
    public virtual void Cleanup() { }

    protected static Task<(bool Success, string? Error)> Done => TaskUtility.Done;
}
