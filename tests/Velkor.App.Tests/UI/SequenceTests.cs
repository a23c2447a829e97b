using Velkor.Engine;
using Velkor.UI;

namespace Velkor.App.Tests;

public sealed class SequenceTests : AppRunTest
{
    readonly List<string> told = [];

    T Add<T>(T step) where T : SequenceAction => Stage.Root.New("Step").Add(step);

    /// <summary>Works for some frames, and tells when it begins and when it is brought to its end.</summary>
    sealed class Work(string name, List<string> told, int frames = 3, bool result = true) : SequenceAction
    {
        protected override async Task<bool> ExecuteInternal()
        {
            told.Add("run " + name);
            for (var i = 0; i < frames && !IsCancelled; i++) await Wait.NextFrame();
            return result;
        }

        protected override void CancelInternal() => told.Add("end " + name);
    }

    [Fact]
    public void Cancelling_a_chain_ends_all_of_its_steps()
    {
        var chain = Add(new SequenceActionChain { WaitOnComplete = true });
        chain.SetActions(Add(new Work("a", told, 1)), Add(new Work("b", told, 30, result: false)), Add(new Work("c", told)));
        var run = chain.Execute();
        Step(5);
        chain.Cancel();
        Step(2);
        Assert.Equal(["run a", "run b", "end a", "end b", "end c"], told);
        Assert.True(run.IsCompletedSuccessfully && chain.FinishedExecuting);
        Assert.False(run.Result);
    }

    [Fact]
    public void A_tap_on_a_chain_goes_to_the_step_that_runs()
    {
        var chain = Add(new SequenceActionChain());
        chain.SetActions(Add(new SequenceAction { WaitOnComplete = true }), Add(new Work("b", told, 1)));
        var run = chain.Execute();
        Step(3);
        Assert.Empty(told);
        Assert.True(chain.Iterate());
        Assert.True(chain.Iterate());
        Step(5);
        Assert.Equal(["run b"], told);
        Assert.True(run.Result);
        Assert.False(chain.Iterate());
    }

    [Fact]
    public void A_tap_on_a_group_skips_what_is_not_done_and_the_next_one_releases_it()
    {
        var group = Add(new SequenceActionGroup { WaitOnComplete = true });
        group.SetActions(Add(new Work("a", told, 0)), Add(new Work("b", told, 50)), Add(new Work("c", told, 50)));
        var run = group.Execute();
        Assert.True(group.Iterate());
        Assert.Equal(["run a", "run b", "run c", "end b", "end c"], told);
        Step(3);
        Assert.False(run.IsCompleted);
        Assert.True(group.Iterate());
        Step(2);
        Assert.True(run.Result);
    }

    [Fact]
    public void A_show_that_goes_away_keeps_nobody_waiting()
    {
        var item = Stage.Root.New("Timeline");
        var set = item.Add(new DirectorSet { Director = item.Add(new TimelinePlayer { Duration = 3 }) });
        var group = Add(new SequenceActionGroup());
        var steps = new SequenceAction[] { new SequenceAction { WaitOnComplete = true }, new SequenceActionDirectorSet { DirectorSet = set, ResetOnComplete = true } };
        group.SetActions(steps.Select(step => group.Owner.Add(step)));
        var run = group.Execute();
        Step(3);
        item.Destroy();
        group.Owner.Destroy();
        Step(3);
        Assert.True(run.IsCompletedSuccessfully);
    }

    [Fact]
    public void An_empty_chain_is_done_at_once()
    {
        Assert.True(Add(new SequenceActionChain()).Execute().Result);
        Assert.True(Add(new SequenceActionGroup()).Execute().Result);
    }

    [Theory]
    [InlineData(2.5f, 0, "3")]
    [InlineData(1234f, 1, "1,234.0")]
    public void Numbers_count_up_and_a_tap_shows_the_end(float target, int decimals, string end)
    {
        var label = Stage.Root.New("Number").Add<Label>();
        var step = Add(new SequenceActionIncrementCountTransition { TextField = label, DecimalCount = decimals, Duration = 1 });
        step.Init(target);
        Assert.Equal(decimals == 0 ? "0" : "0.0", label.Text);
        var run = step.Execute();
        Step(30);
        Assert.NotEqual(end, label.Text);
        Assert.True(step.Iterate());
        Assert.Equal(end, label.Text);
        Step(2);
        Assert.True(run.IsCompleted);
    }

    [Fact]
    public void A_meter_fills_from_where_it_was()
    {
        var meter = ComplexMeter.Make(Stage.Root);
        var step = Add(new SequenceActionMeterProgress { Meter = meter });
        step.Init(new ProgressValue(10, 7, 3));
        string Texts() => string.Join("; ", meter.Owner.GetAllBelow<Label>().Select(label => label.Text));
        Assert.Equal("3 / 10; 30.0% complete", Texts());
        _ = step.Execute();
        Step(32);
        Assert.StartsWith("5 / 10", Texts());
        Step(32);
        Assert.Equal("7 / 10; 70.0% complete", Texts());
    }

    [Fact]
    public void A_timeline_step_ends_at_its_event_and_a_tap_leads_there()
    {
        var item = Stage.Root.New("Timeline");
        var set = item.Add(new DirectorSet
        {
            Director = item.Add(new TimelinePlayer { Duration = 3 }),
            TimelineEvents = [new("hit", 1.2, () => told.Add("hit"))],
        });
        var step = Add(new SequenceActionDirectorSet { DirectorSet = set, TimelineEventKey = "hit" });
        var run = step.Execute();
        Step(30);
        Assert.False(run.IsCompleted);
        Assert.True(step.Iterate());
        Assert.Equal(["hit"], told);
        Step(2);
        Assert.True(run.Result && !set.IsComplete);

        var second = step.Execute();
        Step(10);
        step.Cancel();
        Step(2);
        Assert.True(second.Result && set.IsComplete);
    }

    [Fact]
    public void An_animation_step_waits_for_its_object_and_can_be_skipped()
    {
        var item = Stage.Root.New("Animated");
        var animator = item.Add<Animator>();
        var clip = new MotionClip().Move("", MotionProperty.Scale, new Curve<float>(0).To(1, 1));
        animator.Graph = new AnimatorGraph().Add(new AnimatorState("Rest")).Add(new AnimatorState("Show", clip));
        item.SetActive(false);
        var run = Add(new SequenceActionAnimator { Animator = animator, AnimationName = "Show" });
        var done = run.Execute();
        Step(3);
        item.SetActive(true);
        Step(10);
        Assert.InRange(item.Transform.Scale.X, 0.01f, 0.5f);
        Assert.True(run.Iterate());
        Step(3);
        Assert.Equal(1, item.Transform.Scale.X);
        Assert.True(done.IsCompleted);
    }
}
