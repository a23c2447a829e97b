namespace Velkor.Engine;

/// <summary>
/// The listeners of a notification, told in the order in which they came. They may come and go, and destroy the control that tells them, while
/// they are being told; one that fails is logged and the others are told all the same.
/// </summary>
public abstract class Listeners<T> where T : Delegate
{
    /// <summary>Replaced, never changed, so that telling goes on undisturbed and allocates nothing.</summary>
    private protected T[] All { get; private set; } = [];

    public void Add(T listener) => All = [.. All, listener];

    /// <summary>Removes a listener; one that was never added changes nothing.</summary>
    public void Remove(T listener)
    {
        var at = Array.IndexOf(All, listener);
        if (at >= 0) All = [.. All[..at], .. All[(at + 1)..]];
    }

    public void RemoveAll() => All = [];

    private protected static void Report(T listener, Exception exception) =>
        AppRun.Current.Log.Exception(exception, $"The listener {listener.Method.DeclaringType?.Name}.{listener.Method.Name} failed.");
}

/// <summary>A notification that says only that something happened.</summary>
public sealed class Signal : Listeners<Action>
{
    public void Invoke()
    {
        foreach (var listener in All)
        {
            try
            {
                listener();
            }
            catch (Exception exception)
            {
                Report(listener, exception);
            }
        }
    }
}

/// <summary>A notification with a value.</summary>
public sealed class Signal<T> : Listeners<Action<T>>
{
    public void Invoke(T value)
    {
        foreach (var listener in All)
        {
            try
            {
                listener(value);
            }
            catch (Exception exception)
            {
                Report(listener, exception);
            }
        }
    }
}
