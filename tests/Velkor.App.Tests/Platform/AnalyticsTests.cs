using System.Text.Json;
using Velkor.Engine;

namespace Velkor.App.Tests;

public sealed class AnalyticsTests : AppRunTest
{
    readonly AnalyticsManager analytics;

    public AnalyticsTests()
    {
        // where nobody is asked, everything is counted
        Settings("[Privacy]\nproviderName=None");
        analytics = Stage.Root.New("Analytics").Add<AnalyticsManager>();
    }

    sealed record Line(string Event, Dictionary<string, string> Values);

    /// <summary>All events so far. The last ones are written when the log is closed.</summary>
    List<Line> Read()
    {
        EventLog.Current.Dispose();
        return [.. File.ReadLines(EventLog.Current.Path).Select(line => JsonSerializer.Deserialize<Line>(line, JsonSerializerOptions.Web)!)];
    }

    [Fact]
    public void An_event_takes_its_values_along_once()
    {
        analytics.TrackSetEventValue("k", "a", "1");
        analytics.TrackSetEventValue("k", "a", "2");
        analytics.TrackSetEventValue("other", "b", "3");
        analytics.TrackEvent("k");
        analytics.TrackEvent("k");
        var events = Read();
        Assert.Equal("2", events[0].Values["a"]);
        Assert.DoesNotContain("b", events[0].Values.Keys);
        Assert.DoesNotContain("a", events[1].Values.Keys);
        Assert.Equal(("2026-01-01T00:00:00.000Z", "PELLAN"), (events[1].Values["event_time"], events[1].Values["app_name"]));
    }

    [Fact]
    public void The_first_of_two_equal_details_counts()
    {
        analytics.TrackEventMetadata("k", "a", "1", "a", "2", "b");
        analytics.TrackEvent("k");
        analytics.TrackEventMetadata("k", new Dictionary<string, string?> { ["x"] = "9" }, "x", "1", "y", null);
        analytics.TrackEvent("k");
        Assert.Equal(["{'a':'1'}", "{'x':'9','y':''}"], Read().Select(line => line.Values["metadata"]));
    }

    [Fact]
    public void A_pause_is_counted_with_its_length()
    {
        Step();
        Stage.Notices.SetPaused(true);
        Step();
        Step(seconds: 4.5);
        Stage.Notices.SetPaused(false);
        Step(seconds: 0);
        var events = Read();
        Assert.Equal(["app_backgrounded", "app_foregrounded"], events.Select(line => line.Event));
        Assert.Equal("{'duration':'4.5'}", events[1].Values["metadata"]);
    }

    [Fact]
    public void What_happens_once_is_counted_once()
    {
        GlobalEventDispatcher.Create().StartupAsync();
        var told = 0;
        GlobalEventDispatcher.Existing.dispatcher.AddListener<FTUECompletedEvent>(_ => told++);
        for (var i = 0; i < 2; i++)
        {
            analytics.TrackAppOpen();
            analytics.TrackFTUECompleted();
        }
        Assert.Equal(1, told);
        Assert.Equal(["app_open", "install", "FTUE.Completed"], Read().Select(line => line.Event));
    }

    [Fact]
    public void The_start_is_told_with_what_happened_before()
    {
        var startup = Stage.Root.New("Startup").Add<StartupManager>();
        startup.Report("startup.start", []);
        Assert.True(analytics.StartupAsync().Result);
        startup.Report("startup.complete", new() { ["ftue"] = "True" });
        var events = Read();
        Assert.Equal(["startup.start", "startup.complete"], events.Select(line => line.Event));
        Assert.Contains("'ftue':'True'", events[1].Values["metadata"]);
    }

    [Fact]
    public void A_log_that_cannot_be_written_breaks_nothing_and_loses_nothing()
    {
        Directory.CreateDirectory(EventLog.Current.Path);
        analytics.TrackEvent("first");
        var patience = System.Diagnostics.Stopwatch.StartNew();
        while (!Lines.ToArray().Any(line => line.Text.StartsWith("Events cannot")) && patience.Elapsed.TotalSeconds < 100) Thread.Sleep(1);
        Directory.Delete(EventLog.Current.Path);
        analytics.TrackEvent("second");
        Assert.Equal(["first", "second"], Read().Select(line => line.Event));
    }
}
