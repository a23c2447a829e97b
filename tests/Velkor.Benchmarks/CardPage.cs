using BenchmarkDotNet.Attributes;
using Velkor.Engine;

namespace Velkor.Benchmarks;

/// <summary>Five thousand cards, every fourth with foil, of which some twenty are seen. A frame should take less than 8 ms without a graphics card.</summary>
public class CardPage : DrawnBenchmark
{
    VirtualGrid grid = null!;

    protected override void Build()
    {
        var area = Stage.Root.New("page").Fill();
        ScrollView.Make(area, Axis.Vertical);
        grid = area.Add(new VirtualGrid
        {
            SmallestCellWidth = 160, Spacing = 16, HeightFor = static width => width * 1024 / 736,
            BuildCell = cell => CardFace.Build(cell, 0.22f, hasFoil: cell.Id % 4 == 0), Fill = static (cell, index) => cell.Get<CardFace>()!.Name = $"Card {index}",
        });
        grid.Show(5000);
        BeginDrawing();
    }

    [Benchmark]
    public void Scrolled()
    {
        grid.View.DistanceFromTop = (grid.View.DistanceFromTop + 24) % grid.View.Hidden(Axis.Vertical);
        Step();
    }
}
