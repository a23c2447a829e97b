using SkiaSharp;
using Velkor.Engine;
using Velkor.Engine.Desktop;

namespace Velkor.Benchmarks;

/// <summary>A stage that is also drawn, with OpenGL as in the window. Each frame waits until its picture is finished.</summary>
public abstract class DrawnBenchmark : StageBenchmark
{
    OffscreenGl gl = null!;
    SKSurface surface = null!;
    Painter painter = null!;

    protected SKCanvas Canvas => surface.Canvas;

    public override void SetUp()
    {
        gl = new OffscreenGl();
        surface = gl.NewSurface((int)Stage.SmallestSize.X, (int)Stage.SmallestSize.Y);
        base.SetUp();
    }

    /// <summary>To be called at the end of building.</summary>
    protected void BeginDrawing()
    {
        painter = new Painter(Stage, gl.Context);
        Stage.Draw = () =>
        {
            if (painter.Paint(Canvas, Stage.PixelSize)) Finish();
        };
    }

    protected void Finish() => gl.Context.Flush(submit: true, synchronous: true);

    public override void CleanUp()
    {
        painter.Dispose();
        base.CleanUp();
        surface.Dispose();
        gl.Dispose();
    }
}
