using Velkor.Services;

namespace Velkor.Home;

/// <summary>
/// Something at home that comes from the server. It is asked for when home is seen, if it may have changed since, and whenever something changes it before
/// the person's eyes; what was seen once stays until there is something else.
/// </summary>
public abstract class HomeShelf<T> : Component, IFocusWatcher where T : class
{
    Routine? looking;
    T? shown;

    /// <summary>What changes it, beside time.</summary>
    protected virtual HomeChange ChangedBy => HomeChange.Grant;

    /// <summary>Whether what may have changed is seen until the server has said so. Not where people would press what is gone.</summary>
    protected virtual bool ShowsOld => true;

    protected abstract Task<ServiceResult<T>> Ask(CancellationToken token);

    /// <summary>Shows what has come. It is called again only for another answer.</summary>
    protected abstract void Show(T found);

    /// <summary>The server has not answered; it is asked again after a while.</summary>
    protected virtual void Miss(ServiceResult result) { }

    // also each time that the person comes back
    protected override void OnEnable()
    {
        HomeMemory.Current.Changed.Add(OnChanged);
        Look();
    }

    protected override void OnDisable() => HomeMemory.Current.Changed.Remove(OnChanged);

    void OnChanged(HomeChange change)
    {
        if (ChangedBy.HasFlag(change)) Look();
    }

    // a window that stood open over night has another day's things
    public void OnApplicationFocus(bool focused)
    {
        if (focused && IsRunning) Look();
    }

    /// <summary>Takes over what the server has said on another occasion.</summary>
    protected void Learn(T answer)
    {
        HomeMemory.Current.Keep(GetType(), answer, HomeMemory.Current.Moment);
        if (!IsDestroyed) ShowOnce(answer);
    }

    /// <summary>What is known is no longer so.</summary>
    protected void Forget()
    {
        HomeMemory.Current.Drop(GetType());
        if (IsRunning) Look();
    }

    /// <summary>Shows what is known, and asks when that may have changed.</summary>
    protected void Look()
    {
        if (ProfileManager.Instance?.ProfileId is not { Length: > 0 }) return;
        var memory = HomeMemory.Current;
        var (known, isFresh) = memory.Find(GetType(), ChangedBy);
        if (known is T answer && (isFresh || ShowsOld)) ShowOnce(answer);
        if (!isFresh) RestartWhileActive(ref looking, async token =>
        {
            var moment = memory.Moment;
            var found = await Patience.Ask(() => Ask(token), token, Miss);
            memory.Keep(GetType(), found, moment);
            ShowOnce(found);
        });
    }

    void ShowOnce(T answer)
    {
        if (answer == shown) return;
        shown = answer;
        Show(answer);
    }
}
