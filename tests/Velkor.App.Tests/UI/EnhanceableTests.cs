using Velkor.Engine;
using Velkor.UI;

namespace Velkor.App.Tests;

public sealed class EnhanceableTests : AppRunTest
{
    readonly List<float> levels = [];
    int completed;

    T Add<T>(T component) where T : Component => Stage.Root.New("Panel").Add(component);

    TransitionEnhanceable Transition(double seconds = 1)
    {
        var made = Add(new TransitionEnhanceable { TransitionTime = seconds, Ease = Easing.Linear });
        made.OnEnhance.Add(levels.Add);
        return made;
    }

    [Fact]
    public void Half_the_way_takes_half_the_time_and_ends_exactly()
    {
        var panel = Transition();
        panel.Maximize(() => completed++);
        Step(30);
        Assert.InRange(panel.Level, 0.4f, 0.6f);
        panel.Enhance(0.25f);
        Step(20);
        Assert.Equal((0.25f, 0), (panel.Level, completed));
        // the callback still waits for the end that it was given for
        panel.Enhance(1);
        Step(50);
        Assert.Equal((1, 1), (panel.Level, completed));
        panel.Maximize(() => completed++);
        Assert.Equal(2, completed);
    }

    [Fact]
    public void Whoever_is_told_may_lead_the_panel_elsewhere_and_stop_it_there()
    {
        var panel = Transition();
        var isTold = false;
        panel.OnEnhance.Add(_ =>
        {
            if (isTold) return;
            isTold = true;
            panel.Enhance(0.5f);
        });
        panel.Enhance(1);
        Step(15);
        panel.ResetTransition();
        Step(60);
        Assert.InRange(panel.Level, 0.2f, 0.3f);
    }

    [Fact]
    public void Followers_show_the_level_of_their_leader()
    {
        var leader = Transition(0);
        var measured = Stage.Root.New("Measured").Transform;
        measured.SetSize(50, 10);
        var moved = Stage.Root.New("Moved").Transform;
        var rect = Add(new RectTransformEnhanceable { Rect = moved });
        rect.AddInput(RectProperty.Width, new EnhanceableValue(100, 200) { MinData = [new(measured, RectProperty.Width, Invert: true)] });
        var picture = Stage.Root.New("Picture").Add<Image>();
        var color = Add(new ColorEnhanceable { Target = picture, MinColor = Color.Black, MaxColor = Color.White });
        leader.AddSynchrony(rect);
        leader.AddSynchrony(color);
        leader.Enhance(0);
        Assert.Equal((50, Color.Black), (moved.Width, picture.Color));
        // a curve that swings beyond its end takes sizes along, colours never
        leader.Enhance(1.2f);
        Assert.Equal((230, Color.White), (MathF.Round(moved.Width), picture.Color));

        rect.SetMinValues(10);
        leader.Enhance(0);
        Assert.Equal(-40, moved.Width);
        rect.SetMinValues(10, []);
        leader.Enhance(0);
        Assert.Equal(10, moved.Width);

        rect.Owner.DestroyNow();
        leader.Enhance(1);
        Assert.Equal(10, moved.Width);
    }

    [Fact]
    public void A_switched_off_one_keeps_its_looks()
    {
        var panel = Add(new Enhanceable());
        Step(2);
        panel.OnEnhance.Add(levels.Add);
        panel.SetActive(false);
        panel.Enhance(1);
        panel.SetActive(true);
        Assert.Empty(levels);
        Assert.Equal(1, panel.Level);
    }

    [Fact]
    public void A_switch_leads_the_level_to_the_chosen_one()
    {
        Enhanceable[] states = [Add(new Enhanceable()), Add(new Enhanceable())];
        var junction = Add(new EnhanceableJunction { StateEnhanceables = states });
        var choice = Add(new EnhanceableSwitch { Junctions = [junction] });
        junction.Enhance(0.5f);
        choice.SetState(1);
        junction.Enhance(1);
        Assert.Equal([0.5f, 1], states.Select(state => state.Level));
        choice.SetState(7);
        junction.Enhance(0.2f);
        Assert.Equal([0.5f, 1], states.Select(state => state.Level));
        Assert.Contains(Lines, line => line.Text.Contains("junction @ 7"));
    }

    [Fact]
    public void A_panel_opens_by_its_button_and_says_when_it_has()
    {
        var controller = Transition(0.2);
        var panel = Add(new EnhanceablePanel { Controller = controller, ToggleButton = Add(new Button()) });
        var told = new List<string>();
        panel.OnMaximize.Add(() => told.Add("opens"));
        panel.OnMaximizeComplete.Add(() => told.Add("open"));
        panel.ToggleButton!.Click();
        Assert.Equal(["opens"], told);
        Step(15);
        Assert.Equal(["opens", "open"], told);
        panel.Reset();
        Assert.Equal((true, 0), (panel.Minimized, controller.Level));
        panel.ToggleButton!.Click();
        Assert.False(panel.Minimized);
    }

    [Theory]
    [InlineData(0, false, true)]
    [InlineData(0.5f, false, false)]
    [InlineData(0, true, false)]
    [InlineData(0.5f, true, true)]
    public void A_covered_scroll_view_holds_still(float level, bool invert, bool scrolls)
    {
        var view = Add(new ScrollView());
        Add(new ScrollRectEnhanceable { ScrollView = view, Invert = invert }).Enhance(level);
        Assert.Equal(scrolls, view.Enabled);
    }

    [Theory]
    [InlineData(false, false, "off on on")]
    [InlineData(false, true, "off off on")]
    [InlineData(true, false, "on on off")]
    [InlineData(true, true, "on off off")]
    public void A_component_is_switched_on_at_its_end_of_the_range(bool atMin, bool exact, string expected)
    {
        var target = Add(new Image());
        var toggle = Add(new EnableToggleEnhanceable { Component = target, EnabledAtMin = atMin, EnabledAtExactValue = exact });
        string At(float level)
        {
            toggle.Enhance(level);
            return target.Enabled ? "on" : "off";
        }
        Assert.Equal(expected, $"{At(0)} {At(0.5f)} {At(1)}");
    }
}
