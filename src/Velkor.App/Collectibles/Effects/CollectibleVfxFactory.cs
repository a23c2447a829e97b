namespace Velkor.Collectibles;

/// <summary>Lends effects to cards: by the template that the card's data names and the kind of place that they are to lie on.</summary>
public sealed class CollectibleVfxFactory : EffectFactory<CollectibleVfxFactory, CollectibleVfx, CollectibleVfxTemplateGroup>
{
    protected override string PoolSizeKey => "VfxPoolSize";

    /// <summary>An effect below a parent. None, with a line in the log, when there is no template for it: the card then goes without.</summary>
    public CollectibleVfx? Create(string? vfxId, string pairingKey, SceneObject parent)
    {
        if (Find(group => group.Find((vfxId ?? "", pairingKey))) is { } build) return Lend(build, parent);
        GELog.LogError($"{nameof(CollectibleVfxFactory)} failed to create VFX View object because VFX template is unknown! vfxId='{vfxId}' pairingKey='{pairingKey}' parent='{parent}'");
        return null;
    }

    protected override void Clean(CollectibleVfx effect) => effect.Cleanup();
}

/// <summary>The templates of effects, by their names and the kinds of places that each is made for.</summary>
public sealed class CollectibleVfxTemplateGroup
{
    readonly Dictionary<(string VfxTemplateId, string PairingKey), Func<SceneObject, CollectibleVfx>> vfxMap = [];

    /// <param name="build">Makes the effect below its parent, which has the size of a face.</param>
    public CollectibleVfxTemplateGroup Add(string vfxTemplateId, Func<SceneObject, CollectibleVfx> build, params IEnumerable<string> pairingKeys)
    {
        foreach (var key in pairingKeys) vfxMap.Add((vfxTemplateId, key), build);
        return this;
    }

    internal Func<SceneObject, CollectibleVfx>? Find((string VfxTemplateId, string PairingKey) key) => vfxMap.GetValueOrDefault(key);
}
