using Velkor.Engine;
using Velkor.Testing;

namespace Velkor.App.Tests;

/// <summary>A run with the app's settings read, without scenes and without a backend: enough for managers and helpers.</summary>
public abstract class AppRunTest : IDisposable
{
    readonly IDisposable entered;
    protected readonly ManualClock Clock = new();
    protected readonly List<LogLine> Lines = [];
    protected readonly AppRun Run;

    protected AppRunTest(string edition = "Pellan")
    {
        var folder = Directory.CreateTempSubdirectory("velkor-test-").FullName;
        Run = new AppRun(new RunOptions { DataFolder = folder, Clock = Clock, Seed = 1, LogSink = Lines.Add, WorkOrder = new PlainWork() });
        entered = Run.Enter();
        AppSetup.Prepare(edition);
    }

    protected Stage Stage => Run.Stage;

    /// <summary>Settings of the test's own, as the settings file would have them.</summary>
    protected internal static void Settings(string text)
    {
        var file = new IniFile();
        file.Import(new StringReader(text));
        IniSettings.Use(file);
    }

    protected void Step(int frames = 1, double seconds = 1.0 / 60)
    {
        for (var i = 0; i < frames; i++)
        {
            Clock.Now += TimeSpan.FromSeconds(seconds);
            Stage.Step();
        }
    }

    public virtual void Dispose()
    {
        Run.Dispose();
        entered.Dispose();
        DeleteData();
        GC.SuppressFinalize(this);
    }

    // another thread may still be writing its last file
    void DeleteData()
    {
        for (var tries = 0; Directory.Exists(Run.DataFolder); tries++)
        {
            try
            {
                Directory.Delete(Run.DataFolder, recursive: true);
            }
            catch (IOException) when (tries < 50)
            {
                Thread.Sleep(10);
            }
        }
    }

    protected sealed class ManualClock : TimeProvider
    {
        public DateTimeOffset Now = new(2026, 1, 1, 0, 0, 0, TimeSpan.Zero);
        public TimeZoneInfo Zone = TimeZoneInfo.Local;
        public override TimeZoneInfo LocalTimeZone => Zone;
        public override DateTimeOffset GetUtcNow() => Now;
        public override long GetTimestamp() => Now.Ticks;
        public override long TimestampFrequency => TimeSpan.TicksPerSecond;
    }
}
