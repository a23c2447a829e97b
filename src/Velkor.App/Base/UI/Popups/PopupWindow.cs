using Velkor.Browser;
using Velkor.Engine.Text;
using Velkor.UI;

namespace Velkor;

/// <summary>The configurable popup: whatever buttons its data names.</summary>
public sealed class PopupWindow : Popup
{
    PopupFrame frame = null!;
    Label title = null!, time = null!;
    PopupText message = null!;
    SceneObject buttonRoot = null!;
    readonly List<Button> buttons = [];

    public override string Label => title.Text != "" ? title.Text : message.Label.Text;
    protected override Selectable? FirstChoice => buttons.LastOrDefault();

    public static void Build(SceneObject root)
    {
        var popup = root.Add<PopupWindow>();
        popup.frame = PopupFrame.Make(root);
        popup.title = popup.frame.Panel.AddTitle("", align: TextAlign.Centre);
        // what people have given a name may be one long word
        popup.title.SmallestFontSize = TypeSize.Small;
        popup.message = PopupText.Make(popup.frame.Panel);
        popup.message.Label.Owner.Add<LinkOpener>();
        popup.time = popup.frame.Panel.AddText("", TypeSize.Small, align: TextAlign.Centre, weight: Kit.Bold);
        popup.time.Owner.Add<TimerView>();
        popup.buttonRoot = PopupButtons.Make(popup.frame.Panel);
    }

    /// <summary>Shows the data in place of what was shown before.</summary>
    public void Init(PopupWindowData data)
    {
        frame.ShowThing(data.Thing);
        title.ShowOrHide(data.Title);
        message.Label.ShowOrHide(data.Message, message.Owner);
        time.Owner.SetActive(data.Countdown is not null);
        if (data.Countdown is var (says, end)) time.Owner.Get<TimerView>()!.StartTimer(end, says);
        foreach (var button in buttons) button.Owner.DestroyNow();
        buttons.Clear();
        buttons.AddRange(data.Buttons.Select(GenerateButton));
        buttonRoot.SetActive(buttons.Count > 0);
        buttonRoot.Get<PopupButtons>()!.Arrange();
        frame.Outside.Clicked.RemoveAll();
        if (data.OnFullScreenButtonClicked is { } pressed) frame.Outside.Clicked.Add(() => End(PopupEnd.Dismissed, Only(pressed)));
    }

    /// <summary>Where a press beside the popup takes it away, the back key does the same.</summary>
    protected override bool OnBack()
    {
        frame.Outside.Click();
        return true;
    }

    Button GenerateButton(PopupButtonData data)
    {
        var isMuted = data.DisplayStyle == PopupButtonData.Style.Muted;
        var end = isMuted ? PopupEnd.Cancelled : PopupEnd.Confirmed;
        var button = buttonRoot.AddButton(data.DisplayText ?? "", () => End(end, Only(data.OnButtonClicked)), isMuted ? ButtonLook.Plain : ButtonLook.Main);
        button.Owner.Add<BackButtonTrigger>().Active = data.TriggerOnBack;
        return button;
    }
}
