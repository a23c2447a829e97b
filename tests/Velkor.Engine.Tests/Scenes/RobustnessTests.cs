namespace Velkor.Engine.Tests;

/// <summary>What hooks and listeners do to the stage while it calls them must not bring it out of step, nor end the process.</summary>
public sealed class RobustnessTests : EngineTest
{
    sealed class Acting : Component, IUpdated
    {
        public Action? Created, WhenEnabled, Started, Disabled, Destroyed;
        public int Updates;
        protected internal override void OnCreate() => Created?.Invoke();
        protected internal override void OnEnable() => WhenEnabled?.Invoke();
        protected internal override void OnStart() => Started?.Invoke();
        protected internal override void OnDisable() => Disabled?.Invoke();
        protected internal override void OnDestroy() => Destroyed?.Invoke();
        public void OnUpdate() => Updates++;
    }

    [Theory]
    [InlineData("create")]
    [InlineData("enable")]
    [InlineData("start")]
    [InlineData("disable")]
    [InlineData("destroy")]
    public void An_object_may_destroy_itself_in_each_hook(string hook)
    {
        var parent = Stage.Root.New("parent");
        var item = parent.New("item");
        var next = parent.New("next").Add<Acting>();
        void Destroy() => item.DestroyNow();
        var acting = new Acting();
        switch (hook)
        {
            case "create": acting.Created = Destroy; break;
            case "enable": acting.WhenEnabled = Destroy; break;
            case "start": acting.Started = Destroy; break;
            case "disable": acting.Disabled = Destroy; break;
            default: acting.Destroyed = Destroy; break;
        }
        item.Add(acting);
        Step();
        parent.SetActive(false);
        Assert.False(next.IsRunning);
        parent.Destroy();
        Step(2);
        Assert.True(acting.IsDestroyed);
        Assert.False(acting.IsRunning);
        Assert.Equal(1, next.Updates);
        Assert.Empty(Lines);
    }

    [Fact]
    public void An_object_that_shows_itself_again_while_it_is_hidden_is_whole()
    {
        var item = Stage.Root.New("item");
        var child = item.New("child").Add<Acting>();
        var acting = item.Add(new Acting { Disabled = () => item.SetActive(true) });
        item.SetActive(false);
        Assert.True(acting.IsRunning);
        Assert.True(child.IsRunning);
        item.DestroyNow();
        Step();
        Assert.Equal((0, 0), (acting.Updates, child.Updates));
    }

    [Fact]
    public void Listeners_that_fail_keep_neither_the_frame_nor_the_end_from_coming()
    {
        var item = Stage.Root.New("item").Add<Acting>();
        item.Alive.Register(() => throw new InvalidOperationException("at the end"));
        Stage.Notices.LowMemory += () => throw new InvalidOperationException("without memory");
        Stage.Notices.WantsToQuit += () => throw new InvalidOperationException("while asked");
        Stage.Notices.ReportLowMemory();
        Stage.Notices.AskToQuit();
        item.Destroy();
        Step();
        Assert.True(Run.IsQuitting);
        Assert.True(item.IsDestroyed);
        Assert.Equal(3, Lines.Count);
    }

    sealed class Immeasurable : Component, IMeasured
    {
        public LayoutSize Measure(Axis axis) => throw new InvalidOperationException("no size");
    }

    [Fact]
    public void What_cannot_be_measured_leaves_the_rest_of_the_layout_alone()
    {
        var broken = Stage.Root.New("broken");
        broken.Add<StackGroup>();
        broken.New("child").Add<Immeasurable>();
        var whole = Stage.Root.New("whole").Add<StackGroup>();
        var child = whole.Owner.New("child");
        child.Add(new LayoutElement { MinimumHeight = 70 });
        Step();
        Assert.Equal(70, child.Transform.Height);
        Assert.Contains(Lines, line => line.Text.Contains("broken", StringComparison.Ordinal));
    }

    [Fact]
    public void A_routine_that_has_ended_is_held_by_nobody()
    {
        var host = Stage.Root.New("host").Add<Acting>();
        var routine = Start(host);
        Step(2);
        GC.Collect();
        Assert.False(routine.IsAlive);
        GC.KeepAlive(host);
    }

    [System.Runtime.CompilerServices.MethodImpl(System.Runtime.CompilerServices.MethodImplOptions.NoInlining)]
    static WeakReference Start(Acting host)
    {
        var held = new object();
        Routine.Start(host, async token =>
        {
            // whoever waits for the token is kept by it
            token.Register(static thing => GC.KeepAlive(thing), held);
            await Wait.NextFrame(token);
        }, host.Alive);
        return new WeakReference(held);
    }

    [Fact]
    public void A_picture_that_comes_too_late_is_given_back()
    {
        var image = Stage.Root.New("image").Add<Image>();
        image.Owner.DestroyNow();
        using var surface = SkiaSharp.SKSurface.Create(new SkiaSharp.SKImageInfo(2, 2));
        var picture = new Picture(surface.Snapshot());
        image.Picture = picture;
        Assert.True(picture.IsReleased);
    }

    sealed class Ruler : Component, ISizeWatcher
    {
        public float Seen { get; private set; }
        public void OnSizeChanged() => Seen = Transform.Width;
    }

    [Fact]
    public void A_size_that_changed_out_of_sight_is_heard_on_coming_back()
    {
        var ruler = Stage.Root.New("ruler").At(Point.Centre, 100, 100).Add<Ruler>();
        Step();
        ruler.Owner.SetActive(false);
        ruler.Transform.SetWidth(200);
        Step();
        ruler.Owner.SetActive(true);
        Step();
        Assert.Equal(200, ruler.Seen);
    }

    sealed class Restless : Component, ISizeWatcher
    {
        public void OnSizeChanged() => Transform.SetWidth(Transform.Width + 1);
    }

    [Fact]
    public void A_layout_that_never_settles_is_named_once()
    {
        Stage.Root.New("restless").Add<Restless>();
        Step(5);
        Assert.Contains("restless", Assert.Single(Lines).Text);
    }

    sealed class StoppingTrack() : TimelineTrack("")
    {
        public override TimelineMixer CreateMixer() => new Mixer();

        sealed class Mixer : TimelineMixer
        {
            public override void OnTimelineStopped() => Player.Stop();
            public override void OnDestroyed() => Player.Stop();
        }
    }

    [Fact]
    public void A_timeline_may_be_stopped_by_whoever_hears_that_it_stops()
    {
        var player = Stage.Root.New("timeline").Add<TimelinePlayer>();
        player.Add(new StoppingTrack()).Duration = 1;
        player.Play();
        player.Stop();
        Assert.Equal((false, 0.0), (player.IsPlaying, player.Time));
    }
}
