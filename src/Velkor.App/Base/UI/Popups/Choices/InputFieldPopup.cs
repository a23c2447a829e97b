using Velkor.Engine.Text;
using Velkor.UI;

namespace Velkor;

public sealed record InputFieldPopupData
{
    public string? text { get; set; }
    public string? title { get; set; }
    public string? description { get; set; }
    public string? confirmText { get; set; }
    public string? cancelText { get; set; }
    public string? placeholderText { get; set; }
    public int? characterLimit { get; set; }

    /// <summary>More than one for what people write to each other.</summary>
    public int lines { get; set; } = 1;

    /// <summary>Gets what was typed. It either closes the popup or says what is wrong with the text.</summary>
    public Action<string>? confirmCallback { get; set; }
    public Action? cancelCallback { get; set; }
}

/// <summary>Asks for a text. It stays until whoever asked is content with the answer.</summary>
public sealed class InputFieldPopup : Popup
{
    InputFieldPopupData data = null!;
    FormField input = null!;

    public override string Label => data.title ?? data.description ?? "";
    protected override Selectable? FirstChoice => input.Field;
    public override bool HasWords => input.Text != (data.text ?? "") && UIUtility.SaysSomething(input.Text);

    public static void Build(SceneObject root)
    {
        PopupFrame.Make(root);
        root.Add<InputFieldPopup>();
    }

    public void Initialize(InputFieldPopupData given)
    {
        data = given;
        var panel = Owner.Get<PopupFrame>()!.Panel;
        panel.AddTitle("", align: TextAlign.Centre).ShowOrHide(data.title);
        if (!string.IsNullOrEmpty(data.description)) PopupText.Make(panel).Label.Text = data.description;
        input = panel.AddField(Or(data.placeholderText, "Popups/NAME"), limit: Math.Max(0, data.characterLimit ?? 0), lines: data.lines);
        input.Text = data.text ?? "";
        input.Field.Submitted.Add(_ => OnAccept());
        var buttons = PopupButtons.Make(panel);
        buttons.AddButton(Or(data.cancelText, "Common/Cancel"), OnCancel).Owner.Add<BackButtonTrigger>();
        buttons.AddButton(Or(data.confirmText, "Common/Ok"), OnAccept, ButtonLook.Main);
        buttons.Get<PopupButtons>()!.Arrange();
    }

    static string Or(string? text, string term) => string.IsNullOrEmpty(text) ? I2Loc.Get(term) : text;

    /// <summary>Says what is wrong, and lets the person mend it at once.</summary>
    public void ShowWarningText(string? text)
    {
        input.Problem = text;
        input.Field.Select();
    }

    public void HideWarningText() => input.Problem = null;

    void OnAccept() => data.confirmCallback?.Invoke(input.Text);

    void OnCancel() => End(PopupEnd.Cancelled, Only(data.cancelCallback));
}
