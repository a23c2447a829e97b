using Velkor.Timeline.Value;
using static Velkor.Collectibles.CollectibleVfx;

namespace Velkor.Collectibles;

/// <summary>
/// Adds effects to a card for as long as a timeline celebrates it. The tracks below lead their values; bind them to this component.
/// </summary>
public sealed class CollectibleVfxGeneratorTrack : Component
{
    readonly VfxController generated = new();

    /// <summary>What is generated, and on which places of the card.</summary>
    public required VfxDataModelInitializer VfxData { get; init; }

    /// <summary>Makes the effects over a card. Values reach them once all have loaded.</summary>
    public async Task<(bool Success, string? Error)> Initialize(CollectibleModel? model, VfxViewData vfxViewData)
    {
        var result = await generated.AddEmbedded(vfxViewData, model, VfxData);
        SetActive(true);
        return result;
    }

    /// <summary>Shows or hides what was made.</summary>
    public void SetActive(bool active)
    {
        foreach (var channel in VfxData.Channels) generated.SetActive(channel, active);
    }

    public void Cleanup() => generated.Cleanup();

    protected override void OnDestroy() => Cleanup();

    void ForEach(Action<CollectibleVfx, int> act)
    {
        foreach (var vfx in generated.Effects)
            if (vfx.Channel is { } channel) act(vfx, channel);
    }

    public static ValueTrack<CollectibleVfxGeneratorTrack, float> MaterialFloat(string name, MaterialOptions material, string property) =>
        ValueTracks.Float<CollectibleVfxGeneratorTrack>(name, (track, value) => track.ForEach((vfx, channel) => vfx.SetMaterialFloat(channel, material, property, value)));

    public static ValueTrack<CollectibleVfxGeneratorTrack, Color> MaterialColor(string name, MaterialOptions material, string property) =>
        ValueTracks.Color<CollectibleVfxGeneratorTrack>(name, (track, value) => track.ForEach((vfx, channel) => vfx.SetMaterialColor(channel, material, property, value)));

    public static ValueTrack<CollectibleVfxGeneratorTrack, float> GraphicFloat(string name) =>
        ValueTracks.Float<CollectibleVfxGeneratorTrack>(name, static (track, value) => track.ForEach((vfx, channel) => vfx.SetGraphicFloat(channel, value)));

    public static ValueTrack<CollectibleVfxGeneratorTrack, Color> GraphicColor(string name) =>
        ValueTracks.Color<CollectibleVfxGeneratorTrack>(name, static (track, value) => track.ForEach((vfx, channel) => vfx.SetGraphicColor(channel, value)));

    public static ValueTrack<CollectibleVfxGeneratorTrack, float> ParticleFloat(string name) =>
        ValueTracks.Float<CollectibleVfxGeneratorTrack>(name, static (track, value) => track.ForEach((vfx, channel) => vfx.SetParticleFloat(channel, value)));

    public static ValueTrack<CollectibleVfxGeneratorTrack, Color> ParticleColor(string name) =>
        ValueTracks.Color<CollectibleVfxGeneratorTrack>(name, static (track, value) => track.ForEach((vfx, channel) => vfx.SetParticleColor(channel, value)));
}
