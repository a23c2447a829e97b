using Velkor.UI;

namespace Velkor;

public sealed class PopupsFeature : Feature
{
    public override void Announce(FeatureBook book)
    {
        book.Scene(SceneNames.Popup, PopupManager.BuildScene);
        book.Popup(PopupKind.Generic, static root => PopupPanel.Build<PopupPanel>(root));
        book.Popup(PopupKind.BlueButtons, static root => PopupPanel.Build<PopupPanel>(root, ButtonLook.Plain));
        book.Popup(PopupKind.Configurable, PopupWindow.Build);
    }
}
