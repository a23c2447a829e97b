namespace Velkor.Engine;

/// <summary>
/// Runs the hooks of components in their order. Inside a batch the hooks wait and then run in groups by kind: every "created" before any
/// "enabled". A failure in one component is logged with its name and the rest goes on.
/// </summary>
sealed class Life(Stage stage, RunLog log)
{
    readonly List<Component> waking = [];
    readonly List<Component> starting = [];
    readonly List<SceneObject> doomed = [];
    readonly List<Component> doomedComponents = [];
    readonly BatchEnd end = new();
    int depth;

    /// <summary>Holds the hooks back until the outermost batch is disposed.</summary>
    public IDisposable Batch()
    {
        depth++;
        end.Owner = this;
        return end;
    }

    public void Wake(Component component)
    {
        if (component.IsDestroyed) return;
        waking.Add(component);
        if (depth == 0) WakeAll();
    }

    void WakeAll()
    {
        // hooks may build and activate further things: those form batches of their own, inside this call
        if (waking.Count == 0) return;
        var group = waking.ToArray();
        waking.Clear();
        foreach (var component in group)
        {
            if (component.State.HasFlag(LifeState.Created) || component.IsDestroyed || !component.Owner.IsActive) continue;
            component.State |= LifeState.Created;
            Guard(component, static c => c.OnCreate());
        }
        foreach (var component in group)
        {
            if (!component.Enabled || component.IsRunning || component.IsDestroyed || !component.Owner.IsActive) continue;
            component.State |= LifeState.Running;
            stage.Enlist(component);
            Guard(component, static c => c.OnEnable());
            if (component is ISizeWatcher && !component.IsDestroyed) component.Transform.TellMissedSize();
            if ((component.State & (LifeState.Started | LifeState.Starting)) != 0) continue;
            component.State |= LifeState.Starting;
            starting.Add(component);
        }
    }

    public void Sleep(Component component)
    {
        if (!component.IsRunning) return;
        component.State &= ~LifeState.Running;
        stage.Delist(component);
        Guard(component, static c => c.EndActive());
        Guard(component, static c => c.OnDisable());
    }

    /// <summary>The start hooks of components that run now for the first time.</summary>
    public void StartNew()
    {
        if (starting.Count == 0) return;
        var group = starting.ToArray();
        starting.Clear();
        foreach (var component in group)
        {
            component.State &= ~LifeState.Starting;
            // a component that was switched off meanwhile is enlisted again when it wakes
            if (!component.IsRunning || component.State.HasFlag(LifeState.Started)) continue;
            component.State |= LifeState.Started;
            Guard(component, static c => c.OnStart());
        }
    }

    public void DestroyLater(SceneObject item)
    {
        if (item.IsDoomed || item.IsDestroyed) return;
        item.IsDoomed = true;
        doomed.Add(item);
    }

    public void DestroyLater(Component component)
    {
        if ((component.State & (LifeState.Doomed | LifeState.Destroyed)) != 0) return;
        component.State |= LifeState.Doomed;
        doomedComponents.Add(component);
    }

    public void RemoveDoomed()
    {
        for (var i = 0; i < doomedComponents.Count; i++) Remove(doomedComponents[i]);
        doomedComponents.Clear();
        for (var i = 0; i < doomed.Count; i++) DestroyNow(doomed[i]);
        doomed.Clear();
    }

    public void DestroyNow(SceneObject item)
    {
        if (item.IsDestroyed) return;
        item.SetActive(false);
        End(item);
        item.Detach();
    }

    void End(SceneObject item)
    {
        item.IsDestroyed = true;
        while (item.ChildList.Count > 0)
        {
            var child = item.ChildList[^1];
            item.ChildList.RemoveAt(item.ChildList.Count - 1);
            End(child);
        }
        foreach (var component in item.ComponentList.ToArray()) End(component);
    }

    void Remove(Component component)
    {
        if (component.IsDestroyed) return;
        End(component);
        component.Owner.ComponentList.Remove(component);
        component.Owner.Transform.Forget(component);
        component.Owner.ForgetLook(component);
    }

    void End(Component component)
    {
        if (component.IsDestroyed) return;
        Sleep(component);
        component.State |= LifeState.Destroyed;
        Guard(component, static c => c.EndAlive());
        if (component.State.HasFlag(LifeState.Created)) Guard(component, static c => c.OnDestroy());
    }

    /// <summary>Calls into a component so that its failure stays its own.</summary>
    public void Guard<T>(T component, Action<T> call) where T : class
    {
        try
        {
            call(component);
        }
        catch (Exception exception)
        {
            log.Exception(exception, $"{component} failed.");
        }
    }

    sealed class BatchEnd : IDisposable
    {
        public Life Owner = null!;

        public void Dispose()
        {
            if (--Owner.depth == 0) Owner.WakeAll();
        }
    }
}
