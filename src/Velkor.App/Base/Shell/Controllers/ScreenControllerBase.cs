using Velkor.Authorization;
using Velkor.Services;

namespace Velkor;

/// <summary>
/// A screen that has things to say or to ask: it shows one popup at a time, and none out of sight. What it fetches stands in a
/// <see cref="UI.ContentArea"/>.
/// </summary>
public abstract class ScreenControllerBase : Component
{
    PopupPanel? popup;

    protected override void OnDisable() => ClosePopup();

    /// <summary>Goes back to the screen before; home, where there is none.</summary>
    protected static void NavigateBack(string? transitionIn = null, string? transitionOut = null) => NavigationManager.Existing.NavigateBackOrHome(transitionIn, transitionOut);

    /// <summary>The person has closed a popup for which nobody had asked to be told.</summary>
    protected virtual void OnPopupClosed() { }

    /// <summary>Says what failed. Every feature has result codes of its own; what they have in common is told from their names.</summary>
    /// <param name="description">For the log.</param>
    /// <param name="error">For the person, where the code alone does not say enough.</param>
    protected void ShowError(Enum code, string? description, string? error = null, Action? onClose = null) => ShowMessage(code, null, description, error, onClose);

    protected void ShowMessage(Enum code, string? title, string? description, string? message, Action? onClose = null) =>
        ShowPopup(code.ToString(), description, new PopupData { title = title, message = message, confirmText = "Common/Ok", confirmCallback = onClose });

    /// <summary>Asks the person. The texts of the buttons are terms.</summary>
    protected void ShowConfirmation(string? title, string? message, Action? onConfirmed, Action? onCanceled, string confirmText = "Common/Ok", string cancelText = "Common/Cancel") =>
        ShowPopup("", null, new PopupData
        {
            title = title, message = message, confirmText = confirmText, cancelText = cancelText, confirmCallback = onConfirmed, cancelCallback = onCanceled,
        });

    void ShowPopup(string code, string? description, PopupData data)
    {
        if (!IsRunning) return;
        var isKnown = Enum.TryParse<GeneralResponseCode>(code, out var reason) && reason > GeneralResponseCode.UNKNOWN_ERROR;
        if (!isKnown)
        {
            // whoever must sign in again has nothing to decide here
            if (AuthorizationManager.Instance is { HasJwtExpired: true })
            {
                ClosePopup();
                PopupManager.Instance?.DisplayServerErrorPopup();
                return;
            }
            if (!string.IsNullOrEmpty(description)) GELog.LogError($"{Owner.Name}: {description}");
        }
        var words = FailureWords.For(reason);
        var (confirmed, cancelled) = (data.confirmCallback ?? OnPopupClosed, data.cancelCallback ?? OnPopupClosed);
        InstantiatePopup(data with
        {
            title = isKnown || string.IsNullOrEmpty(data.title) ? words.Title : data.title,
            message = isKnown || string.IsNullOrEmpty(data.message) ? words.Text : data.message,
            confirmText = I2Loc.Get(data.confirmText!),
            cancelText = data.cancelText is null ? null : I2Loc.Get(data.cancelText),
            confirmCallback = () => Answer(confirmed),
            cancelCallback = data.cancelText is null ? null : () => Answer(cancelled),
        });
    }

    void Answer(Action answer)
    {
        popup = null;
        answer();
    }

    /// <summary>Shows a popup in the place of the one before.</summary>
    protected void InstantiatePopup(PopupData data)
    {
        ClosePopup();
        popup = PopupManager.Instance?.Instantiate(data);
    }

    void ClosePopup()
    {
        popup.Live()?.Close();
        popup = null;
    }
}
