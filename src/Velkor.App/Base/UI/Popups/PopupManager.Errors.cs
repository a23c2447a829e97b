using Velkor.UI;

namespace Velkor;

/// <summary>Popups that say that something failed, whatever it was.</summary>
public sealed partial class PopupManager
{
    /// <summary>The message with a line below it that support can make use of.</summary>
    public static string AppendErrorCode(string? message, string errorCode) =>
        $"{message}{Environment.NewLine}{Environment.NewLine}<#818181>[{I2Loc.Get("Error/ERROR_CODE_TEMPLATE", errorCode)}]";

    public PopupPanel? InstantiateErrorPopup(PopupData popupData, string? errorCode) =>
        Instantiate(string.IsNullOrEmpty(errorCode) ? popupData : popupData with { message = AppendErrorCode(popupData.message, errorCode) });

    /// <summary>Says what failed, or without a text what the connection suggests.</summary>
    public void InstantiateSomethingWentWrongPopup(string? error = null)
    {
        if (string.IsNullOrEmpty(error)) DisplayServerErrorPopup();
        else ShowError(null, null, error);
    }

    /// <param name="description">What a developer wants to know; only they can open it, and only while debugging.</param>
    public void ShowError(string? title, string? description, string? message, Action? onClose = null)
    {
        Sounds.Play(Sound.Error);
        title = string.IsNullOrEmpty(title) ? I2Loc.Get("Common/Error") : title;
        var data = new PopupData
        {
            title = title,
            message = string.IsNullOrEmpty(message) ? I2Loc.Get("Common/MSG_APP_ENCOUNTERED_ERROR") : message,
            confirmCallback = onClose,
        };
        if (!string.IsNullOrEmpty(description) && DebugManager.IsDebugBuild && DebugManager.IsDebugMode)
        {
            data.cancelText = "More Details...";
            data.cancelCallback = () => Instantiate(new PopupData { title = title, message = description, confirmCallback = onClose });
        }
        Instantiate(data);
    }
}
