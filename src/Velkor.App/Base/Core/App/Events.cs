namespace Velkor;

/// <summary>Something that happened, told to whoever listens to exactly its class.</summary>
public interface IEvent;

/// <summary>What an event carries.</summary>
public interface IEventModel;

public class Event : IEvent;

public class Event<TEventModel> : IEvent where TEventModel : IEventModel
{
    public TEventModel model { get; set; } = default!;
}

public sealed class EventFactory : Singleton<EventFactory>
{
    public TEvent Create<TEvent, TEventModel>(TEventModel model) where TEvent : Event<TEventModel>, new() where TEventModel : IEventModel =>
        new() { model = model };
}

public delegate void EventListener<in T>(T e) where T : IEvent;
