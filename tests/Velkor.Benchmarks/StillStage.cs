using BenchmarkDotNet.Attributes;
using Velkor.Engine;

namespace Velkor.Benchmarks;

/// <summary>A frame in which nothing changes. It draws and allocates nothing; sixty of them stay far below a hundredth of a second.</summary>
public class StillStage : StageBenchmark
{
    protected override void Build()
    {
        for (var i = 0; i < 1000; i++)
        {
            var row = Stage.Root.New($"row {i}").Top(90, from: i * 100);
            row.Add<Panel>().CatchesPointer = true;
            row.Add<Button>();
            row.New("text").Fill().Add<Label>().Text = $"Row {i}";
        }
    }

    public override void SetUp()
    {
        base.SetUp();
        Stage.Drawing.Damage.Clear();
        Stage.Draw = static () => throw new InvalidOperationException("Nothing has changed, and yet the stage is drawn.");
    }

    [Benchmark]
    public void Frame() => Step();
}
