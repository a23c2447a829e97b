namespace Velkor.Caching;

public interface ISizeable
{
    long Size { get; }
}

/// <summary>
/// Keeps values up to a total size. When room is needed, those that were not used for longest go first; whatever goes is disposed.
/// </summary>
sealed class LRUCache<TKey, TValue>(long maxSize) where TKey : notnull where TValue : class, ISizeable, IDisposable
{
    // the last used first
    readonly LinkedList<Entry> items = new();
    readonly Dictionary<TKey, LinkedListNode<Entry>> nodes = [];

    readonly record struct Entry(TKey Key, TValue Value, long Size);

    public long CurrentSize { get; private set; }

    /// <summary>The entries, the last used first.</summary>
    public IEnumerable<KeyValuePair<TKey, TValue>> Items => items.Select(entry => KeyValuePair.Create(entry.Key, entry.Value));

    /// <summary>The value of a key, which counts as a use; none when there is none.</summary>
    public TValue? this[TKey key]
    {
        get
        {
            if (!nodes.TryGetValue(key, out var node)) return null;
            items.Remove(node);
            items.AddFirst(node);
            return node.Value.Value;
        }
    }

    /// <summary>Stores a value in place of what the key had. False when there is no room for it: it then stays the caller's.</summary>
    /// <param name="canBeRemoved">Says of a value that it may go; without it, each may.</param>
    public bool TryPut(TKey key, TValue value, Func<TValue, bool>? canBeRemoved = null)
    {
        var size = value.Size;
        if (size > maxSize) return false;
        Purge(key);
        for (var node = items.Last; CurrentSize + size > maxSize;)
        {
            if (node is null) return false;
            var next = node.Previous;
            if (canBeRemoved is null || canBeRemoved(node.Value.Value)) Remove(node);
            node = next;
        }
        nodes[key] = items.AddFirst(new Entry(key, value, size));
        CurrentSize += size;
        return true;
    }

    public void Purge()
    {
        while (items.First is { } node) Remove(node);
    }

    public void Purge(TKey key)
    {
        if (nodes.TryGetValue(key, out var node)) Remove(node);
    }

    void Remove(LinkedListNode<Entry> node)
    {
        items.Remove(node);
        nodes.Remove(node.Value.Key);
        CurrentSize -= node.Value.Size;
        node.Value.Value.Dispose();
    }
}
