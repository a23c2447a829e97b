using System.Diagnostics.CodeAnalysis;

namespace Velkor.Collectibles;

/// <summary>The effects of one card, by the places on it where they show.</summary>
public sealed class CollectibleVfxModel(IEnumerable<VfxChannelDTO> channels)
{
    // a place that is named twice keeps what was named last
    readonly Dictionary<int, VfxChannelModel> vfxChannels =
        channels.Select(static channel => new VfxChannelModel(channel)).GroupBy(static channel => channel.Channel).ToDictionary(static same => same.Key, static same => same.Last());

    public bool HasVfx => vfxChannels.Count > 0;

    public bool TryGetChannel(int channel, [MaybeNullWhen(false)] out VfxChannelModel model) => vfxChannels.TryGetValue(channel, out model);
}

public sealed class VfxChannelModel(VfxChannelDTO dto)
{
    public int Channel => dto.Channel;
    public IReadOnlyList<VfxDataModel> VfxData { get; } = [.. (dto.VfxData ?? []).Select(data => new VfxDataModel(dto.Channel, data))];
}
