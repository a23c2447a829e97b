using System.Diagnostics.CodeAnalysis;

namespace Velkor.Collectibles;

/// <summary>All effects that cards can name. Another edition adds its own; what was known stays known.</summary>
public sealed class VfxManager : Singleton<VfxManager>
{
    readonly Dictionary<string, CollectibleVfxDefinitionModel> definitionMap = [];

    public void Initialize(IEnumerable<CollectibleVfxDefinitionDTO>? definitions)
    {
        foreach (var definition in definitions ?? []) definitionMap[definition.Id] = new CollectibleVfxDefinitionModel(definition);
    }

    public bool TryGetDefinition(string? id, [MaybeNullWhen(false)] out CollectibleVfxDefinitionModel model)
    {
        model = null;
        return id is not null && definitionMap.TryGetValue(id, out model);
    }
}
