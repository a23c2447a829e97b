using Velkor.UI;

namespace Velkor;

public sealed class PopupsFeature : Feature
{
    /// <summary>The scene that all popups are shown in. It is loaded before anybody signs in and stays.</summary>
    public const string Scene = "Popups";

    public override void Announce(FeatureBook book)
    {
        book.Scene(Scene, PopupManager.BuildScene);
        book.Popup(PopupKind.Generic, static root => PopupPanel.Build<PopupPanel>(root));
        book.Popup(PopupKind.BlueButtons, static root => PopupPanel.Build<PopupPanel>(root, ButtonLook.Plain));
        book.Popup(PopupKind.Configurable, PopupWindow.Build);
    }
}
