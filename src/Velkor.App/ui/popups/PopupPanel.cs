using Velkor.UI;

namespace Velkor;

/// <summary>
/// The generic popup: a title, a message that may hold links, a date, and one or two buttons; or no button at all, and then a press anywhere
/// takes it away.
/// </summary>
public partial class PopupPanel : Popup
{
    readonly Signal confirmed = new(), cancelled = new(), dismissed = new();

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

    /// <summary>Without buttons a press anywhere, or the back key, takes the popup away.</summary>
    public void SetPassive(bool passive)
    {
        IsPassive = passive;
        buttons.SetActive(!passive);
        anywhere.SetActive(passive);
        if (passive) Owner.Get<PopupFrame>()!.BecomeTicket();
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
