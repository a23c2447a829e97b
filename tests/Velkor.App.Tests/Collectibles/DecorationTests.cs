using System.Numerics;
using Velkor.Art;
using Velkor.Core.Art;
using Velkor.Engine;
using Velkor.Timeline;
using Velkor.Timeline.Value;

namespace Velkor.App.Tests.Collectibles;

public sealed class DecorationTests : AppRunTest
{
    [Fact]
    public void A_tracer_follows_its_way_in_steps_turns_at_corners_and_comes_back()
    {
        var glint = Stage.Root.New("glint").At(Point.BottomLeft, 10, 10);
        var tracer = new PointTracerTransition(glint, Vector2.Zero, new(0, 100), new(100, 100)) { Speed = 100, FillData = [new(1, 1)] };
        var alpha = new GraphicAlphaTransition(glint.Add<Panel>()) { StartData = [new(0.5f, 1)], EndData = [new(0.5f, 0)] };
        var controller = glint.Add(new PointTracerTransitionController { Transition = tracer, FloatTransitions = [alpha], Bounce = true });
        controller.Play();
        Step(1, 0.25);
        Assert.Equal((new Vector2(0, 25), 0.5f), (Place(), glint.Get<Panel>()!.Color.A));
        Step(3, 0.25);
        Assert.Equal(new Vector2(0, 100), Place());
        Assert.Equal(315, glint.Transform.EulerDegrees.Z, 0.5f);
        Step(3, 0.25);
        Assert.Equal((new Vector2(75, 100), 0.5f), (Place(), glint.Get<Panel>()!.Color.A));
        Step(1, 0.25);
        Step(2, 0.25);
        Assert.Equal(new Vector2(50, 100), Place());
        controller.Stop();
        Assert.False(controller.IsPlaying);

        var stepping = new PointTracerTransition(glint, Vector2.Zero, new(0, 100)) { Speed = 100, Steps = 4, FillData = [new(1, 1, Easing.BackOut)] };
        stepping.Lay(invert: false);
        var seen = new HashSet<float>();
        for (var time = 0f; time <= 1; time += 0.02f)
        {
            stepping.Process(time);
            seen.Add(Place().Y);
        }
        Assert.Subset(new HashSet<float> { 0, 25, 50, 75, 100 }, seen);
        Assert.Contains(100, seen);

        Vector2 Place() => Vector2.Round(new Vector2(glint.Transform.LocalPosition.X, glint.Transform.LocalPosition.Y));
    }

    [Fact]
    public void Sparks_and_triggers_keep_to_the_clips_of_a_timeline()
    {
        var place = Stage.Root.New("place");
        var spray = place.New("spray").Add(new Particles { Rate = 100, Life = 0.1f });
        spray.Stop();
        var graph = new AnimatorGraph().Add(new AnimatorState("rest")).Add(new AnimatorState("jump", new MotionClip().Move("", MotionProperty.Scale, new Curve<float>(1).To(2, 1)))).OnTrigger("jump", "jump");
        var jumper = place.New("jumper").Add(new Animator { Graph = graph });
        var sparks = new ParticleTrack("sparks") { Clips = { new TimelineClip(1, 1) } };
        var jumps = new AnimatorTrack("jumps") { Clips = { new ValueClip<NameId>(2, 1, "jump") } };
        var player = place.Add(new TimelinePlayer()).Add(sparks).Add(jumps);
        player.Bind(sparks, spray);
        player.Bind(jumps, jumper);
        player.Play();
        Step(2, 0.25);
        Assert.Equal(0, spray.Count);
        Step(4, 0.25);
        Assert.True(spray.Count > 0);
        Assert.Equal(1, jumper.Transform.Scale.X);
        Step(5, 0.25);
        Assert.Equal(0, spray.Count);
        Assert.True(jumper.Transform.Scale.X > 1);
    }

    [Fact]
    public void Equal_shares_of_a_spline_are_equally_long()
    {
        Assert.Equal([new(0, 0), new(50, 0), new(100, 50), new(100, 100)], new Spline([new(0, 0), new(100, 0), new(100, 100)], 1).Points);
        var spline = new Spline([new(0, 0), new(300, 0), new(300, 300), new(0, 300)]);
        var points = Enumerable.Range(0, 41).Select(i => spline.GetPoint(i / 40f)).ToArray();
        Assert.Equal((new Vector2(0, 0), new Vector2(0, 300)), (points[0], points[^1]));
        var lengths = points.Zip(points[1..], Vector2.Distance).ToArray();
        Assert.InRange(lengths.Max() / lengths.Min(), 1, 1.05f);
    }

