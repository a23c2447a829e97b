using System.Diagnostics;
using System.Globalization;
using System.Text.RegularExpressions;

namespace Velkor.Benchmarks;

/// <summary>Starts the published app for somebody who has been here before, and reads in its log when its window was seen and home could be used.</summary>
static partial class PublishedStart
{
    const int Starts = 7;

    public static IEnumerable<Bar> Measure()
    {
        var folder = Directory.CreateTempSubdirectory("velkor-start-").FullName;
        AppInWindow.Run(folder, static (_, _) => Task.CompletedTask, static (_, _) => Task.CompletedTask);
        var starts = Enumerable.Range(0, Starts).Select(_ => Start(folder)).ToList();
        Directory.Delete(folder, recursive: true);
        var (window, home) = (starts.Min(static start => start.Window), starts.Min(static start => start.Home));
        yield return new("Cold start", $"window after {window:F2} s, home after {home:F2} s", "window 0.4 s, home 1 s", window <= 0.4 && home <= 1);
    }

    static (double Window, double Home) Start(string folder)
    {
        var file = Path.Combine(folder, "velkor.log");
        // the last start's would be read before this one begins its own
        File.Delete(file);
        using var app = Process.Start(new ProcessStartInfo(Published.Program("Velkor.Desktop"), ["--data", folder]) { RedirectStandardOutput = true, RedirectStandardError = true })!;
        var log = "";
        for (var tries = 0; !Home().IsMatch(log); tries++)
        {
            if (tries == 600) throw new InvalidOperationException($"The app does not come home:\n{log}");
            Thread.Sleep(50);
            using var reader = new StreamReader(new FileStream(file, FileMode.OpenOrCreate, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete));
            log = reader.ReadToEnd();
        }
        app.Kill();
        app.WaitForExit();
        var before = Seconds(Age());
        return (before + Seconds(Window()), before + Seconds(Home()));

        double Seconds(Regex line) => double.Parse(line.Match(log).Groups[1].Value, CultureInfo.InvariantCulture);
    }

    [GeneratedRegex(@"The process is ([\d.]+) s old")]
    private static partial Regex Age();

    [GeneratedRegex(@"The window is seen after ([\d.]+) s")]
    private static partial Regex Window();

    [GeneratedRegex(@"FINISH at .* = ([\d.]+);")]
    private static partial Regex Home();
}
