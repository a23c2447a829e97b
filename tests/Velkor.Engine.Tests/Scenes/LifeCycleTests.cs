namespace Velkor.Engine.Tests;

public sealed class LifeCycleTests : EngineTest
{
    static readonly RunSlot<List<string>> heard = new();
    List<string> Heard => heard.Get(() => []);

    sealed class Probe : Component, IUpdated, ILateUpdated
    {
        public string Name = "";
        public string FailsIn = "";
        void Say(string hook)
        {
            heard.Value!.Add($"{Name} {hook}");
            if (FailsIn == hook) throw new InvalidOperationException($"{Name} fails in {hook}");
        }
        protected internal override void OnCreate() => Say("create");
        protected internal override void OnEnable() => Say("enable");
        protected internal override void OnStart() => Say("start");
        protected internal override void OnDisable() => Say("disable");
        protected internal override void OnDestroy() => Say("destroy");
        public void OnUpdate() => Say("update");
        public void OnLateUpdate() => Say("late");
    }

    static Probe Put(SceneObject on, string name, string failsIn = "") => on.Add(new Probe { Name = name, FailsIn = failsIn });

    string Take()
    {
        var all = string.Join(", ", Heard);
        Heard.Clear();
        return all;
    }

    [Fact]
    public void Hooks_run_in_groups_by_kind_while_a_tree_is_built()
    {
        _ = Heard;
        var tree = Stage.Root.Build("tree", root =>
        {
            Put(root, "a");
            Put(root.New("child"), "b");
        });
        Assert.Equal("a create, b create, a enable, b enable", Take());
        Step();
        Assert.Equal("a start, b start, a update, b update, a late, b late", Take());
        tree.Destroy();
        Assert.NotNull(tree.Live());
        Step();
        Assert.Equal("a update, b update, a late, b late, a disable, b disable, b destroy, a destroy", Take());
        Assert.Null(tree.Live());
        Assert.Null(tree.Children.FirstOrDefault());
    }

    [Fact]
    public void Creation_waits_for_the_first_activation_and_then_runs_inside_the_call()
    {
        _ = Heard;
        var item = Stage.Root.New("item");
        item.SetActive(false);
        var probe = Put(item, "a");
        Assert.Equal("", Take());
        item.SetActive(true);
        Assert.Equal("a create, a enable", Take());
        probe.Enabled = false;
        Step();
        Assert.Equal("a disable", Take());
        probe.Enabled = true;
        Step();
        Assert.Equal("a enable, a start, a update, a late", Take());
        item.SetActive(false);
        item.SetActive(true);
        Step();
        Assert.Equal("a disable, a enable, a update, a late", Take());
    }

    [Fact]
    public void A_failing_component_is_named_in_the_log_and_the_frame_goes_on()
    {
        _ = Heard;
        Put(Stage.Root.New("broken"), "a", "update");
        Put(Stage.Root.New("sound"), "b");
        Step();
        Assert.Contains("b late", Take());
        Assert.Contains(Lines, line => line.Severity == LogSeverity.Exception && line.Text.Contains("broken"));
    }

    [Fact]
    public void Routines_run_at_once_wait_in_order_and_end_with_their_component()
    {
        var said = new List<string>();
        var item = Stage.Root.New("item").Add<Runner>();
        var first = item.Begin(async token =>
        {
            said.Add("begun");
            await Wait.NextFrame(token);
            said.Add("next");
            await Wait.Seconds(0.5, token);
            said.Add("half a second");
            await Wait.Until(() => said.Contains("go"), token);
            said.Add("gone");
        });
        item.Begin(async token =>
        {
            await Wait.NextFrame(token);
            said.Add("second");
            await Wait.RealSeconds(1000, token);
            said.Add("never");
        });
        Assert.Equal(["begun"], said);
        Step();
        Assert.Equal(["begun", "next", "second"], said);
        Step(29);
        Assert.DoesNotContain("half a second", said);
        Step(3);
        Assert.Contains("half a second", said);
        said.Add("go");
        Step();
        Assert.Contains("gone", said);
        Assert.False(first.IsRunning);
        item.Owner.Destroy();
        Step();
        Step(2, 2000);
        Assert.DoesNotContain("never", said);
        Assert.DoesNotContain(Lines, line => line.Severity >= LogSeverity.Error);
    }

    sealed class Runner : Component
    {
        public Routine Begin(Func<CancellationToken, Task> routine) => Run(routine);
    }

    [Fact]
    public void Copies_start_as_authored_and_their_handlers_act_on_themselves()
    {
        var made = new List<Counter>();
        var template = Stage.Root.Template("row", row =>
        {
            var counter = row.Add<Counter>();
            counter.Press = () => counter.Presses++;
            made.Add(counter);
        });
        template.Get<Counter>()!.Press();
        var copy = template.Copy().Get<Counter>()!;
        var copyOfCopy = copy.Owner.Copy(copyName: "third").Get<Counter>()!;
        copy.Press();
        copy.Press();
        Assert.Equal([1, 2, 0], made.Select(c => c.Presses));
        Assert.False(template.IsActive);
        Assert.True(copyOfCopy.Owner.IsActive);
        Assert.Contains("cannot be copied", Assert.Throws<InvalidOperationException>(() => Stage.Root.New("plain").Copy()).Message);
    }

    sealed class Counter : Component
    {
        public int Presses;
        public Action Press = () => { };
    }

    [Fact]
    public void Scenes_load_after_a_frame_merge_silently_and_unknown_ones_fail()
    {
        _ = Heard;
        Stage.Scenes.Register("home", root => Put(root.New("page"), "home"));
        var told = "";
        Stage.Scenes.Loaded += scene => told = $"{scene.Name}: {Take()}";
        var load = Stage.Scenes.Load("home");
        load.AllowActivation = false;
        Step(3);
        Assert.Equal(0.9f, load.Progress);
        load.AllowActivation = true;
        Step();
        Assert.Equal("home: home create, home enable", told);
        Assert.True(load.IsDone);
        var frame = Stage.Scenes.Create("frame");
        Take();
        Stage.Scenes.Merge(load.Task.Result!, frame.Root);
        Assert.Equal("", Take());
        Assert.Equal("page", frame.Root.Children.Single().Name);
        Assert.Null(Stage.Scenes.Find("home"));
        var unknown = Stage.Scenes.Load("nowhere");
        Assert.True(unknown.HasFailed);
        Assert.Contains(Lines, line => line.Text.Contains("nowhere"));
    }
}
