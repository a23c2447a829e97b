using System.Numerics;
using BenchmarkDotNet.Attributes;
using Velkor.Engine;

namespace Velkor.Benchmarks;

/// <summary>Fifty things that move, fade and turn without end. A frame of them allocates nothing, drawing included.</summary>
public class RunningAnimations : DrawnBenchmark
{
    protected override void Build()
    {
        var sway = new MotionClip()
            .Move("", MotionProperty.Turn, new Curve<Vector3>(Vector3.Zero).To(new Vector3(0, 0, 90), 0.5f, Easing.SineInOut).To(Vector3.Zero, 1))
            .Move("", MotionProperty.Alpha, new Curve<float>(1).To(0.2f, 0.5f).To(1, 1));
        var graph = new AnimatorGraph().Add(new AnimatorState("Sway", sway) { Loops = true });
        for (var i = 0; i < 50; i++)
        {
            var item = Stage.Root.New($"item {i}").At(Point.TopLeft, 80, 80, i % 7 * 100, i / 7 * -100);
            item.Add<Panel>().Radius = 16;
            item.Add(new Animator { Graph = graph });
        }
        BeginDrawing();
    }

    [Benchmark]
    public void Frame() => Step();
}
