using Velkor.Browser;
using Velkor.Engine.Text;
using Velkor.UI;

namespace Velkor;

public partial class PopupPanel
{
    Label title = null!, date = null!;
    PopupText message = null!;
    LinkOpener links = null!;
    SceneObject buttons = null!;
    Button confirmButton = null!, cancelButton = null!;

    /// <summary>Between the message and the buttons, for what a special popup adds.</summary>
    protected SceneObject Content { get; private set; } = null!;

    /// <summary>Builds a popup of this class or of one that derives from it.</summary>
    public static T Build<T>(SceneObject root, ButtonLook confirmLook = ButtonLook.Main) where T : PopupPanel, new()
    {
        var popup = root.Add<T>();
        popup.BuildParts(PopupFrame.Make(root), confirmLook);
        return popup;
    }

    void BuildParts(PopupFrame frame, ButtonLook confirmLook)
    {
        var panel = frame.Panel;
        title = panel.AddTitle("", align: TextAlign.Centre);
        title.Owner.SetActive(false);
        message = PopupText.Make(panel);
        links = message.Label.Owner.Add<LinkOpener>();
        date = panel.AddQuietText("", align: TextAlign.Centre);
        date.Owner.SetActive(false);
        Content = panel.AddColumn(name: "More");
        Content.SetActive(false);
        buttons = PopupButtons.Make(panel);
        cancelButton = AddAnswer(ButtonLook.Plain, () => End(PopupEnd.Cancelled, cancelled));
        cancelButton.Owner.SetActive(false);
        confirmButton = AddAnswer(confirmLook, () => End(PopupEnd.Confirmed, confirmed));
    }

    Button AddAnswer(ButtonLook look, Action answered)
    {
        var button = buttons.AddButton("", answered, look);
        button.Owner.Add<BackButtonTrigger>();
        return button;
    }
}
