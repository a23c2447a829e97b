namespace Velkor.Engine;

/// <summary>A part of the picture that is switched on and off as a whole and may have a place of its own in the drawing order.</summary>
public sealed class Canvas : Component
{
    int? order;

    /// <summary>Draws this canvas after all with a smaller number, wherever it stands in the tree. Without one it is drawn in its place.</summary>
    public int? Order
    {
        get => order;
        set
        {
            if (order == value) return;
            order = value;
            Owner?.MarkTree();
        }
    }

    protected internal override void OnEnable() => Owner.MarkTree();
    protected internal override void OnDisable() => Owner.MarkTree();
}

/// <summary>Transparency and interaction for its object and all below.</summary>
public sealed class Group : Component
{
    float alpha = 1;
    bool interactable = true, blocksPointer = true, ignoresAbove;

    public float Alpha
    {
        get => alpha;
        set => Set(ref alpha, Math.Clamp(value, 0, 1));
    }

    /// <summary>Controls below look and act as switched off when this is false.</summary>
    public bool Interactable
    {
        get => interactable;
        set
        {
            if (interactable == value) return;
            interactable = value;
            TellWatchers();
        }
    }

    /// <summary>When false, the pointer falls through everything below.</summary>
    public bool BlocksPointer { get => blocksPointer; set => Set(ref blocksPointer, value); }

    /// <summary>Groups further up do not count for this one.</summary>
    public bool IgnoresAbove { get => ignoresAbove; set => Set(ref ignoresAbove, value); }

    void Set<T>(ref T field, T value) where T : IEquatable<T>
    {
        if (field.Equals(value)) return;
        field = value;
        Owner?.MarkTree();
    }

    protected internal override void OnEnable() => Refresh();
    protected internal override void OnDisable() => Refresh();

    void Refresh()
    {
        Owner.MarkTree();
        if (!interactable || ignoresAbove) TellWatchers();
    }

    void TellWatchers()
    {
        if (Owner is not { IsActive: true }) return;
        foreach (var watcher in Owner.GetAllBelow<IGroupWatcher>())
            if (watcher is Component { IsRunning: true }) Stage.Life.Guard(watcher, static w => w.OnGroupChanged());
    }

    /// <summary>Whether every group above an object, its own included, lets people act there.</summary>
    public static bool Allows(SceneObject item)
    {
        for (var at = item; at is not null; at = at.Parent)
        {
            if (at.Group is not { IsRunning: true } group) continue;
            if (!group.interactable) return false;
            if (group.ignoresAbove) return true;
        }
        return true;
    }
}

/// <summary>Told that a group above has begun or ceased to let people act.</summary>
public interface IGroupWatcher { void OnGroupChanged(); }

/// <summary>Cuts what lies below its object to the object's rectangle, or to a picture's shape.</summary>
public sealed class Mask : Component
{
    float radius;
    Picture? shape;

    public float Radius
    {
        get => radius;
        set
        {
            if (radius == value) return;
            radius = value;
            Owner?.MarkTree();
        }
    }

    /// <summary>Only where this picture is opaque is anything below seen. The mask takes the handle over.</summary>
    public Picture? Shape
    {
        get => shape;
        set
        {
            if (shape == value) return;
            shape?.Dispose();
            shape = value;
            Owner?.MarkTree();
        }
    }

    protected internal override void OnEnable() => Owner.MarkTree();
    protected internal override void OnDisable() => Owner.MarkTree();
    protected internal override void OnDestroy() => shape?.Dispose();

    internal bool Holds(System.Numerics.Vector2 point)
    {
        if (!Transform.HoldsLocal(point)) return false;
        if (radius <= 0) return true;
        var size = Transform.Size;
        var r = Math.Min(radius, Math.Min(size.X, size.Y) / 2);
        var fromMiddle = System.Numerics.Vector2.Abs(point - Transform.LowerLeft - size / 2) - size / 2 + new System.Numerics.Vector2(r);
        return fromMiddle.X <= 0 || fromMiddle.Y <= 0 || fromMiddle.LengthSquared() <= r * r;
    }
}
