using Velkor.UI;

namespace Velkor;

/// <summary>Says why the button beside it is off when somebody presses it all the same.</summary>
public sealed class DeactivatedButtonPopup : Component
{
    /// <summary>The term of the reason.</summary>
    public string Message { get; set; } = "Common/FEATURE_DISABLED_POPUP";

    protected override void OnCreate() => Owner.GetOrAdd<ButtonDepressedDetection>().OnClickOnDeactivatedButton.Add(
        () => PopupManager.Instance?.Instantiate(I2Loc.Get(Message), confirmText: I2Loc.Get("Common/Confirm")));
}
