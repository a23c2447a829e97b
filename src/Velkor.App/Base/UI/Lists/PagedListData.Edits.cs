namespace Velkor.UI;

// Changes that are known before the server is asked: a row that was deleted, a card that was given away.
public sealed partial class PagedListData<T>
{
    /// <summary>These things stand at the beginning from now on, and none of those that were known.</summary>
    public void SetCache(IEnumerable<T> all)
    {
        var next = all.ToList();
        var end = Math.Max(KnownCount, next.Count);
        things.Clear();
        updateTimes.Clear();
        for (var i = 0; i < next.Count; i++) things[i] = next[i];
        for (var page = 1; !IsLocal && FirstOf(page) < next.Count; page++) updateTimes[page] = Now;
        if (IsLocal) total = next.Count;
        Changed.Invoke((0, end));
    }

    /// <summary>The place of a thing; none when it is not known.</summary>
    public int? IndexOf(Predicate<T> isWanted)
    {
        foreach (var (index, thing) in things)
            if (isWanted(thing)) return index;
        return null;
    }

    /// <summary>Puts another thing into one's place. False when that place is not known.</summary>
    public bool ReplaceItemInCache(int index, T thing)
    {
        if (!things.ContainsKey(index)) return false;
        things[index] = thing;
        Changed.Invoke((index, index + 1));
        return true;
    }

    /// <summary>Takes a thing out; those after it move up. False when it is not known.</summary>
    public bool RemoveItemFromCache(int index) => RemoveItemsFromCache([index]);

    /// <summary>Takes things out, given by their places before. False, and all stays, when one of them is not known.</summary>
    public bool RemoveItemsFromCache(IReadOnlyCollection<int> indices)
    {
        var gone = indices.Order().Distinct().ToArray();
        if (!Array.TrueForAll(gone, things.ContainsKey)) return false;
        Move(index => Array.BinarySearch(gone, index) is var at and < 0 ? index - ~at : null, -gone.Length);
        return true;
    }

    /// <summary>Puts things in, at the places that they have afterwards. False when there is no such place.</summary>
    public bool InsertItemsIntoCache(IReadOnlyDictionary<int, T> added)
    {
        if (added.Keys.Any(static index => index < 0)) return false;
        var places = added.Keys.Order().ToList();
        Move(index =>
        {
            foreach (var place in places)
                if (place <= index) index++;
            return index;
        }, places.Count, added);
        return true;
    }

    void Move(Func<int, int?> placeOf, int more, IReadOnlyDictionary<int, T>? added = null)
    {
        var before = KnownCount;
        var moved = things.Select(pair => (Place: placeOf(pair.Key), pair.Value)).Where(static pair => pair.Place is not null).ToList();
        things.Clear();
        foreach (var (place, thing) in moved) things[place!.Value] = thing;
        foreach (var (place, thing) in added ?? new Dictionary<int, T>()) things[place] = thing;
        total += more;
        // where pages have moved against each other, something is missing between them
        foreach (var page in updateTimes.Keys.Where(page => Enumerable.Range(FirstOf(page), Math.Min(PageCount, Math.Max(0, KnownCount - FirstOf(page)))).Any(index => !things.ContainsKey(index))).ToList())
            updateTimes.Remove(page);
        Changed.Invoke((0, Math.Max(before, KnownCount)));
    }
}
