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
        book.Popup(PopupKind.Choice, static root => ListPopup.Build<ChoicePopup>(root));
        book.Popup(PopupKind.ToggleList, static root => ListPopup.Build<ToggleListPopup>(root));
        book.Popup(PopupKind.ToggleGroupList, static root => ListPopup.Build<ToggleGroupListPopup>(root));
        book.Popup(PopupKind.InputField, InputFieldPopup.Build);
        book.Popup(PopupKind.CommentEntry, CommentEntryPopup.Build<CommentEntryPopup>);
        book.Popup(PopupKind.CommunityGuidelines, CommunityGuidelinesPopup.Build);
        book.Popup(PopupKind.AttachWindow, AttachWindowPopup.Build);
        book.Popup(PopupKind.TheaterMode, TheaterModePopup.Build);
        book.Popup(PopupKind.GeneratingImage, static root => PopupPanel.Build<GeneratingImagePopup>(root, ButtonLook.Plain));
    }
}
