using Velkor.Engine;
using Velkor.UI;

namespace Velkor.App.Tests;

public sealed class DirectorSetTests : AppRunTest
{
    readonly List<string> told = [];

    DirectorSet Make(double duration, bool loop = false, params (string Key, double Time)[] events)
    {
        var item = Stage.Root.New("Timeline");
        var made = item.Add(new DirectorSet
        {
            Director = item.Add(new TimelinePlayer { Duration = duration }),
            Loop = loop,
            TimelineEvents = [.. events.Select(one => new DirectorTimelineEvent(one.Key, one.Time, () => told.Add(one.Key)))],
        });
        made.OnComplete.Add(() => told.Add("complete"));
        return made;
    }

    void StepTo(double seconds) => Step((int)Math.Round(seconds * 60));

    [Fact]
    public void Events_come_in_order_the_last_frame_included_and_then_the_end()
    {
        var set = Make(1, false, ("late", 0.99), ("start", 0), ("middle", 0.5));
        set.Play(0, () => told.Add("done"), new DirectorTimelineEventCallback("middle", () => told.Add("called")));
        Assert.Equal(["start"], told);
        StepTo(0.6);
        Assert.Equal(["start", "middle", "called"], told);
        StepTo(0.5);
        Assert.Equal(["start", "middle", "called", "late", "complete", "done"], told);
        Assert.True(set.IsComplete);
        StepTo(1);
        Assert.Equal(6, told.Count);
    }

    [Theory]
    [InlineData(0, 0)]
    [InlineData(2, 2)]
    [InlineData(2, 5)]
    public void A_play_without_length_comes_to_its_end_too(double duration, double from)
    {
        Make(duration).Play(from, () => told.Add("done"));
        Step(3);
        Assert.Equal(["complete", "done"], told);
    }

    [Fact]
    public void Jumping_to_an_event_tells_it_at_once_and_forgets_the_earlier_play()
    {
        var set = Make(3, false, ("early", 0.5), ("wanted", 1.2));
        set.Play(0, () => told.Add("old play"));
        StepTo(0.2);
        set.Play(set.GetActiveEvent("wanted")!.Time, null, new DirectorTimelineEventCallback("wanted", () => told.Add("called")));
        Assert.Equal(["wanted", "called"], told);
        Assert.Null(set.GetActiveEvent("wanted"));
        StepTo(2);
        Assert.Equal("complete", told[^1]);
        Assert.DoesNotContain("old play", told);
    }

    [Fact]
    public void Whoever_is_told_of_an_event_may_play_anew()
    {
        var set = Make(1, false, ("a", 0.2), ("b", 0.4));
        var again = true;
        set.Play(0, null, new DirectorTimelineEventCallback("a", () =>
        {
            if (!again) return;
            again = false;
            set.Play(0, () => told.Add("second play"));
        }));
        StepTo(1.5);
        Assert.Equal(["a", "a", "b", "complete", "second play"], told);
    }

    [Fact]
    public void Stopping_calls_nobody_and_a_loop_goes_on()
    {
        var stopped = Make(0.5);
        stopped.Play(0, () => told.Add("done"));
        StepTo(0.2);
        stopped.Stop();
        StepTo(1);
        Assert.Empty(told);
        var looping = Make(0.5, loop: true);
        looping.Play(0, () => told.Add("done"));
        StepTo(1.2);
        Assert.Equal(["complete", "done", "complete"], told);
    }

    [Fact]
    public void A_show_makes_the_timelines_it_needs_and_leaves_nothing_behind()
    {
        var scene = Stage.Root.New("Scene").Add<DirectorSetScene>();
        var layer = scene.AddLayer("Front");
        var template = Stage.Root.Template("Pack", BuildPack);
        var show = Stage.Root.New("Show").Add(new TestShow
        {
            Scene = scene,
            GroupMap = new Dictionary<string, IReadOnlyList<DirectorSetSequenceGroup>>
            {
                ["Pack_Gold"] = [template.Get<DirectorSetSequenceGroup>()!],
            },
        });
        var plan = new DirectorSetSequenceData();
        foreach (var key in new[] { "Open", "Close", "Missing" }) plan.AttemptToAddKey("Pack", key);
        plan.DirectorySetGroups["Pack"].Theme = "Gold";

        show.Init(plan, () => told.Add($"over, {layer.Children.Count} left"), () => { });
        Step();
        Assert.Equal(["Picture"], layer.Children.Select(child => child.Name));
        Assert.Equal(["Open", "Close", "View"], show.Owner.Children.Select(child => child.Name));
        Assert.Equal(["View"], show.Views);
        Assert.Contains(Lines, line => line.Text.Contains("[Missing]"));

        show.Complete();
        show.Complete();
        Step();
        Assert.Equal(["over, 1 left"], told);
        Assert.Empty(layer.Children);
        Assert.Empty(show.Owner.Children);
    }

    static void BuildPack(SceneObject item)
    {
        var map = item.Add<DirectorSetMap>();
        foreach (var key in new[] { "Open", "Close", "Unwanted" })
        {
            var line = item.New(key);
            map.DirectorSets.Add(key, line.Add(new DirectorSet { Director = line.Add<TimelinePlayer>() }));
        }
        var front = item.New("Front");
        front.New("Picture");
        item.Add(new DirectorSetSequenceGroup { DirectorSetMap = map, Layers = [front], ViewObjects = [item.New("View")] });
    }

    sealed class TestShow : DirectorSetSequence
    {
        public List<string> Views { get; } = [];
        public override void Play() { }
        public override void Skip() { }
        protected override void ViewAdded(SceneObject view, string groupKey, string setKey) => Views.Add(view.Name);
    }
}
