using SkiaSharp;
using Velkor.Engine;
using Velkor.Engine.Desktop;
using Velkor.Testing;

namespace Velkor.Benchmarks;

/// <summary>A stage that is also drawn, with OpenGL as in the window, where there is any. Each frame waits until its picture is finished.</summary>
public abstract class DrawnBenchmark : StageBenchmark
{
    OffscreenGl? gl;
    SKSurface surface = null!;
    Painter painter = null!;

    protected SKCanvas Canvas => surface.Canvas;

    /// <summary>Without OpenGL the processor draws, and the times say little about a window.</summary>
    internal static OffscreenGl? BeginGl()
    {
        var gl = OffscreenGl.TryCreate(out var lack);
        if (gl is null) Console.WriteLine($"{lack} The processor draws.");
        return gl;
    }

    public override void SetUp()
    {
        gl = BeginGl();
        surface = gl.MakeSurface((int)Stage.SmallestSize.X, (int)Stage.SmallestSize.Y);
        base.SetUp();
    }

    /// <summary>To be called at the end of building.</summary>
    protected void BeginDrawing()
    {
        painter = new Painter(Stage, gl?.Context);
        Stage.Draw = () =>
        {
            if (painter.Paint(Canvas, Stage.PixelSize)) Finish();
        };
    }

    protected void Finish() => gl?.Context.Flush(submit: true, synchronous: true);

    public override void CleanUp()
    {
        painter.Dispose();
        base.CleanUp();
        surface.Dispose();
        gl?.Dispose();
    }
}
