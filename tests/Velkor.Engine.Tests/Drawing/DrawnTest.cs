using SkiaSharp;

namespace Velkor.Engine.Tests;

/// <summary>A stage that is drawn by the processor, so that a test can ask for its pixels.</summary>
public abstract class DrawnTest : ControlTest
{
    readonly SKSurface surface = SKSurface.Create(new SKImageInfo(750, 1334));
    readonly Painter painter;

    protected DrawnTest() => painter = new Painter(Stage, null);

    /// <summary>Steps once and draws what has changed. Returns whether anything had.</summary>
    protected bool Draw()
    {
        Step();
        return painter.Paint(surface.Canvas, Stage.PixelSize);
    }

    /// <summary>The pixels from the upper left corner, as the window shows them.</summary>
    protected SKBitmap Pixels()
    {
        using var shot = surface.Snapshot();
        return SKBitmap.FromImage(shot);
    }

    /// <summary>The same moment drawn by a painter that knows nothing of what was there before.</summary>
    protected SKBitmap Fresh()
    {
        using var other = SKSurface.Create(new SKImageInfo(750, 1334));
        using (var anew = new Painter(Stage, null)) anew.PaintAll(other.Canvas);
        using var shot = other.Snapshot();
        return SKBitmap.FromImage(shot);
    }

    protected SKColor At(int x, int y)
    {
        using var pixels = Pixels();
        return pixels.GetPixel(x, y);
    }

    protected static int CountDifferent(SKBitmap a, SKBitmap b, int tolerance = 8)
    {
        var (first, second) = (a.Bytes, b.Bytes);
        Assert.Equal(first.Length, second.Length);
        var different = 0;
        for (var i = 0; i < first.Length; i++)
            if (Math.Abs(first[i] - second[i]) > tolerance) different++;
        return different;
    }

    protected static Panel Box(SceneObject parent, Color color, float x, float y, float size = 100)
    {
        var panel = parent.New("box").At(Point.TopLeft, size, size, x, -y).Add<Panel>();
        panel.Color = color;
        return panel;
    }

    public override void Dispose()
    {
        painter.Dispose();
        base.Dispose();
        surface.Dispose();
    }
}
