namespace Velkor;

/// <summary>How a popup went away.</summary>
public enum PopupEnd
{
    Confirmed,
    Cancelled,
    /// <summary>By a press beside it, or anywhere on one without buttons.</summary>
    Dismissed,
    TimedOut,
    /// <summary>By code, together with all others, or with the app.</summary>
    Removed,
}

/// <summary>
/// What all popups share: each ends exactly once, and whoever waits for <see cref="Ended"/> learns how, whatever took it away.
/// </summary>
public abstract class Popup : Component, IControl
{
    // answers wait for the next frame, so that what they do never runs inside the closing
    readonly TaskCompletionSource<PopupEnd> ended = new(TaskCreationOptions.RunContinuationsAsynchronously);
    bool isEnding;

    public Task<PopupEnd> Ended => ended.Task;

    public Role Role => Role.Dialog;
    public abstract string Label { get; }
    string IControl.Value => "";
    bool IControl.IsInteractable => false;
    void IControl.Act() { }

    /// <summary>What Enter presses at first.</summary>
    protected abstract Selectable? FirstChoice { get; }

    /// <summary>Whether somebody has written something here that would be lost with the popup.</summary>
    public virtual bool HasWords => false;

    /// <summary>Takes the popup away without any answer.</summary>
    public void Close() => End(PopupEnd.Removed);

    /// <summary>The person goes without an answer. Whoever has written something is asked first.</summary>
    protected void GiveUp(Signal? answered = null) => Run(async _ =>
    {
        if (!HasWords || await PopupManager.Existing.MayLoseWords()) End(PopupEnd.Cancelled, answered);
    });

    /// <summary>Tells the listeners of an answer and takes the popup away. Only the first answer counts.</summary>
    protected void End(PopupEnd how, Signal? answered = null)
    {
        if (isEnding || IsDestroyed) return;
        isEnding = true;
        // a listener may take this popup away itself: that must not count as another end
        ended.TrySetResult(how);
        answered?.Invoke();
        Owner.Get<UI.PopupFrame>()?.Leave();
        Owner.Destroy();
    }

    /// <summary>An answer of which only one is told, if anybody wants to know.</summary>
    protected static Signal Only(Action? listener)
    {
        var signal = new Signal();
        if (listener is not null) signal.Add(listener);
        return signal;
    }

    protected override void OnEnable() => BackButtonManager.Instance?.AddHandler(OnBack, Owner);
    protected override void OnDisable() => BackButtonManager.Instance?.RemoveHandler(OnBack);

    internal void TakeKeyboard() => Stage.Input.Selection.Set(FirstChoice?.Owner);

    protected override void OnStart()
    {
        if (Owner.Get<FocusTrap>() is { } trap) trap.IsQuestion = true;
        TakeKeyboard();
    }

    protected override void OnDestroy() => ended.TrySetResult(PopupEnd.Removed);

    /// <summary>A back key that no button of the popup takes ends here: what lies behind must not react to it.</summary>
    protected virtual bool OnBack() => true;
}
