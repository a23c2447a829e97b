using System.Numerics;
using BenchmarkDotNet.Attributes;
using Velkor.Engine;

namespace Velkor.Benchmarks;

/// <summary>Frames of a full page that the wheel keeps in motion: the engine's part, without and with drawing.</summary>
public abstract class WheelScrolling : DrawnBenchmark
{
    ScrollView view = null!;
    Action draw = null!;
    float direction = -1;

    protected override void Build()
    {
        view = ScrollView.Make(Stage.Root.New("page").Fill(), Axis.Vertical);
        FillPage(view.Content!);
        BeginDrawing();
        draw = Stage.Draw!;
    }

    protected abstract void FillPage(SceneObject content);

    [Benchmark]
    public void Scene()
    {
        Stage.Draw = null;
        Turn();
    }

    [Benchmark]
    public void SceneAndPicture()
    {
        Stage.Draw = draw;
        Turn();
    }

    void Turn()
    {
        if (!view.IsMoving)
        {
            if (view.DistanceFromTop <= 1) direction = -1;
            else if (view.DistanceFromTop >= view.Hidden(Axis.Vertical) - 1) direction = 1;
            Stage.Input.Scroll(new Vector2(300, 600), new Vector2(0, direction * 5));
        }
        Step();
    }
}

/// <summary>2,000 small panels seen at once, and as many out of sight.</summary>
public class ScrolledPanels : WheelScrolling
{
    protected override void FillPage(SceneObject content)
    {
        content.Transform.SetHeight(2 * 1334);
        for (var i = 0; i < 4000; i++)
        {
            var panel = content.New($"panel {i}").At(Point.TopLeft, 16, 24, i % 40 * 18.5f, i / 40 * -26.5f).Add<Panel>();
            (panel.Radius, panel.Color) = (4, new Color(0.2f, 0.5f, 0.1f * (i % 10)));
        }
    }
}

/// <summary>A hundred rows of two labels each, a third of them in sight.</summary>
public class ScrolledTexts : WheelScrolling
{
    protected override void FillPage(SceneObject content)
    {
        content.Transform.SetHeight(100 * 40);
        for (var i = 0; i < 100; i++)
        {
            var row = content.New($"row {i}").Top(38, from: i * 40);
            foreach (var left in new[] { 8, 380 })
            {
                var label = row.New("text").At(Point.TopLeft, 360, 38, left).Add<Label>();
                (label.FontSize, label.Text) = (22, $"A line of text about the card {i}");
            }
        }
    }
}
