using System.Numerics;
using Velkor.Engine;
using Velkor.UI;

namespace Velkor.App.Tests;

public sealed class PointerTests : AppRunTest
{
    readonly List<string> told = [];

    SceneObject Area(string name, float y)
    {
        var area = Stage.Root.New(name).At(Point.TopLeft, 400, 200, 0, -y);
        area.Add<Panel>().CatchesPointer = true;
        return area;
    }

    void Press(float x, float y) => Act((pointer, pixels, button) => Stage.Input.Press(pointer, pixels, button), x, y);
    void Release(float x, float y) => Act(Stage.Input.Release, x, y);

    void Act(Action<int, Vector2, PointerButton> input, float x, float y)
    {
        input(0, new Vector2(x, y) * Stage.PixelScale, PointerButton.Primary);
        Step();
    }

    void MoveTo(float x, float y)
    {
        Stage.Input.Move(0, new Vector2(x, y) * Stage.PixelScale);
        Step();
    }

    [Fact]
    public void A_drag_button_is_clicked_on_its_handle_and_dragged_anywhere()
    {
        var head = Area("Head", 0);
        var button = head.Add(new DragButton { ClickCollider = head.New("Handle").At(Point.TopLeft, 100, 200).Transform });
        button.Clicked.Add(() => told.Add("click"));
        button.Dragging.Add(_ => told.Add("drag"));
        button.DraggingCompleted.Add(_ => told.Add("done"));
        Step();
        Press(300, 100);
        Release(300, 100);
        Assert.Empty(told);
        Press(50, 100);
        Release(50, 100);
        Assert.Equal(["click"], told);
        told.Clear();
        Press(300, 100);
        MoveTo(300, 50);
        Release(300, 50);
        Assert.Equal(["drag", "drag", "done"], told);
        told.Clear();
        Press(50, 100);
        MoveTo(50, 50);
        button.CancelDragging();
        Release(50, 50);
        Assert.DoesNotContain("done", told);
        Assert.DoesNotContain("click", told);
    }

    [Fact]
    public void A_switched_off_button_still_tells_who_pressed_it()
    {
        var item = Area("Button", 0);
        item.Add<Button>().Interactable = false;
        var detection = item.Add<ButtonDepressedDetection>();
        detection.OnDepressed.Add(reacts => told.Add($"pressed {reacts}"));
        detection.OnCancel.Add(() => told.Add("left"));
        detection.OnClickOnDeactivatedButton.Add(() => told.Add("click"));
        Step();
        Press(50, 50);
        Release(50, 50);
        Assert.Equal(["pressed False", "click"], told);
        told.Clear();
        Press(50, 50);
        MoveTo(50, 500);
        Release(50, 500);
        Assert.Equal(["pressed False", "left"], told);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Clicks_double_clicks_and_holds_are_told_apart(bool byKey)
    {
        var item = Area("Button", 0);
        var button = item.Add<ClickHandler>();
        button.Clicked.Add(() => told.Add("click"));
        button.OnDoubleClick.Add(() => told.Add("double"));
        button.OnClickAndHold.Add(() => told.Add("hold"));
        Step();
        if (byKey) button.Select();
        // seconds down, up, down, up, and so on
        foreach (var (seconds, expected) in new (double[], string)[]
        {
            ([0.1, 0.4], "click"), ([0.1, 0.1, 0.1, 0.4], "double"), ([0.1, 0.1, 0.1, 0.1, 0.1, 0.4], "double double"), ([0.1, 0.3, 0.1, 0.4], "click click"), ([0.7, 0.4], "hold"),
            ([0.7, 0.1, 0.1, 0.4], "hold click"), ([0.1, 0.1, 0.7, 0.4], "click hold"),
        })
        {
            for (var i = 0; i < seconds.Length; i++)
            {
                if (byKey && i % 2 == 0) Stage.Input.KeyDown(new KeyPress(Key.Space));
                else if (byKey) Stage.Input.KeyUp(new KeyPress(Key.Space));
                else if (i % 2 == 0) Press(50, 50);
                else Release(50, 50);
                Step((int)Math.Round(seconds[i] * 60));
            }
            Assert.Equal(expected, string.Join(' ', told));
            told.Clear();
        }
        if (byKey) return;
        foreach (var interrupt in new Action[] { () => MoveTo(50, 500), () => button.Interactable = false, () => item.SetActive(false) })
        {
            Press(50, 50);
            interrupt();
            Step(60);
            button.Interactable = true;
            item.SetActive(true);
            Release(50, 500);
            Assert.Empty(told);
        }
    }

    [Fact]
    public void A_mediator_presses_what_lies_elsewhere()
    {
        var button = Area("Button", 0).Add<Button>();
        button.Clicked.Add(() => told.Add("click"));
        var mediator = Area("Cover", 300).Add<PointerEventMediator>();
        mediator.Init(button.Owner, forwardsDrags: false);
        Step();
        Press(50, 350);
        Assert.Equal(ControlState.Pressed, button.CurrentState);
        Release(50, 350);
        Assert.Equal(["click"], told);
        mediator.Reset();
        Press(50, 350);
        Release(50, 350);
        Assert.Single(told);
    }

    [Fact]
    public void What_lies_over_a_list_can_leave_it_to_be_dragged()
    {
        var view = ScrollView.Make(Area("List", 0), Axis.Vertical);
        view.Content!.Transform.SizeDelta = new(0, 2000);
        Area("Cover", 0).Add<PointerEventMediator>().Init(view.Owner, forwardsDrags: true);
        Step();
        Press(50, 190);
        for (var y = 180; y >= 40; y -= 20) MoveTo(50, y);
        Assert.InRange(view.DistanceFromTop, 100, 150);
        Release(50, 40);
        Assert.False(view.IsDragging);
    }

    [Fact]
    public void A_shield_takes_the_taps_and_a_busy_panel_takes_none()
    {
        var cell = Area("Cell", 0);
        cell.Add<Button>().Clicked.Add(() => told.Add("cell"));
        var shield = TouchShield.Make(cell, "Cell");
        shield.Clicked.Add(() => told.Add("shield"));
        Step();
        Press(50, 50);
        Release(50, 50);
        shield.SetShieldEnabled(false);
        Step(25);
        Press(50, 50);
        Release(50, 50);
        cell.Add<CanvasSpamBlocker>().PreventSpam(true);
        Step();
        Press(50, 50);
        Release(50, 50);
        Assert.Equal(["shield", "cell"], told);
    }
}
