using SkiaSharp;
using Velkor.Engine;

namespace Velkor.Testing;

/// <summary>A window to look at: its size in window units, and the pixels to each of them.</summary>
public readonly record struct WindowShape(int Width, int Height, float Scale = 1)
{
    public override string ToString() => Scale == 1 ? $"{Width}x{Height}" : FormattableString.Invariant($"{Width}x{Height}@{Scale}");
}

public sealed partial class AppDriver
{
    /// <summary>Where pictures go: the folder named by VELKOR_SCREENSHOTS, or TestResults/screenshots beside the test assembly.</summary>
    public static string ScreenshotFolder => Environment.GetEnvironmentVariable("VELKOR_SCREENSHOTS") is { Length: > 0 } folder
        ? folder
        : Path.Combine(AppContext.BaseDirectory, "TestResults", "screenshots");

    /// <summary>Gives the app a window of another shape.</summary>
    public void Resize(WindowShape shape)
    {
        Stage.Resize((int)(shape.Width * shape.Scale), (int)(shape.Height * shape.Scale));
        Step();
    }

    /// <summary>Saves what a person sees at this moment as a PNG file. Returns its path.</summary>
    public string Screenshot(string name)
    {
        using var picture = Look();
        using var png = picture.Encode(SKEncodedImageFormat.Png, 100);
        var path = Path.Combine(ScreenshotFolder, $"{name}.png");
        Directory.CreateDirectory(ScreenshotFolder);
        File.WriteAllBytes(path, png.AsSpan());
        return path;
    }

    /// <summary>Saves the same moment in windows of several shapes, and goes back to the one before.</summary>
    public void Screenshot(string name, params ReadOnlySpan<WindowShape> shapes)
    {
        var before = Stage.PixelSize;
        foreach (var shape in shapes)
        {
            Resize(shape);
            Screenshot($"{name} {shape}");
        }
        Resize(new WindowShape(before.Width, before.Height));
    }

    /// <summary>What a person sees at this moment, drawn with OpenGL where there is any.</summary>
    public SKImage Look() => PictureThread.Draw(gl =>
    {
        // this thread stands in for the scene thread, which waits meanwhile
        using var entered = Run.Enter();
        using var surface = gl.MakeSurface(Stage.PixelSize.Width, Stage.PixelSize.Height);
        using var painter = new Painter(Stage, gl?.Context);
        painter.PaintAll(surface.Canvas);
        var shot = surface.Snapshot();
        // one that the processor has drawn would give itself
        if (gl is null) return shot;
        using (shot) return shot.ToRasterImage(ensurePixelData: true);
    });
}
