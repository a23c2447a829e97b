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

    [OpenGlFact]
    public void A_sheet_on_the_graphics_card_is_shown_and_taken_as_a_picture()
    {
        var card = Stage.Root.New("card").At(Point.Centre, 200, 300);
        card.Transform.EulerDegrees = new System.Numerics.Vector3(0, 30, 0);
        var sheet = card.Add(new Sheet { Detail = 1 });
        card.New("left").At(Point.Left, 100, 300).Add<Panel>().Color = new Color(1, 0, 0);
        var (seen, taken, width) = PictureThread.Draw(gl =>
        {
            using var entered = Run.Enter();
            using var surface = gl!.NewSurface(750, 1334);
            using var painter = new Painter(Stage, gl.Context);
            Stage.Draw = () => painter.Paint(surface.Canvas, Stage.PixelSize);
            Step();
            var capture = sheet.Capture();
            Step(2);
            Stage.Draw = null;
            using var picture = capture.Result;
            using var pixels = Read(surface);
            return (pixels.GetPixel(330, 667), (picture.ReadPixel(50, 150), picture.ReadPixel(150, 150).A), picture.Width);
        });
        Assert.Equal((SKColors.Red, (new Color(1, 0, 0), 0), 200), (seen, taken, width));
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
