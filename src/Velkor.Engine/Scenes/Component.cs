using System.Diagnostics.CodeAnalysis;

namespace Velkor.Engine;

/// <summary>
/// A piece of behaviour or looks on a scene object. The hooks come in this order: created (at once on an active object, else at its first
/// activation), enabled, started before its first frame, disabled, destroyed. What is needed in every frame is asked for with
/// <see cref="IUpdated"/>, <see cref="ILateUpdated"/> or <see cref="IAnimated"/>.
/// </summary>
public abstract class Component : ILiving
{
    CancellationTokenSource? alive;
    CancellationTokenSource? active;
    bool enabled = true;
    internal LifeState State;

    /// <summary>The object that carries this component, from before the first hook until after the last.</summary>
    public SceneObject Owner { get; internal set; } = null!;

    public Transform Transform => Owner.Transform;
    public Stage Stage => Owner.Stage;
    // asked for everything in every frame: HasFlag would allocate in unoptimised builds
    public bool IsDestroyed => (State & LifeState.Destroyed) != 0;

    /// <summary>Switches this component alone. It runs only while its object is active as well.</summary>
    public bool Enabled
    {
        get => enabled;
        set
        {
            if (enabled == value) return;
            enabled = value;
            if (Owner is null || IsDestroyed || !Owner.IsActive) return;
            if (value) Owner.Stage.Life.Wake(this);
            else Owner.Stage.Life.Sleep(this);
        }
    }

    /// <summary>Whether the component is enabled on an active object and has been told so.</summary>
    public bool IsRunning => (State & LifeState.Running) != 0;

    /// <summary>Ends when this component is destroyed.</summary>
    public CancellationToken Alive => Token(ref alive, IsDestroyed);

    /// <summary>Ends when this component is disabled or its object deactivated.</summary>
    public CancellationToken WhileActive => Token(ref active, !IsRunning);

    protected internal virtual void OnCreate() { }
    protected internal virtual void OnEnable() { }
    protected internal virtual void OnStart() { }
    protected internal virtual void OnDisable() { }
    protected internal virtual void OnDestroy() { }

    /// <summary>Starts a routine that ends with this component. It runs at once up to its first wait; a failure is logged.</summary>
    protected Routine Run(Func<CancellationToken, Task> routine) => Routine.Start(this, routine, Alive);

    /// <summary>Like <see cref="Run"/>, but the routine ends as soon as this component stops running.</summary>
    protected Routine RunWhileActive(Func<CancellationToken, Task> routine) => Routine.Start(this, routine, WhileActive);

    /// <summary>Like <see cref="Run"/>, in place of the routine that a field holds.</summary>
    protected void Restart([NotNull] ref Routine? field, Func<CancellationToken, Task> routine) => Routine.Restart(ref field, this, routine, Alive);

    /// <summary>Like <see cref="RunWhileActive"/>, in place of the routine that a field holds.</summary>
    protected void RestartWhileActive([NotNull] ref Routine? field, Func<CancellationToken, Task> routine) => Routine.Restart(ref field, this, routine, WhileActive);

    /// <summary>Takes this component off its object at the end of the frame.</summary>
    public void Destroy() => Owner.Stage.Life.DestroyLater(this);

    internal void EndActive()
    {
        var ending = active;
        active = null;
        ending?.Cancel();
    }

    internal void EndAlive()
    {
        EndActive();
        alive?.Cancel();
    }

    static CancellationToken Token(ref CancellationTokenSource? source, bool ended)
    {
        if (ended) return new CancellationToken(true);
        return (source ??= new CancellationTokenSource()).Token;
    }

    public override string ToString() => Owner is null ? GetType().Name : $"{GetType().Name} on {Owner.Path}";
}

[Flags]
enum LifeState
{
    Created = 1,
    Running = 2,
    Started = 4,
    /// <summary>Waits in the list of components to start.</summary>
    Starting = 8,
    /// <summary>Goes at the end of the frame.</summary>
    Doomed = 16,
    Destroyed = 32,
}

/// <summary>Called once in every frame.</summary>
public interface IUpdated { void OnUpdate(); }

/// <summary>Called once in every frame, after every <see cref="IUpdated"/>.</summary>
public interface ILateUpdated { void OnLateUpdate(); }

/// <summary>Moves by time, before the per-frame updates.</summary>
public interface IAnimated { void Animate(float seconds); }

/// <summary>Told during layout that its own rectangle has another size than before.</summary>
public interface ISizeWatcher { void OnSizeChanged(); }

/// <summary>Told that the window got or lost the focus.</summary>
public interface IFocusWatcher { void OnApplicationFocus(bool focused); }

/// <summary>Told that the app was put aside (minimised) or taken up again.</summary>
public interface IPauseWatcher { void OnApplicationPause(bool paused); }

/// <summary>Something that can be destroyed while others still hold it.</summary>
public interface ILiving
{
    bool IsDestroyed { get; }
}

public static class Living
{
    /// <summary>The thing itself, or null when it was destroyed: <c>row.Live()?.Show()</c>.</summary>
    public static T? Live<T>(this T? thing) where T : class, ILiving => thing is { IsDestroyed: false } ? thing : null;
}
