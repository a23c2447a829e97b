using System.Diagnostics;
using BenchmarkDotNet.Attributes;
using SkiaSharp;
using Velkor.Engine;
using Velkor.Engine.Desktop;
using Velkor.Testing;

namespace Velkor.Benchmarks;

/// <summary>Opening a screen and going back, with both transitions; drawing apart. Each should stay far under 100 ms.</summary>
[MemoryDiagnoser]
public class ScreenChange
{
    protected AppDriver App { get; private set; } = null!;

    [GlobalSetup]
    public virtual void SetUp()
    {
        App = new AppDriver();
        App.PrepareApp().StartAsGuest();
    }

    [Benchmark]
    public void ThereAndBack()
    {
        Navigator.Open(LayoutDefinitions.GetMissionsScreen());
        App.Until(() => !NavigationManager.Existing.Navigating);
        Navigator.NavigateBack();
        App.Until(() => !NavigationManager.Existing.Navigating);
    }

    [GlobalCleanup]
    public virtual void CleanUp() => App.Dispose();
}

/// <summary>The same with every frame of the transitions drawn, some thirty of them. Each must be ready in 16 ms.</summary>
public class DrawnScreenChange : ScreenChange
{
    OffscreenGl? gl;
    SKSurface surface = null!;
    Painter painter = null!;
    readonly List<double> frames = [];

    public override void SetUp()
    {
        gl = DrawnBenchmark.BeginGl();
        base.SetUp();
        surface = gl.MakeSurface(App.Stage.PixelSize.Width, App.Stage.PixelSize.Height);
        painter = new Painter(App.Stage, gl?.Context);
        App.Stage.Draw = () =>
        {
            var start = Stopwatch.GetTimestamp();
            if (painter.Paint(surface.Canvas, App.Stage.PixelSize)) gl?.Context.Flush(submit: true, synchronous: true);
            frames.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        };
    }

    public override void CleanUp()
    {
        App.Stage.Draw = null;
        frames.Sort();
        Console.WriteLine($"{frames.Count} frames: half of them within {frames[frames.Count / 2]:0.0} ms, 99 of 100 within {frames[frames.Count * 99 / 100]:0.0} ms, the slowest {frames[^1]:0.0} ms");
        painter.Dispose();
        base.CleanUp();
        surface.Dispose();
        gl?.Dispose();
    }
}
