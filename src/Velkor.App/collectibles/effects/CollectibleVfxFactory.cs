using Velkor.Pooling;

namespace Velkor.Collectibles;

/// <summary>Lends effects to cards: by the template that the card's data names and the kind of place that they are to lie on.</summary>
public sealed class CollectibleVfxFactory : ComponentSingleton<CollectibleVfxFactory>
{
    readonly Dictionary<GameConfig.AppName, CollectibleVfxTemplateGroup> appVFXTemplateGroups = [];
    ComponentPool<CollectibleVfx, object>? objectPool;

    /// <summary>The effects that all editions share. An edition may have others in their place.</summary>
    public required CollectibleVfxTemplateGroup CommonVFXTemplateGroup { get; init; }

    public void ConfigAddAppTemplate(GameConfig.AppName app, CollectibleVfxTemplateGroup group)
    {
        if (!appVFXTemplateGroups.TryAdd(app, group)) GELog.LogError($"Attempting to add app template for app={app} but it has already been added! Only add 1 per app");
    }

    /// <summary>An effect below a parent. None, with a line in the log, when there is no template for it: the card then goes without.</summary>
    public CollectibleVfx? Create(string? vfxId, string pairingKey, SceneObject parent)
    {
        var key = (vfxId ?? "", pairingKey);
        var build = appVFXTemplateGroups.GetValueOrDefault(GameConfig.App)?.Find(key) ?? CommonVFXTemplateGroup.Find(key);
        if (build is null)
        {
            GELog.LogError($"{nameof(CollectibleVfxFactory)} failed to create VFX View object because VFX template is unknown! vfxId='{vfxId}' pairingKey='{pairingKey}' parent='{parent}'");
            return null;
        }
        objectPool ??= new ComponentPool<CollectibleVfx, object>(Owner, ConfigManager.Get(ConfigSection.Config, "VfxPoolSize", 6));
        objectPool.RemoveDestroyedSceneObjects();
        if (objectPool.TryAcquireObject(parent, build) is { } idle) return idle;
        var made = build(parent);
        objectPool.AddAndAcquireObject(made, build);
        return made;
    }

    public void Destroy(CollectibleVfx vfx)
    {
        if (vfx.IsDestroyed) return;
        vfx.Cleanup();
        if (objectPool?.ReleaseObject(vfx) != true) vfx.Owner.Destroy();
    }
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
