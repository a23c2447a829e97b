using SkiaSharp;
using Velkor.Testing;

namespace Velkor.Engine.Tests.Desktop;

public sealed class OffscreenGlTests : EngineTest
{
    [OpenGlFact]
    public void OpenGl_without_a_display_draws_what_the_processor_draws()
    {
        var panel = Stage.Root.New("panel").At(Point.Centre, 400, 300).Add<Panel>();
        (panel.Color, panel.Radius, panel.LineColor, panel.LineWidth) = (new Color(0.9f, 0.3f, 0.1f), 40, new Color(0.2f, 0.6f, 1), 6);
        panel.Transform.EulerDegrees = new System.Numerics.Vector3(0, 0, 20);
        Stage.Resize(375, 667);
        Step();

        using var onProcessor = SKSurface.Create(new SKImageInfo(375, 667, SKColorType.Rgba8888, SKAlphaType.Premul));
        using (var painter = new Painter(Stage, null)) painter.PaintAll(onProcessor.Canvas);

        using var expected = Read(onProcessor);
        using var actual = PictureThread.Draw(gl =>
        {
            using var onCard = gl!.NewSurface(375, 667);
            using (var painter = new Painter(Stage, gl.Context)) painter.PaintAll(onCard.Canvas);
            return Read(onCard);
        });
        Assert.Equal(expected.GetPixel(187, 333), actual.GetPixel(187, 333));
        Assert.NotEqual(SKColors.Black, actual.GetPixel(187, 333));
        Assert.InRange(MeanDifference(expected, actual), 0, 0.1);
    }

    /// <summary>A test that is skipped, and says why, where there is no OpenGL.</summary>
    sealed class OpenGlFactAttribute : FactAttribute
    {
        public OpenGlFactAttribute() => Skip = PictureThread.Lack;
    }

    static SKBitmap Read(SKSurface surface)
    {
        using var shot = surface.Snapshot();
        return SKBitmap.FromImage(shot);
    }

    // edges are smoothed a little differently
    static double MeanDifference(SKBitmap a, SKBitmap b)
    {
        var (first, second) = (a.Bytes, b.Bytes);
        Assert.Equal(first.Length, second.Length);
        return first.Zip(second, (x, y) => Math.Abs(x - y)).Average();
    }
}
