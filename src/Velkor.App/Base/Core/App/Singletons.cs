using Velkor.Authorization;

namespace Velkor;

/// <summary>A manager that the start-up makes through <see cref="Create"/> and that lives for the rest of the run.</summary>
public abstract class StartupSingleton<T> where T : class, new()
{
    static readonly RunSlot<T> instance = new();

    Routine? asking;

    /// <summary>The manager, or none before it was made.</summary>
    public static T? Instance => instance.Value;

    /// <summary>The manager, for code that only runs once it exists.</summary>
    public static T Existing => instance.Value ?? throw new InvalidOperationException($"{typeof(T).Name} does not exist yet.");

    public static T Create()
    {
        var made = new T();
        instance.Value = made;
        return made;
    }

    /// <summary>What the start could not learn comes once the server answers again.</summary>
    protected void AskLater(Func<Task<bool>> ask)
    {
        RoutineManager.Stop(asking);
        asking = RoutineManager.Start(token => NetworkUtility.InsistLater(async () => AuthorizationManager.IsLoggedIn && await ask(), token));
    }
}

/// <summary>A manager that is a component of a scene object. The last one created is the instance; none is left once that one is destroyed.</summary>
public class ComponentSingleton<T> : Component where T : Component
{
    static readonly RunSlot<T> instance = new();

    public static T? Instance => instance.Value.Live();

    /// <summary>The manager, for code that only runs while it exists.</summary>
    public static T Existing => Instance ?? throw new InvalidOperationException($"There is no {typeof(T).Name} now.");

    protected override void OnCreate() => instance.Value = this as T;
}

/// <summary>A plain object that is made when it is first asked for.</summary>
public abstract class Singleton<TSingleton> where TSingleton : Singleton<TSingleton>, new()
{
    static readonly RunSlot<TSingleton> instance = new();

    public static TSingleton Instance => instance.Get(static () => new TSingleton());
}
