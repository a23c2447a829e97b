using System.Diagnostics.CodeAnalysis;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Velkor;

/// <summary>
/// What services remember of the backend's answers. Entries expire some seconds after they were stored; a full cache lets the expired ones
/// go first, then those that were not used for longest. Callers can ask for a value that stays valid for some time yet, so that one about to
/// expire is fetched anew before it is needed. For the scene thread.
/// </summary>
/// <param name="expirationInterval">In seconds; none for entries that never expire.</param>
/// <param name="maxCount">None for any number.</param>
/// <param name="maxCountDelta">How far the count may go beyond the maximum before entries are removed.</param>
public sealed class Cache<TKey, TValue>(uint? expirationInterval = null, uint? maxCount = null, uint? maxCountDelta = null)
    where TKey : notnull
{
    readonly Dictionary<TKey, Info> entries = [];
    uint? limit = maxCount;

    struct Info
    {
        public TValue Value;
        public double UpdateTime, UseTime;
    }

    /// <summary>Another interval counts at once for every entry.</summary>
    public uint? ExpirationInterval { get; set; } = expirationInterval;

    public uint? MaxCountDelta { get; set; } = maxCountDelta;

    public uint? MaxCount
    {
        get => limit;
        set
        {
            limit = value;
            MakeRoom();
        }
    }

    /// <summary>Expired entries are counted until they are removed.</summary>
    public int Count => entries.Count;

    /// <summary>Reading a key that is absent or expired gives the empty value. Writing does not count as a use.</summary>
    public TValue? this[TKey key]
    {
        get => TryGetValue(key, out var value) ? value : default;
        set => Store(key, value!);
    }

    public void Add(TKey key, TValue value)
    {
        ref var entry = ref Store(key, value);
        entry.UseTime = entry.UpdateTime;
    }

    /// <param name="minimumRemainingExpiration">How many seconds the value must stay valid yet.</param>
    public bool TryGetValue(TKey key, [MaybeNullWhen(false)] out TValue value, uint minimumRemainingExpiration = 0)
    {
        value = default;
        ref var entry = ref CollectionsMarshal.GetValueRefOrNullRef(entries, key);
        if (Unsafe.IsNullRef(ref entry)) return false;
        entry.UseTime = ExtendedTime.realtimeSinceStartup;
        if (IsExpired(entry, minimumRemainingExpiration)) return false;
        value = entry.Value;
        return true;
    }

    /// <summary>Looks at the first key that fits, and at no other.</summary>
    public bool TryGetValue(Func<TKey, bool> predicate, [MaybeNullWhen(false)] out TValue value, uint minimumRemainingExpiration = 0)
    {
        foreach (var key in entries.Keys)
            if (predicate(key)) return TryGetValue(key, out value, minimumRemainingExpiration);
        value = default;
        return false;
    }

    /// <summary>Asking is no use of the entry.</summary>
    public bool ContainsKey(TKey key, uint minimumRemainingExpiration = 0) =>
        entries.TryGetValue(key, out var entry) && !IsExpired(entry, minimumRemainingExpiration);

    public bool ContainsKey(Func<TKey, bool> predicate, uint minimumRemainingExpiration = 0) =>
        entries.Any(pair => predicate(pair.Key) && !IsExpired(pair.Value, minimumRemainingExpiration));

    public void Remove(TKey key) => entries.Remove(key);

    public void Clear() => entries.Clear();

    ref Info Store(TKey key, TValue value)
    {
        if (!entries.ContainsKey(key)) MakeRoom();
        ref var entry = ref CollectionsMarshal.GetValueRefOrAddDefault(entries, key, out _);
        entry.Value = value;
        entry.UpdateTime = ExtendedTime.realtimeSinceStartup;
        return ref entry;
    }

    bool IsExpired(in Info entry, uint window) => ExtendedTime.realtimeSinceStartup + window > entry.UpdateTime + ExpirationInterval;

    // Removes enough for one more, and for the slack to fill again: the search goes through all entries.
    void MakeRoom()
    {
        if (limit is not (> 0 and var most) || entries.Count < most + (MaxCountDelta ?? 0) - 1L) return;
        var surplus = entries.Count - ((int)most - 1);
        var leaving = entries.OrderByDescending(pair => IsExpired(pair.Value, 0)).ThenBy(pair => pair.Value.UseTime).Take(surplus);
        foreach (var (key, _) in leaving.ToList()) entries.Remove(key);
    }
}
