namespace Velkor;

/// <summary>Lets components hear what the app tells. None has to take itself off the list.</summary>
public static class Hearing
{
    /// <summary>Hears an event for as long as the component lives.</summary>
    public static void Hear<TEvent>(this Component component, EventListener<TEvent> listener) where TEvent : IEvent => Hear(listener, component.Alive);

    /// <summary>Hears an event until the component is disabled: to be said each time that it is enabled.</summary>
    public static void HearWhileActive<TEvent>(this Component component, EventListener<TEvent> listener) where TEvent : IEvent => Hear(listener, component.WhileActive);

    static void Hear<TEvent>(EventListener<TEvent> listener, CancellationToken end) where TEvent : IEvent
    {
        if (GlobalEventDispatcher.Instance?.dispatcher is not { } dispatcher) return;
        dispatcher.AddListener(listener);
        end.Register(() => dispatcher.RemoveListener(listener));
    }
}
