namespace Velkor.Pooling;

/// <summary>
/// Keeps things that are costly to make, so that they can be used again. It never makes one itself: who finds none idle makes one and hands it
/// in with <see cref="AddAndAcquireObject"/>. The tag says what a thing may stand in for, for example the template that it was copied from.
/// </summary>
/// <param name="maxCount">The most idle things to keep, over all tags; zero for any number. Things in use are never limited.</param>
public class ObjectPool<TObject, TTag>(int maxCount = 0) where TObject : class where TTag : notnull
{
    // in the order in which tags were first used; each queue has its oldest first
    readonly Dictionary<TTag, Queue<TObject>> available = [];
    readonly Dictionary<TObject, Place> places = new(ReferenceEqualityComparer.Instance);
    int limit = Math.Max(0, maxCount);

    readonly record struct Place(TTag Tag, bool IsAcquired);

    /// <summary>How many are idle.</summary>
    public int Count => available.Values.Sum(queue => queue.Count);

    /// <summary>Idle things above a lower maximum are deleted, one of each tag in turn; those above zero, which means no limit, all of them.</summary>
    public int MaxCount
    {
        get => limit;
        set
        {
            var wanted = Math.Max(0, value);
            if (wanted == limit) return;
            for (var excess = Count - wanted; excess > 0;)
                foreach (var queue in available.Values)
                    if (excess > 0 && queue.TryDequeue(out var oldest))
                    {
                        OnDelete(oldest);
                        excess--;
                    }
            limit = wanted;
        }
    }

    bool IsFull => limit > 0 && Count >= limit;

    /// <summary>The thing that has been idle for longest, now in use; none when the tag has no idle one.</summary>
    public TObject? TryAcquireObject(TTag tag)
    {
        if (!available.TryGetValue(tag, out var queue) || !queue.TryDequeue(out var found)) return null;
        places[found] = new Place(tag, IsAcquired: true);
        return found;
    }

    /// <summary>Takes in a new thing that is in use already. False when the pool knows it, or is full of idle ones: it is then nobody's but the caller's.</summary>
    public virtual bool AddAndAcquireObject(TObject item, TTag tag) => !IsFull && places.TryAdd(item, new Place(tag, IsAcquired: true));

    /// <summary>Takes a thing back. False when the pool does not want it: the caller then destroys it.</summary>
    public virtual bool ReleaseObject(TObject item)
    {
        if (!IsAcquired(item, out var tag)) return false;
        if (IsFull)
        {
            OnRemove(item);
            return false;
        }
        places[item] = new Place(tag, IsAcquired: false);
        if (!available.TryGetValue(tag, out var queue)) available[tag] = queue = new Queue<TObject>();
        queue.Enqueue(item);
        return true;
    }

    /// <summary>Ends a thing that is in use. An idle one is refused.</summary>
    public bool DeleteObject(TObject item)
    {
        if (!IsAcquired(item, out _)) return false;
        OnDelete(item);
        return true;
    }

    /// <summary>Deletes what is idle under a tag.</summary>
    public void Clear(TTag tag)
    {
        if (!available.TryGetValue(tag, out var queue)) return;
        while (queue.TryDequeue(out var item)) OnDelete(item);
    }

    public void Clear()
    {
        foreach (var tag in available.Keys) Clear(tag);
    }

    /// <summary>Called when the pool forgets a thing, for whatever reason.</summary>
    protected virtual void OnRemove(TObject item) => places.Remove(item);

    /// <summary>Called when the pool ends a thing's life.</summary>
    protected virtual void OnDelete(TObject item) => OnRemove(item);

    /// <summary>Forgets everything of a kind at once, without ending it.</summary>
    protected void RemoveAll(Func<TObject, bool> isGone)
    {
        foreach (var queue in available.Values)
            for (var left = queue.Count; left > 0; left--)
                if (queue.Dequeue() is var item && !isGone(item)) queue.Enqueue(item);
        foreach (var item in places.Keys.Where(isGone).ToList()) OnRemove(item);
    }

    bool IsAcquired(TObject item, out TTag tag)
    {
        var isKnown = places.TryGetValue(item, out var place);
        tag = place.Tag;
        return isKnown && place.IsAcquired;
    }
}
