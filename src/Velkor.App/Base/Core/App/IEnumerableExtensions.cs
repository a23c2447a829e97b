namespace Velkor;

public static class IEnumerableExtensions
{
    /// <summary>The place of the first element that fits, or −1.</summary>
    public static int IndexOf<T>(this IEnumerable<T> collection, Func<T, bool> predicate)
    {
        foreach (var (index, element) in collection.Index())
            if (predicate(element)) return index;
        return -1;
    }

    /// <summary>The place of the first element that equals a value, or −1.</summary>
    public static int IndexOf<T>(this IEnumerable<T> list, T value, IEqualityComparer<T>? comparer = null)
    {
        comparer ??= EqualityComparer<T>.Default;
        return list.IndexOf(element => comparer.Equals(element, value));
    }
}
