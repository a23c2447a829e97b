using System.Diagnostics;
using System.Globalization;
using Velkor.Engine;
using Velkor.Engine.Desktop;

namespace Velkor.Benchmarks;

/// <summary>
/// Opens the real window on a still page and says what ten seconds of rest cost: no picture, under a hundredth of a core, nothing allocated. It
/// needs a display, since drivers without one ask for events again and again instead of sleeping.
/// </summary>
static class Rest
{
    const int Seconds = 10;

    public static void Run()
    {
        using var window = new DesktopWindow("Rest");
        using var run = new AppRun(new RunOptions { DataFolder = Path.GetTempPath(), Clock = TimeProvider.System, LogSink = line => Console.WriteLine(line) });
        using var entered = run.Enter();
        for (var i = 0; i < 20; i++) run.Stage.Root.New($"row {i}").Top(60, from: i * 64).Add<Label>().Text = $"Row {i}";
        run.Stage.Root.Add<Watch>();
        window.Show(run);
    }

    sealed class Watch : Component
    {
        protected internal override void OnStart() => Run(async token =>
        {
            // the window appears, and the compiler finishes its work
            await Wait.RealSeconds(5, token);
            using var process = Process.GetCurrentProcess();
            var (worked, allocated, frame) = (process.TotalProcessorTime, GC.GetTotalAllocatedBytes(precise: true), Stage.Time.Frame);
            await Wait.RealSeconds(Seconds, token);
            allocated = GC.GetTotalAllocatedBytes(precise: true) - allocated;
            process.Refresh();
            var share = (process.TotalProcessorTime - worked).TotalSeconds / Seconds;
            Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{Stage.Time.Frame - frame} steps, {share:P2} of a core, {allocated} bytes allocated"));
            Stage.Notices.AskToQuit();
        });
    }
}
