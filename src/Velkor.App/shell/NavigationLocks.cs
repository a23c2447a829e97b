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

    public void Take(IDeepLinkLockable holder) => locks.Add(holder);

    public void Release(IDeepLinkLockable holder) => locks.Remove(holder);
    public void ReleaseAll(IDeepLinkLockable holder) => locks.RemoveAll(taken => taken == holder);
}
