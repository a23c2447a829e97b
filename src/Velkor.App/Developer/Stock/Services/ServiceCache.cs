namespace Velkor.Services;

/// <summary>
/// What a service has fetched, with a mark that says whether to fetch it again. Storing leaves the mark as it is: the service clears it, or
/// decides otherwise what is dirty.
/// </summary>
public abstract class ServiceCache<TData>
{
    TData? data;
    bool dirty = true;

    public virtual void SetDirty(bool value) => dirty = value;

    public virtual bool IsDirty() => dirty || !HasData();

    /// <summary>The empty value of a type, such as 0, counts as none.</summary>
    public virtual bool HasData() => !EqualityComparer<TData>.Default.Equals(data, default);

    public virtual TData? GetData() => data;

    public virtual void SetData(TData value) => data = value;
}

/// <summary>The same for many things, each with its key and its own mark. Here whatever is stored counts, also an empty value.</summary>
public abstract class ServiceCache<TData, TKey> : Dictionary<TKey, TData> where TKey : notnull
{
    readonly Dictionary<TKey, bool> dirt = [];

    public virtual void SetDirty(TKey key, bool value) => dirt[key] = value;

    public virtual bool IsDirty(TKey key) => !HasData(key) || dirt.GetValueOrDefault(key, true);

    public virtual bool HasData(TKey key) => ContainsKey(key);

    public virtual TData GetData(TKey key) => this[key];

    public virtual void SetData(TKey key, TData value) => this[key] = value;
}
