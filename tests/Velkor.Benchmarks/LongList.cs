using BenchmarkDotNet.Attributes;
using Velkor.Engine;

namespace Velkor.Benchmarks;

/// <summary>Frames of a grid of 10,000 cards that rushes by; drawing apart. They should stay under 4 ms.</summary>
public class LongList : StageBenchmark
{
    VirtualGrid grid = null!;

    protected override void Build()
    {
        Stage.Resize(1600, 1334);
        grid = BuildList();
    }

    VirtualGrid BuildList()
    {
        var area = Stage.Root.New("list").Fill();
        ScrollView.Make(area, Axis.Vertical);
        var made = area.Add(new VirtualGrid { SmallestCellWidth = 160, Spacing = 8, HeightFor = width => width * 1.4f, BuildCell = BuildCard, Fill = FillCard });
        made.Show(10_000);
        return made;
    }

    static void BuildCard(SceneObject card)
    {
        card.Add<Panel>().CatchesPointer = true;
        card.Add<Button>();
        foreach (var line in new[] { "name", "set", "number" })
            card.New(line).Top(30, from: line.Length * 30).Add<Label>().FontSize = 22;
    }

    static void FillCard(SceneObject card, int index)
    {
        card.Children[0].Get<Label>()!.Text = $"A player called {index}";
        card.Children[1].Get<Label>()!.Text = "Legends of the season";
        card.Children[2].Get<Label>()!.Text = $"# {index} of 10,000";
    }

    [Benchmark]
    public void Scrolled()
    {
        // three rows of cards in a frame, from the top to the end and again
        grid.View.DistanceFromTop = (grid.View.DistanceFromTop + 700) % grid.View.Hidden(Axis.Vertical);
        Step();
    }

    [Benchmark]
    public void Opened()
    {
        grid.Owner.DestroyNow();
        grid = BuildList();
        Step();
    }
}
