using System.Numerics;

namespace Velkor.Pooling;

/// <summary>
/// Keeps things of the scene. Idle ones are switched off and wait under a node of their own, where they stood when they were handed in. One
/// that was destroyed meanwhile is never given out.
/// </summary>
public abstract class KeltaObjectPool<TObject, TTag> : ObjectPool<TObject, TTag> where TObject : class, ILiving where TTag : notnull
{
    readonly SceneObject? availableObjectsRoot;
    readonly Dictionary<TObject, TransformState> initialStates = new(ReferenceEqualityComparer.Instance);

    readonly record struct TransformState(Vector2 Position, float Z, Quaternion Rotation, Vector3 Scale);

    protected KeltaObjectPool(SceneObject? availableObjectsRoot, int maxCount) : base(maxCount)
    {
        this.availableObjectsRoot = availableObjectsRoot;
        if (availableObjectsRoot is null)
            AppRun.Current.Log.Error($"{GetType().Name.Split('`')[0]}<{typeof(TObject).Name}> initialized with null 'availableObjectsRoot'");
    }

    /// <summary>The scene object behind a thing that still exists.</summary>
    protected abstract SceneObject ObjectOf(TObject item);

    /// <summary>An idle thing, moved under a parent and switched on; its place there is the one that it was handed in with.</summary>
    public TObject? TryAcquireObject(SceneObject parent, TTag tag)
    {
        while (TryAcquireObject(tag) is { } item)
        {
            if (item.IsDestroyed)
            {
                DeleteObject(item);
                continue;
            }
            ObjectOf(item).SetParent(parent);
            ObjectOf(item).SetActive(true);
            return item;
        }
        return null;
    }

    public TObject? TryAcquireObject(Vector3 position, Quaternion rotation, Vector3 scale, SceneObject parent, TTag tag)
    {
        var item = TryAcquireObject(parent, tag);
        if (item is null) return null;
        var place = ObjectOf(item).Transform;
        (place.LocalPosition, place.Rotation, place.Scale) = (position, rotation, scale);
        return item;
    }

    public override bool AddAndAcquireObject(TObject item, TTag tag)
    {
        if (!base.AddAndAcquireObject(item, tag)) return false;
        var place = ObjectOf(item).Transform;
        initialStates[item] = new TransformState(place.AnchoredPosition, place.Z, place.Rotation, place.Scale);
        return true;
    }

    /// <summary>Takes a thing back. One that was destroyed is refused, and forgotten when it would be given out.</summary>
    public override bool ReleaseObject(TObject item)
    {
        if (!base.ReleaseObject(item) || item.IsDestroyed) return false;
        var owner = ObjectOf(item);
        owner.SetActive(false);
        owner.SetParent(availableObjectsRoot.Live() ?? owner.Stage.Root);
        var (place, initial) = (owner.Transform, initialStates[item]);
        (place.AnchoredPosition, place.Z, place.Rotation, place.Scale) = (initial.Position, initial.Z, initial.Rotation, initial.Scale);
        return true;
    }

    /// <summary>Forgets everything that no longer exists.</summary>
    public void RemoveDestroyedSceneObjects() => RemoveAll(static item => item.IsDestroyed);

    protected override void OnRemove(TObject item)
    {
        initialStates.Remove(item);
        base.OnRemove(item);
    }

    protected override void OnDelete(TObject item)
    {
        if (!item.IsDestroyed) ObjectOf(item).Destroy();
        base.OnDelete(item);
    }
}

/// <summary>Keeps scene objects.</summary>
public class KeltaObjectPool<TTag>(SceneObject? availableObjectsRoot, int maxCount = 0)
    : KeltaObjectPool<SceneObject, TTag>(availableObjectsRoot, maxCount) where TTag : notnull
{
    protected sealed override SceneObject ObjectOf(SceneObject item) => item;
}

/// <summary>Keeps components together with the scene objects that carry them.</summary>
public class ComponentPool<TObject, TTag>(SceneObject? availableObjectsRoot, int maxCount = 0)
    : KeltaObjectPool<TObject, TTag>(availableObjectsRoot, maxCount) where TObject : Component where TTag : notnull
{
    protected sealed override SceneObject ObjectOf(TObject item) => item.Owner;
}