    [Fact]
    public void Letters_come_one_by_one_and_several_in_a_slow_frame()
    {
        var labels = Enumerable.Range(0, 3).Select(i => Stage.Root.New($"label {i}").Add<Label>()).ToArray();
        var typer = Stage.Root.Add(new TextTyper { TextFieldGroups = [[labels[0]], [labels[1], labels[2]]], AppendText = "_" });
        typer.SetText("Ada", "Lovel");
        typer.Type();
        Assert.Equal((false, "_", ""), (labels[0].Owner.ActiveSelf, labels[1].Text, labels[2].Text));
        Step(1, 0.13);
        Assert.Equal("A_", labels[1].Text);
        Step(1, 0.25);
        Assert.Equal(("Ada", "_"), (labels[1].Text, labels[2].Text));
        Step(5, 0.13);
        Assert.Equal(("Lovel", false), (labels[2].Text, typer.IsTyping));
        typer.Type();
        Step(1, 0.13);
        typer.Stop();
        Assert.Equal(("_", ""), (labels[1].Text, labels[2].Text));
    }

    [Theory]
    [InlineData(TriggerRandomizer.Mode.PlayAll)]
    [InlineData(TriggerRandomizer.Mode.DoNotRepeatLast)]
    public void Chance_keeps_to_its_rules(TriggerRandomizer.Mode mode)
    {
        var fired = new List<string>();
        string[] names = ["a", "b", "c"];
        var randomizer = new TriggerRandomizer(mode, ("a", 1), ("b", 1), ("c", 1));
        var graph = new AnimatorGraph().Add(new AnimatorState("idle"));
        foreach (var name in names) graph.Add(new AnimatorState(name) { Entered = _ => fired.Add(name) }).OnTrigger(name, name);
        var animator = Stage.Root.Add(new Animator { Graph = graph });
        for (var i = 0; i < 60; i++)
        {
            randomizer.Enter(animator);
            Step();
        }
        if (mode == TriggerRandomizer.Mode.PlayAll) Assert.All(fired.Chunk(3), chunk => Assert.Equal(names, chunk.Order()));
        else Assert.All(fired.Zip(fired.Skip(1)), pair => Assert.NotEqual(pair.First, pair.Second));
    }

    [Fact]
    public void Tracks_lead_values_by_the_weight_of_their_clips()
    {
        var image = Stage.Root.New("image").Add(new Image { Color = new Color(0, 0, 0) });
        var sums = new List<Color>();
        var control = new ControlTrack<Graphic, Color>("image", MotionProperty.Color) { Clips = { new ValueClip<Color>(1, 2, Color.White) { EaseIn = 1 } } };
        var value = ValueTracks.Color<Image>("image", (_, sum) => sums.Add(sum));
        value.Clips.AddRange([new ValueClip<Color>(1, 1, new Color(1, 0, 0)), new ValueClip<Color>(1.5, 1.5, new Color(0, 0, 1))]);
        var player = Stage.Root.Add<TimelinePlayer>().Add(control).Add(value);
        player.Bind("image", image);
        player.Play();
        Assert.Equal((new Color(0, 0, 0), default), (image.Color, sums[^1]));
        Step(6, 0.25);
        Assert.Equal((new Color(0.5f, 0.5f, 0.5f), new Color(1, 0, 0)), (image.Color, sums[^1]));
        Step(1, 0.25);
        Assert.Equal(new Color(0.5f, 0, 0.5f), sums[^1]);
        player.Stop();
        Assert.Equal(new Color(0, 0, 0), image.Color);
    }

    [Fact]
    public void Boxes_are_filled_axis_by_axis()
    {
        var scale = BoundsScaler.GetScale(new(2, 5, 3), BoundsScaler.Type.Uniform, BoundsScaler.Type.UniformExclusive, BoundsScaler.Type.None);
        Assert.Equal(new Vector3(2, 2, 1), scale);
        Assert.Equal(new Vector3(1, 0, 0), BoundsScaler.GetPosition(new(3, 5, 3), Vector3.One, new(1, 0.5f, 0.5f)));
    }
}
