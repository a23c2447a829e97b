using SkiaSharp;
using Velkor.Engine;
using Velkor.Engine.Desktop;
using Velkor.Redemption;
using Velkor.Testing;

namespace Velkor.Benchmarks;

/// <summary>
/// Opens a pack in the whole app, as a person does, and says for each moment how long its frames take. Given a folder, it keeps what is seen
/// there, so that one can look at every frame.
/// </summary>
sealed class OpeningFrames : IDisposable
{
    const int EachFrame = 3;

    readonly AppDriver app = new() { WatchesCelebrations = true };
    readonly OffscreenGl? gl = DrawnBenchmark.BeginGl();
    readonly SKSurface surface;
    readonly Painter painter;
    readonly string? folder;
    readonly List<double> times = [];
    int number;
    bool isDrawn;

    OpeningFrames(string? folder)
    {
        this.folder = folder;
        if (folder is not null) Directory.CreateDirectory(folder);
        app.PrepareApp().StartAsGuest();
        surface = gl.MakeSurface(app.Stage.PixelSize.Width, app.Stage.PixelSize.Height);
        painter = new Painter(app.Stage, gl?.Context);
        app.Stage.Draw = Draw;
    }

    public static void Run(string? folder)
    {
        using var opening = new OpeningFrames(folder);
        opening.Open();
    }

    void Draw()
    {
        if (painter.Paint(surface.Canvas, app.Stage.PixelSize)) gl?.Context.Flush(submit: true, synchronous: true);
        isDrawn = true;
    }

    void Open()
    {
        Console.WriteLine($"{"milliseconds",-24}{"frames",10}{"median",10}{"99 of 100",10}{"longest",10}");
        app.Wait(2);
        var granted = JsonMapper.Read<RedemptionResponseData>(
            app.Meanwhile(() => app.Backend.Controls.Grant(ProfileManager.Existing.ProfileId, """{"packs": {"pack-pe272g": 1}, "coins": 300}""")));
        _ = RedemptionAcquisitionHelper.AcquireAsync(granted);
        Moment("is brought", () => !app.Sees(Role.Button, "Tear it open"));
        Moment("the pack waits", 1);
        Press("Tear it open");
        Moment("torn", 0.55);
        Moment("light", 0.4);
        Moment("face down", 0.9);
        for (var card = 1; !app.SeesText("All yours"); card++)
        {
            Moment($"card {card}", 2);
            Press("Continue");
        }
        Moment("all", 1);
        Press("Continue");
        Moment("coins", 1.5);
        Press("Continue");
        Moment("sets", 2);
    }

    void Press(string name) => app.FindAll(Role.Button).First(button => button.Label == name).Press();

    void Moment(string name, double seconds)
    {
        var end = app.Stage.Time.Now + seconds;
        Moment(name, () => app.Stage.Time.Now < end);
    }

    void Moment(string name, Func<bool> goesOn)
    {
        times.Clear();
        for (var frame = 0; goesOn(); frame++)
        {
            isDrawn = false;
            app.Step();
            if (isDrawn) times.Add(app.LastFrame.TotalMilliseconds);
            if (folder is not null && frame % EachFrame == 0) Keep(name);
        }
        if (times.Count == 0) return;
        var (median, most, longest) = FrameTimes.Sorted(times);
        Console.WriteLine($"{name,-24}{times.Count,10}{median,10:F1}{most,10:F1}{longest,10:F1}");
    }

    void Keep(string name)
    {
        using var picture = surface.Snapshot();
        using var raster = picture.ToRasterImage(ensurePixelData: true);
        using var jpeg = raster.Encode(SKEncodedImageFormat.Jpeg, 85);
        File.WriteAllBytes(Path.Combine(folder!, $"{number++:0000} {name}.jpg"), jpeg.AsSpan());
    }

    public void Dispose()
    {
        app.Stage.Draw = null;
        painter.Dispose();
        app.Dispose();
        surface.Dispose();
        gl?.Dispose();
    }
}
