namespace Velkor;

/// <summary>A button of the configurable popup. An empty text hides its label.</summary>
public sealed record PopupButtonData(string? DisplayText, Action? OnButtonClicked = null,
    PopupButtonData.Style DisplayStyle = PopupButtonData.Style.Standard, bool TriggerOnBack = false)
{
    public enum Style { Standard, Muted }
}

/// <summary>A title, a message and any number of buttons.</summary>
/// <param name="OnFullScreenButtonClicked">When set, a press beside the popup takes it away and runs this.</param>
public sealed record PopupWindowData(string? Title, string? Message, Action? OnFullScreenButtonClicked, IReadOnlyList<PopupButtonData> Buttons)
{
    /// <summary>The address of the picture of what it is about; none for nothing.</summary>
    public string? Thing { get; init; }

    /// <summary>What has an end says how long it still lasts, behind these words.</summary>
    public (string Says, DateTime End)? Countdown { get; init; }

    /// <summary>One button. A press beside the popup says the same.</summary>
    public static PopupWindowData GetConfirm(string? title, string? message, Action? onConfirm, string? confirmTextOverride = null)
    {
        onConfirm ??= static () => { };
        return new(title, message, onConfirm, [new(confirmTextOverride ?? I2Loc.Get("Common/Ok"), onConfirm, TriggerOnBack: true)]);
    }

    /// <summary>Two buttons. A press beside the popup and the back key cancel.</summary>
    public static PopupWindowData GetCancelAccept(string? title, string? message, Action? onAccept, Action? onCancel,
        string? acceptTextOverride = null, string? cancelTextOverride = null)
    {
        onCancel ??= static () => { };
        return new(title, message, onCancel,
        [
            new(cancelTextOverride ?? I2Loc.Get("Common/Cancel"), onCancel, PopupButtonData.Style.Muted, TriggerOnBack: true),
            new(acceptTextOverride ?? I2Loc.Get("Common/Ok"), onAccept),
        ]);
    }
}
