/*
 * Adds an age to the two service caches: SetData notes the time, and IsDirty compares it with the
 * limit that a subclass gives. The mark of the base class still counts, so data is fresh when the
 * mark is cleared and the age is below the limit.
 */
namespace Velkor.Services;

/// <summary>A cache whose data is dirty some time after it was stored, whatever its mark says.</summary>
public abstract class TimedServiceCache<TData> : ServiceCache<TData>
{
    DateTimeOffset lastUpdate;

    protected abstract float ExpirationTimeInSeconds { get; }

    /// <summary>
    /// With a limit of 60, data is dirty from the 60th second on. Clearing the mark does not renew
    /// the time.
    /// </summary>
    public override bool IsDirty() => base.IsDirty() || (AppRun.Current.Clock.GetUtcNow() - lastUpdate).TotalSeconds >= ExpirationTimeInSeconds;

    public override void SetData(TData value)
    {
        base.SetData(value);
        lastUpdate = AppRun.Current.Clock.GetUtcNow();
    }
}

/// <inheritdoc cref="TimedServiceCache{TData}"/>
public abstract class TimedServiceCache<TData, TKey> : ServiceCache<TData, TKey> where TKey : notnull
{
    readonly Dictionary<TKey, DateTimeOffset> lastUpdates = [];

    protected abstract float ExpirationTimeInSeconds { get; }

    /// <summary>
    /// A key that was put in through the dictionary itself has no time, and so counts as dirty.
    /// </summary>
    public override bool IsDirty(TKey key) => base.IsDirty(key) || !lastUpdates.TryGetValue(key, out var lastUpdate)
        || (AppRun.Current.Clock.GetUtcNow() - lastUpdate).TotalSeconds >= ExpirationTimeInSeconds;

    public override void SetData(TKey key, TData value)
    {
        base.SetData(key, value);
        lastUpdates[key] = AppRun.Current.Clock.GetUtcNow();
    }
}
