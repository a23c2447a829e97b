namespace Velkor.Engine.Tests;

public sealed class ButtonTests : ControlTest
{
    readonly List<string> heard = [];

    Button Make(string name, float y)
    {
        var button = Area(Stage.Root, name, 0, y, 200, 80).Add<Button>();
        button.Target = button.Owner.Get<Panel>();
        button.Clicked.Add(() => heard.Add(name));
        Step();
        return button;
    }

    [Fact]
    public void A_button_listens_to_pointer_keys_and_code_and_heeds_its_switches()
    {
        var button = Make("a", 0);
        Click(button.Owner);
        Press(Key.Enter);
        Press(Key.Space);
        Assert.Equal(3, heard.Count);
        button.Owner.Parent!.Add<Group>().Interactable = false;
        Assert.Equal(ControlState.Disabled, button.CurrentState);
        Click(button.Owner);
        Press(Key.Enter);
        button.Act();
        Assert.Equal(3, heard.Count);
        button.Click();
        Assert.Equal(4, heard.Count);
        button.Clicked.RemoveAll();
        button.Click();
        Assert.Equal(4, heard.Count);
    }

    [Fact]
    public void States_follow_the_pointer_and_the_focus_is_seen_only_after_keys()
    {
        var (first, second) = (Make("a", 0), Make("b", 100));
        Stage.Input.Move(0, Pixel(first.Owner));
        Step();
        Assert.Equal(ControlState.Hovered, first.CurrentState);
        Stage.Input.Press(0, Pixel(first.Owner));
        Step(10);
        Assert.Equal(ControlState.Pressed, first.CurrentState);
        Assert.Equal(StateColors.Default.Pressed, first.Target!.Tint);
        Assert.Equal(Color.White, first.Target.Color);
        Stage.Input.Release(0, Pixel(second.Owner));
        Step();
        Assert.Empty(heard);
        Assert.Equal((ControlState.Normal, ControlState.Hovered), (first.CurrentState, second.CurrentState));
        Assert.True(first.IsSelected);
        Press(Key.Down);
        Assert.Equal(ControlState.Selected, second.CurrentState);
        Click(second.Owner);
        Assert.Equal(ControlState.Hovered, second.CurrentState);
    }

    [Fact]
    public void A_listener_may_destroy_the_button_and_a_failing_one_harms_nobody()
    {
        var button = Make("a", 0);
        button.Clicked.Add(() => throw new InvalidOperationException("broken"));
        button.Clicked.Add(button.Owner.DestroyNow);
        button.Clicked.Add(() => heard.Add("last"));
        Click(button.Owner);
        Assert.Equal(["a", "last"], heard);
        Assert.Null(button.Live());
        Assert.Null(Stage.Input.Selection.Current.Live());
        Assert.Single(Lines, line => line.Severity == LogSeverity.Exception);
    }

    [Fact]
    public void Whatever_is_pressed_twice_is_not_switched_back_and_presses_nothing_that_has_come_with_it()
    {
        var toggle = Area(Stage.Root, "toggle", 0, 0, 200, 80).Add<Toggle>();
        Step();
        Click(toggle.Owner);
        Click(toggle.Owner);
        Assert.True(toggle.IsOn);
        Click(toggle.Owner);
        Assert.False(toggle.IsOn);
        Press(Key.Enter);
        Press(Key.Enter);
        Assert.True(toggle.IsOn);

        var (below, above) = (Make("below", 100), Make("above", 100));
        above.Owner.SetActive(false);
        below.Clicked.Add(() => above.Owner.SetActive(true));
        Click(below.Owner);
        Click(below.Owner);
        Assert.Equal(["below"], heard);
        Click(below.Owner);
        Assert.Equal(["below", "above"], heard);

        heard.Clear();
        Step(30);
        below.Clicked.Add(() => Stage.Input.Selection.Set(above.Owner));
        Stage.Input.Selection.Set(below.Owner);
        Press(Key.Enter);
        Press(Key.Enter);
        Assert.Equal(["below"], heard);
        Step(30);
        Press(Key.Enter);
        Assert.Equal(["below", "above"], heard);
    }

