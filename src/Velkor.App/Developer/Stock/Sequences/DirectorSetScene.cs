namespace Velkor.UI;

/// <summary>The stage of a show: named layers that hold what the timelines move.</summary>
public sealed class DirectorSetScene : Component
{
    readonly Dictionary<string, SceneObject> layers = [];

    /// <summary>Makes a layer, above those made before.</summary>
    public SceneObject AddLayer(string key) => layers[key] = Owner.New(key);

    /// <summary>Moves an object onto a layer; it stays where it is seen.</summary>
    public void AttatchToLayer(SceneObject item, string key)
    {
        if (!layers.TryGetValue(key, out var layer)) GELog.LogError($"Could not find layer [{key}]!");
        item.SetParent(layer ?? Owner, keepWorldPlace: true);
    }
}
