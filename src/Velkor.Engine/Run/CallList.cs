namespace Velkor.Engine;

/// <summary>Components to be called in every frame, in the order in which they came. They may come and go while the list is being called.</summary>
sealed class CallList<T>(Life life) where T : class
{
    readonly List<T?> items = [];
    bool hasGaps;

    public void Add(T item) => items.Add(item);

    public void Remove(T item)
    {
        var at = items.IndexOf(item);
        if (at < 0) return;
        items[at] = null;
        hasGaps = true;
    }

    /// <summary>Calls those that were there when the call began.</summary>
    public void Call(Action<T> call)
    {
        for (int i = 0, count = items.Count; i < count; i++)
            if (items[i] is { } item) life.Guard(item, call);
        if (!hasGaps) return;
        items.RemoveAll(static item => item is null);
        hasGaps = false;
    }
}