    [Fact]
    public void Whoever_presses_twice_types_where_the_first_press_has_led_them()
    {
        var (form, meant) = (Make("form", 100), Area(Stage.Root, "meant", 0, 300, 200, 80).Add<TextField>());
        var behind = Area(Stage.Root, "behind", 0, 100, 200, 80).Add<TextField>();
        behind.Owner.SetActive(false);
        form.Clicked.Add(() =>
        {
            behind.Owner.SetActive(true);
            meant.Select();
        });
        Click(form.Owner);
        Click(form.Owner);
        Stage.Input.Text("Ann");
        Step();
        Assert.Equal(("Ann", ""), (meant.Text, behind.Text));
        Click(form.Owner);
        Stage.Input.Text("Bert");
        Step();
        Assert.Equal(("Ann", "Bert"), (meant.Text, behind.Text));

        // a magnifying glass stays where it is, beside the field that it opens
        var glass = Make("glass", 400);
        glass.Clicked.Add(meant.Select);
        Click(glass.Owner);
        Click(glass.Owner);
        Assert.True(meant.IsSelected);
    }

    [Fact]
    public void Whoever_has_missed_a_button_presses_it_at_once()
    {
        var button = Make("a", 0);
        Click(button.Owner, right: 104);
        Assert.Empty(heard);
        Click(button.Owner, right: 96);
        Assert.Equal(["a"], heard);
    }

    [Fact]
    public void A_finger_that_presses_twice_comes_down_beside_the_first_place()
    {
        var (below, above) = (Make("below", 0), Make("above", 0));
        above.Owner.SetActive(false);
        below.Clicked.Add(() => above.Owner.SetActive(true));
        Tap(below.Owner);
        Tap(below.Owner, right: 20);
        Assert.Equal(["below"], heard);
        Step(30);
        Tap(below.Owner);
        Tap(below.Owner, right: 60);
        Assert.Equal(["below", "above", "above"], heard);
    }

    [Fact]
    public void A_second_press_that_waits_while_the_first_takes_long_still_belongs_to_it()
    {
        var (below, above) = (Make("below", 0), Make("above", 0));
        above.Owner.SetActive(false);
        below.Clicked.Add(() => above.Owner.SetActive(true));
        below.Clicked.Add(() => Clock.Now += TimeSpan.FromSeconds(2));
        Click(below.Owner);
        Click(below.Owner);
        Assert.Equal(["below"], heard);

        heard.Clear();
        below.Clicked.Add(() => Stage.Input.Selection.Set(above.Owner));
        Stage.Input.Selection.Set(below.Owner);
        Press(Key.Enter);
        Press(Key.Enter);
        Assert.Equal(["below"], heard);
    }

    [Fact]
    public void A_group_of_toggles_has_one_choice()
    {
        var group = Stage.Root.Add<ToggleGroup>();
        var toggles = Enumerable.Range(0, 3).Select(i =>
        {
            var toggle = Area(Stage.Root, $"{i}", 0, i * 100, 200, 80).Add<Toggle>();
            toggle.Group = group;
            toggle.Changed.Add(on => heard.Add($"{i} {on}"));
            return toggle;
        }).ToArray();
        toggles[0].SetWithoutNotify(true);
        Step();
        Assert.Empty(heard);
        Click(toggles[1].Owner);
        Assert.Equal(["0 False", "1 True"], heard);
        Click(toggles[1].Owner);
        Assert.Same(toggles[1], group.Active);
        group.AllowsNone = true;
        Click(toggles[1].Owner);
        Assert.Null(group.Active);
        Assert.Equal(Role.Radio, toggles[0].Role);
    }

    [Fact]
    public void A_slider_follows_pointer_and_keys_and_tells_only_changes()
    {
        var slider = Area(Stage.Root, "slider", 0, 0, 200, 40).Add<Slider>();
        (slider.Maximum, slider.WholeNumbers) = (10, true);
        slider.Handle = slider.Owner.New("handle").At(Point.Centre, 20, 20);
        var told = new List<float>();
        slider.Changed.Add(told.Add);
        Step();
        Click(slider.Owner, right: -40);
        Press(Key.Right);
        Press(Key.Left);
        Drag(slider.Owner, 500, 0, frames: 3);
        LetGo();
        Assert.Equal([3, 4, 3, 5, 10], told);
        Assert.Equal(1, slider.Handle.Transform.AnchorMin.X);
        slider.SetWithoutNotify(2);
        slider.Value = 2;
        Assert.Equal(10, told[^1]);
    }

    [Fact]
    public void A_slider_that_has_come_with_the_first_press_is_not_moved_by_the_second()
    {
        var slider = Area(Stage.Root, "slider", 0, 0, 200, 80).Add<Slider>();
        slider.Owner.SetActive(false);
        var button = Make("open", 0);
        button.Clicked.Add(() => slider.Owner.SetActive(true));
        button.Clicked.Add(button.Owner.Destroy);
        Click(button.Owner);
        Click(slider.Owner);
        Assert.Equal(0, slider.Value);
        Step(30);
        Click(slider.Owner);
        Assert.Equal(0.5f, slider.Value);
    }
}
