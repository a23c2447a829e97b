using BenchmarkDotNet.Attributes;
using Velkor.Engine;

namespace Velkor.Benchmarks;

/// <summary>Frames of a grid of 10,000 cards that rushes by; drawing apart. They should stay under 4 ms.</summary>
[MemoryDiagnoser]
public class LongList
{
    AppRun run = null!;
    IDisposable entered = null!;
    VirtualGrid grid = null!;

    [GlobalSetup]
    public void SetUp()
    {
        run = new AppRun(new RunOptions { DataFolder = Path.GetTempPath(), Clock = TimeProvider.System, Seed = 1 });
        entered = run.Enter();
        run.Stage.Resize(1600, 1334);
        var area = run.Stage.Root.New("list").Fill();
        ScrollView.Make(area, Axis.Vertical);
        grid = area.Add(new VirtualGrid { SmallestCellWidth = 160, Spacing = 8, HeightFor = width => width * 1.4f, BuildCell = BuildCard, Fill = FillCard });
        grid.Count = 10_000;
        run.Stage.Step();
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
    public void Frame()
    {
        // three rows of cards in a frame, from the top to the end and again
        grid.View.DistanceFromTop = (grid.View.DistanceFromTop + 700) % grid.View.Hidden(Axis.Vertical);
        run.Stage.Step();
    }

    [GlobalCleanup]
    public void CleanUp()
    {
        run.Dispose();
        entered.Dispose();
    }
}
