namespace Velkor;

public interface IEventDispatcher
{
    IEventDispatcher AddListener<T>(EventListener<T> listener) where T : IEvent;
    IEventDispatcher RemoveListener<T>(EventListener<T> listener) where T : IEvent;
    void Dispatch(IEvent e);
    void Dispatch(Type type, object e);
    void RemoveAllListeners();
    IEnumerable<Type> GetEventsTypesOf<T>();
    IEnumerable<Type> GetEventsTypesOf(Type type);
}

/// <summary>
/// Tells events at once, on the sender's thread, to the listeners of exactly their class, in the order in which they were added. A listener
/// that throws stops the telling, and the sender gets the exception.
/// </summary>
public sealed class EventDispatcher : IEventDispatcher
{
    public delegate void EventListener(IEvent e);

    readonly Dictionary<Type, EventListener> listeners = [];
    readonly Dictionary<(Type, Delegate), EventListener> listenerLookup = [];

    public int ListenerLookupCount => listenerLookup.Count;

    public IEventDispatcher AddListener<T>(EventListener<T> listener) where T : IEvent
    {
        EventListener erased = e => listener((T)e);
        if (!listenerLookup.TryAdd((typeof(T), listener), erased)) return this;
        listeners[typeof(T)] = listeners.TryGetValue(typeof(T), out var held) ? held + erased : erased;
        return this;
    }

    public IEventDispatcher RemoveListener<T>(EventListener<T> listener) where T : IEvent
    {
        if (!listenerLookup.Remove((typeof(T), listener), out var erased) || !listeners.TryGetValue(typeof(T), out var held)) return this;
        if (held - erased is { } rest) listeners[typeof(T)] = rest;
        else listeners.Remove(typeof(T));
        return this;
    }

    public void Dispatch(IEvent e)
    {
        if (listeners.TryGetValue(e.GetType(), out var tell)) tell(e);
    }

    public void Dispatch(Type type, object e)
    {
        if (e is IEvent told && listeners.TryGetValue(type, out var tell)) tell(told);
    }

    public void RemoveAllListeners()
    {
        listeners.Clear();
        listenerLookup.Clear();
    }

    public IEnumerable<Type> GetEventsTypesOf<T>() => GetEventsTypesOf(typeof(T));

    public IEnumerable<Type> GetEventsTypesOf(Type type) => listeners.Keys.Where(key => key == type || key.IsSubclassOf(type));
}

/// <summary>The bus that the whole app shares. It stands from the first start-up step to the end of the run.</summary>
public sealed class GlobalEventDispatcher : StartupSingleton<GlobalEventDispatcher>, IStartupSystemAsync
{
    public IEventDispatcher dispatcher { get; private set; } = null!;

    public Task<bool> StartupAsync()
    {
        dispatcher ??= new EventDispatcher();
        return Task.FromResult(true);
    }
}
