using Velkor.Engine.Text;
using Velkor.UI;

namespace Velkor;

/// <summary>What popups with choices share: a title, a list that scrolls, and answers at the foot.</summary>
public abstract class ListPopup : Popup
{
    readonly Signal accepted = new(), cancelled = new();
    Label title = null!;
    SceneObject buttons = null!;
    Button? main;

    protected PopupList List { get; private set; } = null!;
    protected virtual float Spacing => Space.OneAndHalf;

    public override string Label => title.Text;
    protected override Selectable? FirstChoice => main;

    /// <param name="isTray">Rises from the lower edge of a narrow window, where the thumb is.</param>
    public static T Build<T>(SceneObject root, bool isTray = false) where T : ListPopup, new()
    {
        var popup = root.Add<T>();
        var frame = PopupFrame.Make(root, isTray: isTray);
        popup.title = frame.Panel.AddTitle("", align: isTray ? TextAlign.Left : TextAlign.Centre);
        popup.title.SmallestFontSize = TypeSize.Small;
        popup.title.Owner.SetActive(false);
        popup.List = PopupList.Make(frame.Panel, popup.Spacing);
        popup.buttons = PopupButtons.Make(frame.Panel);
        frame.Outside.Clicked.Add(popup.Cancel);
        return popup;
    }

    protected void SetTitle(string? text) => title.ShowOrHide(text);

    /// <param name="acceptText">Without one there is only the way out.</param>
    protected void SetAnswers(Action? cancel, string? acceptText = null, Action? accept = null)
    {
        if (cancel is not null) cancelled.Add(cancel);
        if (accept is not null) accepted.Add(accept);
        buttons.AddButton(I2Loc.Get("Common/Cancel"), Cancel, ButtonLook.Plain).Owner.Add<BackButtonTrigger>();
        if (acceptText is not null) main = buttons.AddButton(acceptText, Accept, ButtonLook.Main);
        buttons.Get<PopupButtons>()!.Arrange();
    }

    /// <summary>Whoever has chosen by the pointer and then presses Enter wants to have it so, and not to take the last choice back.</summary>
    internal void OnChosen()
    {
        if (!Stage.Input.Selection.IsByKeyboard) main?.Select();
    }

    protected void Accept() => End(PopupEnd.Confirmed, accepted);
    void Cancel() => End(PopupEnd.Cancelled, cancelled);
}
