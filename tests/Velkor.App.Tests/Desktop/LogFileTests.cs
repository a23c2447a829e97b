/*
 * Checks LogFile by writing through it into the data folder of the run and reading the resulting
 * files back from disk. Each test makes its own log there, and the crash test opens the same
 * folder twice in turn to imitate two starts of the app.
 */
using Velkor.Desktop;

namespace Velkor.App.Tests.Desktop;

public sealed class LogFileTests : AppRunTest
{
    [Fact]
    public void Crashes_of_all_starts_are_kept()
    {
        for (var start = 0; start < 2; start++)
        {
            using var log = new LogFile(Run.DataFolder, Clock);
            log.WriteCrash(Assert.Throws<InvalidOperationException>(Break));
        }
        var traces = File.ReadAllText(Path.Combine(Run.DataFolder, "velkorCrash.log"));
        // Split gives one piece more than there are matches, so 3 means two traces, one for each
        // start. Break has to stay a named method, because its name in the stack trace is what is
        // counted.
        Assert.Equal(3, traces.Split("LogFileTests.Break").Length);
    }

    [Fact]
    public void A_log_that_cannot_be_written_stops_nobody()
    {
        var log = new LogFile(Run.DataFolder, Clock);
        log.Dispose();
        log.WriteWarning("too late");
    }

    [Fact]
    public void A_fault_that_repeats_fills_no_disk()
    {
        using var log = new LogFile(Run.DataFolder, Clock, largest: 1000);
        for (var number = 0; number < 100; number++) log.WriteWarning($"again {number}");
        // The files are measured and read only after this. The using declaration disposes the log
        // once more at the end, so Dispose must bear a second call.
        log.Dispose();
        var files = Directory.GetFiles(Run.DataFolder, "velkor*.log");
        Assert.Equal(2, files.Length);
        Assert.All(files, file => Assert.InRange(new FileInfo(file).Length, 1, 1200));
        Assert.Contains("again 99", File.ReadAllText(log.FilePath));
    }

    static void Break() => throw new InvalidOperationException("broken");
}
