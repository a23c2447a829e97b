namespace Velkor.App.Tests;

public sealed class QualityTests : AppRunTest
{
    readonly QualityManager quality;
    readonly PerformanceManager performance;

    public QualityTests()
    {
        quality = Stage.Root.New("quality").Add<QualityManager>();
        quality.Initialize();
        performance = quality.Owner.Add<PerformanceManager>();
        performance.StartMonitor();
    }

    // Each picture takes this long, on the clock that the stage measures with.
    void DrawFor(double seconds, double each) => DrawFor(seconds, () => each);

    void DrawFor(double seconds, Func<double> each)
    {
        Stage.Draw = () => Clock.Now += TimeSpan.FromSeconds(each());
        for (var until = Clock.Now.AddSeconds(seconds); Clock.Now < until; Step())
            Stage.Drawing.MarkAll();
    }

    [Fact]
    public void Quality_follows_what_the_machine_can_do()
    {
        Assert.Equal(PerformanceState.Full, performance.State);
        DrawFor(2, each: 0.05);
        Assert.Equal(PerformanceState.Full, performance.State);
        DrawFor(1.5, each: 0.05);
        Assert.Equal((PerformanceState.Good, 3), (performance.State, quality.CurrentProfile));
        Assert.True(Stage.ShaderDetail < 1);
        DrawFor(60, each: 0.4);
        Assert.Equal(PerformanceState.Poor, performance.State);
        DrawFor(30, each: 0.002);
        Assert.Equal((PerformanceState.Full, 1f), (performance.State, Stage.ShaderDetail));
    }

    [Fact]
    public void A_level_that_was_too_much_is_tried_again_ever_later()
    {
        DrawFor(300, () => Stage.ShaderDetail > 0.6 ? 0.05 : 0.01);
        Assert.InRange(Lines.Count(static line => line.Text.Contains("State Changed", StringComparison.Ordinal)), 4, 20);
        DrawFor(300, each: 0.002);
        Assert.Equal(PerformanceState.Full, performance.State);
        // something else that keeps the machine busy now and then says nothing about the level
        for (var hour = 0; hour < 10; hour++)
        {
            DrawFor(4, each: 0.05);
            Assert.NotEqual(PerformanceState.Full, performance.State);
            DrawFor(60, each: 0.002);
            Assert.Equal((hour, PerformanceState.Full), (hour, performance.State));
        }
    }

    [Fact]
    public void A_scene_at_rest_says_nothing_about_the_machine()
    {
        quality.SetProfile(99);
        Step(600);
        Assert.Equal((PerformanceState.Full, 4), (performance.State, quality.CurrentProfile));
    }

    [Fact]
    public void Fewer_pictures_are_drawn_when_fewer_are_wanted()
    {
        var drawn = 0;
        Stage.Draw = () => drawn++;
        Stage.TargetFrameRate = 20;
        for (var step = 0; step < 60; step++)
        {
            Stage.Drawing.MarkAll();
            Step();
        }
        Assert.Equal(20, drawn);
    }
}
