using Velkor.UI;

namespace Velkor;

/// <summary>
/// The generic popup: a title, a message that may hold links, a date, and one or two buttons; or no button at all, and then any press takes it
/// away and does what it was meant for.
/// </summary>
public partial class PopupPanel : Popup, IUpdated
{
    readonly Signal confirmed = new(), cancelled = new(), dismissed = new();
    double? readFrom;

    public bool IsPassive { get; private set; }

    public override string Label => title.Text != "" ? title.Text : message.Label.Text;
    protected override Selectable? FirstChoice => confirmButton.Owner.ActiveSelf ? confirmButton : null;

    /// <summary>An empty text leaves no room for a title.</summary>
    public void SetTitle(string? text) => title.ShowOrHide(text);

    public void SetMessage(string? text) => message.Label.ShowOrHide(text, message.Owner);

    /// <param name="address">The picture of what the popup is about.</param>
    public void SetThing(string? address) => Owner.Get<PopupFrame>()!.ShowThing(address);

    public void SetDateText(string? text) => date.ShowOrHide(text);

    public void SetConfirmText(string? text)
    {
        if (IsPassive) DestroyConfirmButtonOBJ();
        else if (string.IsNullOrEmpty(text)) GELog.LogError("You must set confirm text if popup is not passive!");
        else confirmButton.SetText(text);
    }

    /// <summary>Without a text there is no cancel button, and the back key confirms.</summary>
    public void SetCancelText(string? text, bool reactOnEscape = true)
    {
        var isShown = !string.IsNullOrEmpty(text) && !IsPassive;
        if (isShown) cancelButton.SetText(text);
        cancelButton.Owner.SetActive(isShown);
        cancelButton.Owner.Get<BackButtonTrigger>()!.Active = reactOnEscape;
        confirmButton.Owner.Get<BackButtonTrigger>()!.Active = !isShown || !reactOnEscape;
    }

    /// <summary>Makes a short notice of the popup, for good: it takes no press and no key from what lies below, and goes at either.</summary>
    public void SetPassive(bool passive)
    {
        if (IsPassive || !passive) return;
        IsPassive = true;
        buttons.SetActive(false);
        Owner.Get<PopupFrame>()!.BecomeTicket();
    }

    public void OnUpdate()
    {
        var press = Stage.Input.Pointers.LastPress;
        // a second press belongs to the one that has brought the notice
        readFrom ??= press + Pointers.DoubleClickSeconds;
        if (IsPassive && press > readFrom) End(PopupEnd.Dismissed, dismissed);
    }

    protected override void OnStart()
    {
        if (!IsPassive) base.OnStart();
    }

    protected override bool OnBack()
    {
        if (!IsPassive) return base.OnBack();
        End(PopupEnd.Dismissed, dismissed);
        return false;
    }

    public void SetConfirmCallback(Action? callback) => Add(confirmed, callback);

    /// <param name="forceAddCancel">Says nothing when there is no cancel button.</param>
    public void SetCancelCallback(Action? callback, bool forceAddCancel = false)
    {
        if (callback is not null && !cancelButton.Owner.ActiveSelf && !forceAddCancel)
            GELog.LogError("You cannot apply a callback to the cancel button unless you assign some text!");
        else Add(cancelled, callback);
    }

    public void SetFullscreenDismissHandler(Action? callback) => Add(dismissed, callback);

    public void DestroyConfirmButtonOBJ() => confirmButton.Owner.SetActive(false);

    public void AddSendEmailHandlers(IEnumerable<Func<string, bool>>? handlers)
    {
        foreach (var handler in handlers ?? []) links.AddSendEmailHandler(handler);
    }

    /// <summary>Takes the popup away after some seconds of game time, unless it has gone before.</summary>
    public void EndAfter(float seconds, Action? callback) => Run(async token =>
    {
        await Wait.Seconds(seconds, token);
        End(PopupEnd.TimedOut, Only(callback));
    });

    static void Add(Signal answer, Action? callback)
    {
        if (callback is not null) answer.Add(callback);
    }
}
