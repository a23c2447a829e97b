using System.Globalization;
using BenchmarkDotNet.Attributes;
using Velkor.Engine;

namespace Velkor.Benchmarks;

/// <summary>One number counts on a page of forty rows: most frames of an app at work are like this.</summary>
public class SmallChange : DrawnBenchmark
{
    Label count = null!;
    int frame;

    protected override void Build()
    {
        for (var i = 0; i < 40; i++)
        {
            var row = Stage.Root.New($"row {i}").Top(30, from: i * 32);
            row.Add<Panel>().Color = new Color(0.1f, 0.1f, 0.2f);
            count = row.New("text").Fill().Add<Label>();
            count.Text = $"Row {i}";
        }
        BeginDrawing();
    }

    [Benchmark]
    public void Frame()
    {
        count.Text = (++frame % 1000).ToString(CultureInfo.InvariantCulture);
        Step();
    }
}
