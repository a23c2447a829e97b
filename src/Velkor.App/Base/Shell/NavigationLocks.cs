namespace Velkor;

/// <summary>Whoever may hold links back. Those from outside are followed when every lock is released.</summary>
public interface IDeepLinkLockable;

/// <summary>The locks that keep links from leading away now. One holder may take several.</summary>
public sealed class NavigationLocks
{
    static readonly RunSlot<NavigationLocks> slot = new();
    readonly List<IDeepLinkLockable> locks = [];

    public static NavigationLocks Current => slot.Get(static () => new NavigationLocks());

    public bool IsLocked => locks.Count > 0;

    /// <summary>The first lock was taken, or the last one released.</summary>
    public Signal<bool> Changed { get; } = new();

    public void Take(IDeepLinkLockable holder) => Change(() => locks.Add(holder));

    public void Release(IDeepLinkLockable holder) => Change(() => locks.Remove(holder));
    public void ReleaseAll(IDeepLinkLockable holder) => Change(() => locks.RemoveAll(taken => taken == holder));

    void Change(Action change)
    {
        var before = IsLocked;
        change();
        if (IsLocked != before) Changed.Invoke(IsLocked);
    }
}
