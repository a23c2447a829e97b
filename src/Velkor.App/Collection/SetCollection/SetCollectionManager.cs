namespace Velkor.SetCollection;

/// <summary>The way to a set, from wherever one is named.</summary>
public static class SetCollectionManager
{
    public static void OpenSetDetails(SetModel set) => Open(new(set.Id) { Set = set }, clearStack: false);

    /// <param name="waveId">The wave to begin with.</param>
    /// <param name="variantId">The list of that wave to begin with.</param>
    public static void OpenSetDetails(string setId, string? waveId = null, string? variantId = null, bool clearStack = false) =>
        Open(new(setId, waveId ?? "", variantId ?? ""), clearStack);

    static void Open(SetDetailInitializationData data, bool clearStack) => Navigator.Open(LayoutDefinitions.GetSetDetailScreen(data), clearStack: clearStack);
}
