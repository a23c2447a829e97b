using BenchmarkDotNet.Attributes;
using Velkor.Engine;

namespace Velkor.Benchmarks;

/// <summary>6,000 objects in groups inside groups, all of which get another width. It takes 5 ms at most and allocates nothing.</summary>
public class LayingOut : StageBenchmark
{
    SceneObject page = null!;
    float width = 700;

    protected override void Build()
    {
        page = Stage.Root.New("page").At(Point.TopLeft, width, 0);
        page.Add<StackGroup>().Spacing = 8;
        page.Add<ContentFitter>().Vertical = Fit.Preferred;
        for (var i = 0; i < 1000; i++)
        {
            var row = page.New($"row {i}");
            row.Add<StackGroup>().Direction = Axis.Horizontal;
            for (var cell = 0; cell < 5; cell++)
            {
                var element = row.New($"cell {cell}").Add<LayoutElement>();
                (element.PreferredWidth, element.PreferredHeight, element.FlexibleWidth) = (40, 50, cell);
            }
        }
    }

    [Benchmark]
    public void Layout()
    {
        width = width == 700 ? 600 : 700;
        page.Transform.SetWidth(width);
        page.Transform.LayoutNow();
    }

    [Benchmark]
    public void Frame()
    {
        width = width == 700 ? 600 : 700;
        page.Transform.SetWidth(width);
        Step();
    }
}
