namespace Velkor.Engine;

public sealed partial class SceneObject
{
    /// <summary>The first component of a class or interface on this object.</summary>
    public T? Get<T>() where T : class
    {
        foreach (var component in components)
            if (component is T found && !component.IsDestroyed) return found;
        return null;
    }

    /// <summary>The component, added when the object has none yet.</summary>
    public T GetOrAdd<T>() where T : Component, new() => Get<T>() ?? Add<T>();

    public IEnumerable<T> GetAll<T>() where T : class => components.OfType<T>();

    /// <summary>The first component on this object or below it, depth first.</summary>
    public T? GetBelow<T>(bool withInactive = false) where T : class
    {
        if (Get<T>() is { } own) return own;
        foreach (var child in children)
            if ((withInactive || child.activeSelf) && child.GetBelow<T>(withInactive) is { } found) return found;
        return null;
    }

    /// <summary>All components on this object and below it, depth first.</summary>
    public List<T> GetAllBelow<T>(bool withInactive = false) where T : class
    {
        var found = new List<T>();
        Collect(this);
        return found;

        void Collect(SceneObject at)
        {
            foreach (var component in at.components)
                if (component is T match) found.Add(match);
            foreach (var child in at.children)
                if (withInactive || child.activeSelf) Collect(child);
        }
    }

    /// <summary>The nearest component on this object or above it.</summary>
    public T? GetAbove<T>() where T : class
    {
        for (var at = this; at is not null; at = at.parent)
            if (at.Get<T>() is { } found) return found;
        return null;
    }

    /// <summary>A direct child by name, or a descendant by a path of names: "Header/Title".</summary>
    public SceneObject? Find(string path)
    {
        var at = this;
        foreach (var part in path.Split('/'))
        {
            at = at.children.Find(child => child.name == part);
            if (at is null) return null;
        }
        return at;
    }

    /// <summary>The first descendant with this name, depth first, inactive ones included.</summary>
    public SceneObject? FindBelow(string wanted)
    {
        foreach (var child in children)
        {
            if (child.name == wanted) return child;
            if (child.FindBelow(wanted) is { } found) return found;
        }
        return null;
    }

    public bool IsBelow(SceneObject other)
    {
        for (var at = this; at is not null; at = at.parent)
            if (at == other) return true;
        return false;
    }
}
