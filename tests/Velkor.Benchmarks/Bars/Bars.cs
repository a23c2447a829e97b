using System.Diagnostics;
using Velkor.Engine.Desktop;

namespace Velkor.Benchmarks;

/// <summary>What was found for one scene, and whether that is as fast as it must be.</summary>
sealed record Bar(string Scene, string Measured, string Wanted, bool IsHeld);

/// <summary>
/// Measures everything that must be fast and says whether it is. The finished app is measured, as people get it: everything is published first, and
/// each group of scenes gets a process of its own, so that first times are real. With the names of groups only these run, in this process.
/// </summary>
static class Bars
{
    static readonly (string Name, Func<IEnumerable<Bar>> Measure)[] groups =
    [
        ("frames", Frames), ("opening", FirstTimes.Measure), ("collection", BigCollection.Measure), ("rest", Rest.Measure), ("screens", Screens), ("start", PublishedStart.Measure), ("server", Server),
    ];

    public static int Run(string[] names)
    {
        if (names.Length == 0) return RunAll();
        if (!Published.IsThis && names.Any(static name => name is "start" or "server")) Published.Make("src/Velkor.Desktop", "tests/Velkor.Backend.Soak");
        var isHeld = true;
        foreach (var (name, measure) in groups)
        {
            if (!names.Contains(name)) continue;
            try
            {
                foreach (var bar in measure())
                {
                    isHeld &= bar.IsHeld;
                    Console.WriteLine($"{bar.Scene,-34} | {bar.Measured,-58} | {bar.Wanted,-44} | {(bar.IsHeld ? "held" : "MISSED")}");
                }
            }
            catch (DesktopException problem)
            {
                isHeld = false;
                Console.WriteLine($"{name,-34} | {problem.Message}");
            }
        }
        return isHeld ? 0 : 1;
    }

    static int RunAll()
    {
        Published.Make("tests/Velkor.Benchmarks", "src/Velkor.Desktop", "tests/Velkor.Backend.Soak");
        Console.WriteLine($"{"scene",-34} | {"measured",-58} | {"bar",-44} | ");
        var missed = 0;
        foreach (var (name, _) in groups)
        {
            using var process = Process.Start(Published.Program("Velkor.Benchmarks"), ["bars", name]);
            process.WaitForExit();
            missed += process.ExitCode;
        }
        return missed == 0 ? 0 : 1;
    }

    static IEnumerable<Bar> Frames()
    {
        SideBySide.Cost[] costs = [];
        AllBenchmarks.Use(typeof(EverythingChanges), methods => costs = SideBySide.Measure(methods));
        var ratio = costs[1].Time / costs[0].Time;
        yield return new("Everything changes", $"{ratio:F2} times the draws by hand", "1.2 times", ratio <= 1.2);
        foreach (var page in new[] { typeof(CardPage), typeof(CardCells) })
        {
            var (name, (_, median, most, _)) = FrameTimes.Of(page);
            yield return new(name, $"median {median:F1} ms, 99 of 100 {most:F1} ms", "median 8 ms, 99 of 100 17 ms", median < 8 && most < 17);
        }
        foreach (var card in new[] { typeof(HeldCard), typeof(CardWithEffects) })
        {
            var (name, (_, median, _, _)) = FrameTimes.Of(card);
            yield return new(name, $"median {median:F1} ms", "median 10 ms", median < 10);
        }
    }

    static IEnumerable<Bar> Screens()
    {
        using var app = new Testing.AppDriver { AllowsRefusals = true }.PrepareApp();
        app.StartAsGuest();
        // the second round still brings pictures that the first has not shown; what is left behind grows with every round
        _ = Testing.ScreenWalk.GoRound(app);
        var (second, third) = (Testing.ScreenWalk.GoRound(app), Testing.ScreenWalk.GoRound(app));
        yield return new("Every screen opened again", $"{second.Objects} objects, {second.PictureMemory >> 10} KB; then {third.Objects}, {third.PictureMemory >> 10} KB",
            "the third time no more than the second", third.Objects <= second.Objects && third.PictureMemory <= second.PictureMemory);
    }

    static IEnumerable<Bar> Server()
    {
        using var process = Process.Start(new ProcessStartInfo(Published.Program("Velkor.Backend.Soak"), ["speed"]) { RedirectStandardOutput = true })!;
        var lines = process.StandardOutput.ReadToEnd().Split('\n');
        process.WaitForExit();
        yield return new("The server, 200 connections", lines.First(static line => line.Contains("one in five", StringComparison.Ordinal)).Split(": ")[1], "half of the bare server", process.ExitCode == 0);
    }
}
