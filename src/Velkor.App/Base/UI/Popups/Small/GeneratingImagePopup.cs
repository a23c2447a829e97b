using Velkor.UI;

namespace Velkor;

/// <summary>Says how far a picture is that takes a moment to make. It can be sent away; whoever makes the picture closes it at the end.</summary>
public sealed class GeneratingImagePopup : PopupPanel, IProgress<int>
{
    ProgressBar bar = null!;

    public void Initialize()
    {
        SetTitle(I2Loc.Get("Popups/MAKING_PICTURE"));
        SetMessage(null);
        SetConfirmText(I2Loc.Get("Common/Cancel"));
        Content.SetActive(true);
        bar = Content.AddProgress(height: Space.One);
    }

    /// <param name="value">Percent.</param>
    public void Report(int value) => bar.Live()?.Done = value / 100f;
}
