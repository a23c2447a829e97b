using System.Runtime.CompilerServices;
using Velkor.Engine;

namespace Velkor.App.Tests;

public sealed class DiagnosticsTests : AppRunTest
{
    [Fact]
    public void Survived_errors_are_collected_once_it_is_known_whose_they_are()
    {
        var manager = CrashlyticsManager.Create();
        manager.Log("too early");
        QurelPlayerPrefs.p_Name.p_Value = "Ada";
        manager.InitializeCrashlytics();
        manager.InitializeCrashlytics();
        manager.LogException(new InvalidOperationException("It went wrong."));
        _ = new SerializableEnum<LogSeverity>("unheard of");
        var lines = File.ReadAllText(Path.Combine(Run.DataFolder, "crash-reports.log"));
        Assert.DoesNotContain("too early", lines);
        Assert.Equal(2, lines.Split("user id: Ada").Length);
        Assert.Contains("It went wrong.", lines);
        Assert.Contains("unheard of", lines);
    }

    [Fact]
    public void Stopwatches_tell_the_time_since_the_last_line_and_since_their_start()
    {
        LoadTimeProfiler.Start("cards");
        Clock.Now += TimeSpan.FromSeconds(1.5);
        LoadTimeProfiler.Mark("half");
        LoadTimeProfiler.Start("cards");
        Clock.Now += TimeSpan.FromSeconds(0.25);
        LoadTimeProfiler.Stop("cards");
        LoadTimeProfiler.Stop("cards");
        Assert.Equal(
        [
            "[LoadTime],cards,START,0.000,0.000,0.000",
            "[LoadTime],cards,half,1.500,1.500,1.500",
            "[LoadTime] Trying to start timer more than once : cards",
            "[LoadTime],cards,STOP,0.250,1.750,1.750",
            "[LoadTime] Trying to stop timer that isn't started : cards",
        ], Lines.Where(line => line.Text.Contains("[LoadTime]")).Select(line => line.Text[line.Text.IndexOf("[LoadTime]", StringComparison.Ordinal)..]));
    }

    [Fact]
    public void Methods_are_named_with_their_parameters()
    {
        Assert.Equal("DiagnosticsTests.Methods_are_named_with_their_parameters()", StackTraceUtility.GetCurrentMethodToString());
        Assert.Equal(("DiagnosticsTests.Names(System.Int32 count)", "DiagnosticsTests.Methods_are_named_with_their_parameters()"), Names(1));
    }

    [MethodImpl(MethodImplOptions.NoInlining)]
    static (string Own, string Caller) Names(int count) => (StackTraceUtility.GetPreviousMethodToString(0), StackTraceUtility.GetPreviousMethodToString(count));
}
