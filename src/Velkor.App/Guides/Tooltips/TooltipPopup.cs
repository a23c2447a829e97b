using Velkor.Engine.Text;
using Velkor.UI;

namespace Velkor.Guides;

/// <summary>A tip that is about nothing on the screen: a leaf of its own, which scrolls where the window has no room for all of it.</summary>
sealed class TooltipPopup : Popup
{
    PopupFrame frame = null!;
    SceneObject content = null!, buttonRoot = null!;
    TooltipDisplaySettings settings = new();
    Button? last;

    public override string Label => content.GetBelow<Label>()?.Text ?? "";
    protected override Selectable? FirstChoice => last;

    public static void Build(SceneObject root)
    {
        var popup = root.Add<TooltipPopup>();
        popup.frame = PopupFrame.Make(root);
        popup.content = TooltipContent.Make(popup.frame.Panel);
        popup.buttonRoot = PopupButtons.Make(popup.frame.Panel);
        popup.frame.Outside.Clicked.Add(popup.OnTap);
    }

    public void Show(TooltipData data, TooltipDisplaySettings shownWith)
    {
        settings = shownWith;
        frame.ShowThing(data.Thing);
        data.Build(content, TextAlign.Centre);
        foreach (var button in data.Buttons) AddButton(button);
        if (settings.CloseModeEnabled(CloseMode.Button)) AddButton(new(settings.CloseTerm, Look: ButtonLook.Main));
        buttonRoot.SetActive(last is not null);
        buttonRoot.Get<PopupButtons>()!.Arrange();
    }

    void AddButton(TooltipButtonData data) => last = buttonRoot.AddAction(data.Term, () => End(PopupEnd.Confirmed, Only(data.OnClick)), data.Look);

    protected override void OnStart()
    {
        base.OnStart();
        if (settings.CloseModeEnabled(CloseMode.Timed)) Run(async token =>
        {
            await Wait.Seconds(settings.DisplayTime, token);
            End(PopupEnd.TimedOut);
        });
    }

    void OnTap()
    {
        if (settings.CloseModeEnabled(CloseMode.TapAnywhere)) End(PopupEnd.Dismissed);
    }

    // whoever is asked something has to choose
    protected override bool OnBack()
    {
        if (settings.CloseModeEnabled(CloseMode.Button)) End(PopupEnd.Cancelled);
        else OnTap();
        return true;
    }

    /// <summary>As high as what is in it, and scrolling when there is no room for that.</summary>
    sealed class TooltipContent : Component, IMeasured
    {
        const float Least = 160;

        SceneObject column = null!;

        public static SceneObject Make(SceneObject panel)
        {
            var area = panel.New("Content");
            var content = area.Scrolls().Content!;
            content.Stacked(Axis.Vertical, Space.One);
            content.GetOrAdd<ContentFitter>().Vertical = Fit.Preferred;
            area.Add<TooltipContent>().column = content;
            return content;
        }

        public LayoutSize Measure(Axis axis)
        {
            if (axis == Axis.Horizontal) return new LayoutSize(0, 0, 1);
            var height = column.Transform.Measure(axis).Preferred;
            return new LayoutSize(Math.Min(Least, height), height);
        }
    }
}
