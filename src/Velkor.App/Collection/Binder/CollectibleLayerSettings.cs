using System.Text.Json;
using Velkor.DisplayableItems;

namespace Velkor.Collection;

/// <summary>Which signs cards wear in binders. People can put the signs away, and find them so after the next start.</summary>
public sealed class CollectibleLayerSettings : Singleton<CollectibleLayerSettings>
{
    static readonly PlayerPrefRecord<string> flagsEnabled = new("FlagsEnabled", "");
    static List<LayerType> All =>
        [LayerType.Count, LayerType.Type, LayerType.Status, LayerType.Need, LayerType.Boost, LayerType.Restricted, LayerType.Selection, LayerType.Remove];

    List<LayerType>? enabled;

    /// <summary>What stays when the signs are put away.</summary>
    public static IReadOnlyCollection<LayerType> Controls => [LayerType.Selection, LayerType.Remove];

    public IReadOnlyCollection<LayerType> GetCollectibleLayerTypes() => enabled ??=
        StoredJson.Read<List<LayerType>>(flagsEnabled.p_Value, "The stored signs of cards cannot be read, so all are shown:") ?? All;

    public void SaveCollectibleLayerTypes(IEnumerable<LayerType> types)
    {
        enabled = [.. types];
        flagsEnabled.p_Value = JsonSerializer.Serialize(enabled);
    }

    public void SetAllFlagsEnabled(bool isEnabled) => SaveCollectibleLayerTypes(isEnabled ? All : Controls);

    public bool GetAllFlagsEnabled() => GetCollectibleLayerTypes().Count > Controls.Count;
}
