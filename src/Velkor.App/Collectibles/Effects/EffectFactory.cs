using Velkor.Pooling;

namespace Velkor.Collectibles;

/// <summary>Lends effects that are made from templates, and keeps some of those that come back. An edition of the app may have templates of its own.</summary>
public abstract class EffectFactory<TSelf, TEffect, TGroup> : ComponentSingleton<TSelf> where TSelf : Component where TEffect : Component where TGroup : class
{
    readonly Dictionary<GameConfig.AppName, TGroup> appVFXTemplateGroups = [];
    ComponentPool<TEffect, object>? objectPool;

    /// <summary>The effects that all editions share. An edition may have others in their place.</summary>
    public required TGroup CommonVFXTemplateGroup { get; init; }

    /// <summary>The setting for how many are kept.</summary>
    protected abstract string PoolSizeKey { get; }

    public void ConfigAddAppTemplate(GameConfig.AppName app, TGroup group)
    {
        if (!appVFXTemplateGroups.TryAdd(app, group)) GELog.LogError($"Attempting to add app template for app={app} but it has already been added! Only add 1 per app");
    }

    /// <summary>What a template is found by, first among those of the present edition.</summary>
    protected Func<SceneObject, TEffect>? Find(Func<TGroup, Func<SceneObject, TEffect>?> find) =>
        (appVFXTemplateGroups.GetValueOrDefault(GameConfig.App) is { } own ? find(own) : null) ?? find(CommonVFXTemplateGroup);

    protected TEffect Lend(Func<SceneObject, TEffect> build, SceneObject parent)
    {
        var mostKept = ConfigManager.Get(ConfigSection.Config, PoolSizeKey, 6);
        if (mostKept < 1) return build(parent);
        objectPool ??= new ComponentPool<TEffect, object>(Owner, mostKept);
        objectPool.RemoveDestroyedSceneObjects();
        if (objectPool.TryAcquireObject(parent, build) is { } idle) return idle;
        var made = build(parent);
        objectPool.AddAndAcquireObject(made, build);
        return made;
    }

    public void Destroy(TEffect effect)
    {
        if (effect.IsDestroyed) return;
        Clean(effect);
        if (objectPool?.ReleaseObject(effect) != true) effect.Owner.Destroy();
    }

    /// <summary>Has an effect forget the card that it was made ready for.</summary>
    protected abstract void Clean(TEffect effect);
}
