namespace Velkor.Pooling;

/// <summary>Lends copies of one template and keeps those that come back.</summary>
public sealed class SceneObjectPool : Component
{
    // one template at a time, so one tag
    const int Tag = 0;

    KeltaObjectPool<int> pool = null!;

    /// <summary>Where idle copies wait.</summary>
    public required SceneObject Storage { get; init; }

    /// <summary>What new copies are made from.</summary>
    public required SceneObject Template { get; set; }

    /// <summary>The most idle copies to keep; zero for any number.</summary>
    public int MaxPoolCount { get; init; } = 10;

    /// <summary>How many copies are made before the first is asked for.</summary>
    public int InitialPoolCount { get; init; }

    /// <summary>How many copies are idle.</summary>
    public int Count => pool.Count;

    protected override void OnCreate()
    {
        pool = new KeltaObjectPool<int>(Storage);
        Init(InitialPoolCount, MaxPoolCount);
    }

    /// <summary>Sets the maximum anew, makes idle copies up to a count, and may change what later copies are made from.</summary>
    public void Init(int initialPoolCount, int maxPoolCount, SceneObject? objectToPool = null)
    {
        pool.MaxCount = maxPoolCount;
        Template = objectToPool ?? Template;
        var made = new List<SceneObject>();
        for (var count = pool.Count; count < Math.Min(maxPoolCount, initialPoolCount); count++) made.Add(Make(Storage));
        foreach (var copy in made) ReturnToPool(copy);
    }

    public SceneObject GetSceneObject(SceneObject parent) => pool.TryAcquireObject(parent, Tag) ?? Make(parent);

    /// <summary>Gives a copy back. One that there is no room for is destroyed.</summary>
    public void ReturnToPool(SceneObject item)
    {
        if (!pool.ReleaseObject(item)) item.Live()?.Destroy();
        pool.RemoveDestroyedSceneObjects();
    }

    SceneObject Make(SceneObject parent)
    {
        var copy = Template.Copy(parent);
        pool.AddAndAcquireObject(copy, Tag);
        return copy;
    }
}
