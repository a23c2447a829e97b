namespace Velkor.Engine;

/// <summary>A node of the scene tree: a name, a place, children and components.</summary>
public sealed partial class SceneObject : ILiving
{
    readonly List<SceneObject> children = [];
    readonly List<Component> components = [];
    SceneObject? parent;
    string name;
    bool activeSelf = true;

    internal SceneObject(Stage stage, string name, SceneObject? parent)
    {
        Stage = stage;
        this.name = name;
        Id = stage.NextObjectId();
        Transform = new Transform(this);
        if (parent is not null) Attach(parent);
    }

    /// <summary>Unique in the run.</summary>
    public int Id { get; }
    public Stage Stage { get; }
    public Transform Transform { get; }
    public SceneObject? Parent => parent;
    public IReadOnlyList<SceneObject> Children => children;
    public IReadOnlyList<Component> Components => components;
    public bool IsDestroyed { get; internal set; }
    internal bool IsDoomed { get; set; }
    internal List<SceneObject> ChildList => children;
    internal List<Component> ComponentList => components;

    public string Name
    {
        get => name;
        set => name = value;
    }

    /// <summary>The names from the root down, for logs and look-ups.</summary>
    public string Path => parent is null ? name : $"{parent.Path}/{name}";

    /// <summary>This object's own switch. It is seen and runs only when all its ancestors are active too.</summary>
    public bool ActiveSelf => activeSelf;

    /// <summary>Active in the whole hierarchy.</summary>
    public bool IsActive { get; private set; }

    public void SetActive(bool active)
    {
        if (activeSelf == active || IsDestroyed) return;
        activeSelf = active;
        RefreshActive();
    }

    /// <summary>Makes an empty child, drawn above its siblings.</summary>
    public SceneObject New(string childName) => new(Stage, childName, this);

    /// <summary>Adds a component. On an active object its creation and enable hooks run before this returns, unless a tree is being built.</summary>
    public T Add<T>() where T : Component, new() => Add(new T());

    public T Add<T>(T component) where T : Component
    {
        if (IsDestroyed) throw new InvalidOperationException($"'{Path}' was destroyed and takes no component.");
        component.Owner = this;
        AdoptLook(component);
        components.Add(component);
        Transform.Adopt(component);
        if (IsActive) Stage.Life.Wake(component);
        return component;
    }

    /// <summary>Moves this object under another parent, as its last child.</summary>
    public void SetParent(SceneObject newParent, bool keepWorldPlace = false)
    {
        if (newParent == parent) return;
        for (var above = newParent; above is not null; above = above.parent)
            if (above == this) throw new InvalidOperationException($"'{Path}' cannot go into its own descendant '{newParent.Path}'.");
        var place = keepWorldPlace ? Transform.WorldMatrix : default;
        Detach();
        Attach(newParent);
        if (keepWorldPlace) Transform.SetWorldMatrix(place);
    }

    /// <summary>The place among the siblings; later ones are drawn above.</summary>
    public int SiblingIndex
    {
        get => parent?.children.IndexOf(this) ?? 0;
        set
        {
            if (parent is null) return;
            var siblings = parent.children;
            var to = Math.Clamp(value, 0, siblings.Count - 1);
            if (siblings[to] == this) return;
            siblings.Remove(this);
            siblings.Insert(to, this);
            Drawing.MarkTree();
            parent.Transform.MarkLayout();
        }
    }

    public void MoveToFront() => SiblingIndex = int.MaxValue;
    public void MoveToBack() => SiblingIndex = 0;

    /// <summary>Removes this object and all below it at the end of the frame. Until then it is still there.</summary>
    public void Destroy() => Stage.Life.DestroyLater(this);

    /// <summary>Removes this object and all below it before this call returns.</summary>
    public void DestroyNow() => Stage.Life.DestroyNow(this);

    /// <summary>Removes everything below this object at the end of the frame. It is out of sight at once, so that others can take its place.</summary>
    public void Clear()
    {
        foreach (var child in children.ToArray())
        {
            child.SetActive(false);
            child.Destroy();
        }
    }

    internal void Attach(SceneObject newParent)
    {
        parent = newParent;
        newParent.children.Add(this);
        Transform.InvalidateSize();
        newParent.Transform.MarkLayout();
        Drawing.MarkTree();
        RefreshActive();
    }

    internal void Detach()
    {
        if (parent is null) return;
        parent.children.Remove(this);
        parent.Transform.MarkLayout();
        Drawing.MarkTree();
        parent = null;
    }

    /// <summary>Makes this object the root of the stage or of a scene that stands apart.</summary>
    internal void BecomeRoot() => RefreshActive();

    void RefreshActive()
    {
        var active = activeSelf && !IsDestroyed && (parent?.IsActive ?? true);
        if (active == IsActive) return;
        using (Stage.Life.Batch()) SpreadActive(active);
        Drawing.MarkTree();
        parent?.Transform.MarkLayout();
    }

    void SpreadActive(bool active)
    {
        if (IsActive == active) return;
        IsActive = active;
        // a hook may add or remove components and children while this goes on, or switch the object back
        for (var i = 0; i < components.Count && IsActive == active; i++)
        {
            if (active) Stage.Life.Wake(components[i]);
            else Stage.Life.Sleep(components[i]);
        }
        for (var i = 0; i < children.Count && IsActive == active;)
        {
            var child = children[i];
            if (child.activeSelf) child.SpreadActive(active);
            if (i < children.Count && children[i] == child) i++;
        }
    }

    public override string ToString() => Path;
}
